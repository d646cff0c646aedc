#include "Database.h"

#include <sqlite3.h>

#include <stdexcept>

void Database::Close::operator()(sqlite3* database) const { sqlite3_close(database); }

Database::Database(const std::string& file) {
    sqlite3* opened = nullptr;
    int result = sqlite3_open(file.c_str(), &opened);
    database_.reset(opened);
    if (result != SQLITE_OK) throw std::runtime_error(file + ": " + sqlite3_errmsg(opened));
}

std::vector<Database::Row> Database::Run(const char* statement, const std::vector<Value>& values) {
    sqlite3_stmt* prepared = nullptr;
    int result = sqlite3_prepare_v2(database_.get(), statement, -1, &prepared, nullptr);
    std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> kept(prepared, sqlite3_finalize);
    int place = 0;
    for (const Value& value : values) {
        if (result != SQLITE_OK) break;
        ++place;
        if (auto* number = std::get_if<int64_t>(&value)) result = sqlite3_bind_int64(prepared, place, *number);
        else {
            const auto& text = std::get<std::string>(value);
            result = sqlite3_bind_text64(prepared, place, text.data(), text.size(), SQLITE_STATIC, SQLITE_UTF8);
        }
    }
    std::vector<Row> rows;
    if (result == SQLITE_OK) {
        while ((result = sqlite3_step(prepared)) == SQLITE_ROW) {
            Row& row = rows.emplace_back();
            for (int column = 0; column < sqlite3_column_count(prepared); ++column) {
                const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(prepared, column));
                row.emplace_back(text ? text : "", static_cast<size_t>(sqlite3_column_bytes(prepared, column)));
            }
        }
    }
    if (result != SQLITE_DONE) throw std::runtime_error(sqlite3_errmsg(database_.get()));
    return rows;
}
