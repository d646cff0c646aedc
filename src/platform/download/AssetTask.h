// Downloads one file of the game's content into the data folder, with up to three attempts and without a checksum.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "platform/download/HttpWebFileRequest.h"

namespace Vantorel {

class AssetTask : public std::enable_shared_from_this<AssetTask> {
public:
    /// `filepath`: where to save the file, relative to the data folder. The path may come from a downloaded list, so the download fails if it leads
    /// out of this folder.
    AssetTask(std::string url, std::string filepath);

    std::function<void(const std::string& fullPath, const std::string& relativePath)> onComplete;
    std::function<void()> onFailure;

    /// Starts the download. An older file at the same path is deleted first. Later calls do nothing.
    void Load();
    /// Ends the task, and calls `onComplete` or `onFailure`. Called by the download. `status`: 1 for success, 0 for a failure.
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
