// A large table that is decoded on a worker thread while the game starts.
#pragma once

#include <memory>
#include <nlohmann/json.hpp>
#include <string>

#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/system/Files.h"
#include "engine/system/Threads.h"

namespace Vantorel {

/// Decodes a table on a worker thread. `Load` starts the decoding, and `Get` waits until it is done. `Get` throws `DataError` if the file is
/// malformed. If the file is missing, an error is logged and the table is empty.
template <class T>
class DecodedTable {
public:
    explicit DecodedTable(const char* name) : path_(std::string("ConfigDatas/Export/Data/") + name) {}

    void Load() {
        auto text = engine::ReadFile(engine::FileRoot::Content, path_);
        if (!text) engine::LogError("Load Error {}", path_);
        work_ = engine::RunOnWorker([text = text.value_or("{}"), path = path_] {
            auto table = std::make_shared<T>();
            engine::ReadJson(engine::ParseJson(text, path, engine::Comments::Allowed), *table, engine::ReadRules::STRICT, path);
            return table;
        });
    }
    const T& Get() {
        if (!work_) Load();
        return *work_->Join();
    }
    void Reset() { work_.reset(); }

private:
    std::string path_;
    std::shared_ptr<engine::WorkerOperation<std::shared_ptr<T>>> work_;
};

}  // namespace Vantorel
