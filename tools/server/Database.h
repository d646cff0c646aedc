// An SQLite file. Values reach a statement only as parameters, never as a part of its text. What `Run` has written is on the disk when it
// returns.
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

    /// Throws if the file can't be opened. `Run` throws if a statement fails.
    explicit Database(const std::string& file);
    std::vector<Row> Run(const char* statement, const std::vector<Value>& values = {});

private:
    struct Close {
        void operator()(sqlite3* database) const;
    };
    std::unique_ptr<sqlite3, Close> database_;
};
