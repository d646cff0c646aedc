// One file of the game's content, fetched into the data folder: three attempts, no checksum.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "platform/download/HttpWebFileRequest.h"

namespace Vantorel {

class AssetTask : public std::enable_shared_from_this<AssetTask> {
public:
    /// `filepath` may come from a downloaded catalogue: one that leads out of the data folder fails.
    AssetTask(std::string url, std::string filepath);

    std::function<void(const std::string& fullPath, const std::string& relativePath)> onComplete;
    std::function<void()> onFailure;

    /// Once.
    void Load();
    /// Ends it by hand; 1 is success.
    void OnComplete(int status);

    bool isDone() const { return isLoaded_; }
    bool IsDone() const { return isLoaded_; }
    const std::string& error() const { return error_; }
    void SetNetSpeed(int64_t speed);

private:
    std::string url_, filepath_, assetPath_, error_;
    int64_t netSpeed_ = 0;
    bool isLoading_ = false, isLoaded_ = false;
    int status_ = 1;
    std::weak_ptr<HttpWebFileRequest> request_;
};

}  // namespace Vantorel
