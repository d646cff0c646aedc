// An SQLite database file. Pass values to `Run` as parameters, never as a part of the statement's text. When `Run` returns, its changes are on the
// disk.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <variant>
#include <vector>

struct sqlite3;

class Database {
public:
    using Value = std::variant<int64_t, std::string>;
    using Row = std::vector<std::string>;

    /// Opens the database file, or creates it if it is missing. Throws if that fails.
    explicit Database(const std::string& file);
    /// Runs an SQL statement in which each "?" stands for the next one of `values`. Returns the rows of its result. Throws if the statement fails.
    std::vector<Row> Run(const char* statement, const std::vector<Value>& values = {});

private:
    struct Close {
        void operator()(sqlite3* database) const;
    };
    std::unique_ptr<sqlite3, Close> database_;
};
