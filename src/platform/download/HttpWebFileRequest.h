// Downloads a file from the first of several URLs that works, with several attempts for each URL. Calls its callbacks on the main thread. An older
// file at the same path is deleted at the start, even if the download then fails.
//
//     auto request = std::make_shared<HttpWebFileRequest>(url, path, checksum);
//     request->modifyNoMove();         // without this, the request never ends if all URLs fail, see `needMove`
//     request->OnSuccess = [](HttpWebFileRequest& done) { ... };
//     request->SendRequest();          // a routine can then wait for it: co_await request
//
// The request keeps itself alive while it downloads, even if nobody else holds a reference to it.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Routine.h"
#include "platform/download/HttpFileDownloader.h"

namespace Vantorel {

class HttpWebFileRequest : public std::enable_shared_from_this<HttpWebFileRequest> {
public:
    using Callback = std::function<void(HttpWebFileRequest&)>;

    /// `checksum`: the file's expected `HashUtils::HashCode`; 0: the file is not checked. `timeout`: seconds without any data after which an attempt
    /// fails. `retry`: number of attempts for each URL. `retryInterval`: seconds of game time between two attempts.
    HttpWebFileRequest(std::vector<std::string> urls, std::string filePath, int64_t checksum = 0, int timeout = 5, int retry = 3,
                       float retryInterval = 0.1f);
    HttpWebFileRequest(std::string url, std::string filePath, int64_t checksum = 0, int timeout = 5, int retry = 3, float retryInterval = 0.1f)
        : HttpWebFileRequest(std::vector{std::move(url)}, std::move(filePath), checksum, timeout, retry, retryInterval) {}

    /// One of the two is called once, at the end of the request; neither is called after `Abort`. Without `modifyNoMove`, a request whose URLs all
    /// fail doesn't end, but waits, see `needMove`.
    Callback OnSuccess, OnFailure;
    Callback OnProgress;  ///< called in each frame during an attempt

    void SendRequest();
    /// Ends the request for good, without calling a callback. Another `HttpWebFileRequest` for the same file can be sent immediately.
    void Abort();

    // If all URLs have failed, the request waits for a second round. This is for a queue of downloads, which moves the request to its end and sends
    // it again later. Without a queue, call `modifyNoMove`.

    /// Whether all URLs have failed and the request waits for a second round, in which it tries them all again: call `OnMove`, then `SendRequest`.
    /// Always false after `modifyNoMove`.
    bool needMove() const { return needsMove_; }
    /// Prepares a second round, in which the next `SendRequest` tries all URLs again. Call this when they have all failed (`needMove`).
    void OnMove();
    /// Makes the request end with `OnFailure` as soon as all URLs have failed. Otherwise it would then wait until it is sent again, see `needMove`.
    /// Call this before `SendRequest`.
    void modifyNoMove() { moveCount_ = 1; }
    int priority = 0;  ///< not used by this class; free for a queue of downloads. `OnMove` sets it to -1
    int useData = 0;  ///< not used by this class; free for the caller's own data

    bool done() const { return isDone_; }
    bool IsDone() const { return isDone_; }
    EnumHttpWebFileRequestStatus status() const { return status_; }
    const std::string& error() const { return error_; }
    const std::string& filePath() const { return filePath_; }
    const std::string& url() const;
    int64_t bytesLoaded() const { return bytesLoaded_; }
    int64_t bytesTotal() const { return bytesTotal_; }
    void SetNetSpeed(int64_t speed);

private:
    engine::Routine LoadInternal(std::shared_ptr<HttpWebFileRequest> self);
    bool HasFurtherAttempt() const { return urlIndex_ < urls_.size(); }
    void Finish(EnumHttpWebFileRequestStatus status, std::string error);
    void Drop();

    const std::vector<std::string> urls_;
    const std::string filePath_;
    const int64_t checksum_;
    const int timeout_, retry_;
    const float retryInterval_;

    size_t urlIndex_ = 0;
    int retryIndex_ = 0, moveCount_ = 0;
    int64_t netSpeed_ = 0, bytesLoaded_ = 0, bytesTotal_ = 0;
    bool isLoading_ = false, isDone_ = false, needsMove_ = false;
    EnumHttpWebFileRequestStatus status_ = EnumHttpWebFileRequestStatus::OK;
    std::string error_;
    std::shared_ptr<HttpFileDownloader> attempt_;
    engine::RoutineHandle routine_;
};

}  // namespace Vantorel
