// The base class of the configuration tables, which are lists of rows that are found by a key.
//
// Rows are read from JSON by `ReadRules::TABLE`: no field is optional, and keys are the members' names in snake case. A row type that refers to
// other tables has a function `Resolve(const Tables&)`, which is called once after all tables were loaded.
#pragma once

#include <fmt/core.h>

#include <map>
#include <stdexcept>
#include <string>
#include <string_view>
#include <tuple>
#include <vector>

#include "engine/base/Json.h"

namespace cfg {

class Tables;

/// Returns all fields of `record` as text for the log, such as "{ Id:5,Comment:x,}".
std::string TextForm(const engine::FieldTable& fields, const void* record);

/// A table whose rows are found by the values of their members `KEYS`, as in `Get(1, 2, LevelType::MainLine)`.
template <class Row, auto... KEYS>
class KeyedTable {
public:
    using Key = std::tuple<std::remove_cvref_t<decltype(std::declval<const Row&>().*KEYS)>...>;

    void Load(const engine::Json& json, std::string_view source) {
        engine::ReadJson(json, rows_, engine::ReadRules::TABLE, source);
        for (size_t i = 0; i < rows_.size(); ++i)
            if (!places_.emplace(Key(rows_[i].*KEYS...), i).second) ReportDuplicate(i, source);
    }
    void Resolve(const Tables& tables) {
        if constexpr (requires(Row& row) { row.Resolve(tables); })
            for (Row& row : rows_) row.Resolve(tables);
    }

    /// Returns all rows, in the order of the file.
    const std::vector<Row>& DataList() const { return rows_; }
    /// Returns the row with these keys; null if there is none.
    template <class... K>
    const Row* GetOrDefault(const K&... keys) const {
        auto found = places_.find(Key(keys...));
        return found == places_.end() ? nullptr : &rows_[found->second];
    }
    /// Returns the row with these keys; throws if there is none. Use it for keys that the table must contain.
    template <class... K>
    const Row& Get(const K&... keys) const {
        if (const Row* row = GetOrDefault(keys...)) return *row;
        throw std::out_of_range(fmt::format("no row {} in the table of {}", KeyText(Key(keys...)), typeid(Row).name()));
    }

protected:
    [[noreturn]] static void ReportDuplicate(size_t row, std::string_view source) {
        throw engine::DataError(source, fmt::format("[{}]", row), "an earlier row has the same key");
    }

    std::vector<Row> rows_;

private:
    static std::string KeyText(const Key& key) {
        std::string text;
        auto add = [&text](const auto& part) {
            if (!text.empty()) text += ", ";
            if constexpr (std::is_enum_v<std::remove_cvref_t<decltype(part)>>) text += std::to_string(static_cast<int64_t>(part));
            else text += fmt::format("{}", part);
        };
        std::apply([&](const auto&... part) { (add(part), ...); }, key);
        return "(" + text + ")";
    }

    std::map<Key, size_t> places_;
};

}  // namespace cfg
