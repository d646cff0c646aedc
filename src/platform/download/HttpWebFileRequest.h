// Downloads a file from the first of several URLs that works, with several attempts for each URL. Calls its callbacks on the main thread.
//
//     auto request = std::make_shared<HttpWebFileRequest>(url, path, checksum);
//     request->modifyNoMove();         // unless a queue manages the request, see `needMove`
//     request->OnSuccess = [](HttpWebFileRequest& done) { ... };
//     request->SendRequest();          // a routine can then wait for it: co_await request
//
// The request keeps itself alive until its last callback was called, even if nobody else holds a reference to it.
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

    /// `timeout`: seconds without any data after which an attempt fails. `retry`: number of attempts for each URL. `retryInterval`: seconds of game
    /// time between two attempts.
    HttpWebFileRequest(std::vector<std::string> urls, std::string filePath, int64_t checksum = 0, int timeout = 5, int retry = 3,
                       float retryInterval = 0.1f);
    HttpWebFileRequest(std::string url, std::string filePath, int64_t checksum = 0, int timeout = 5, int retry = 3, float retryInterval = 0.1f)
        : HttpWebFileRequest(std::vector{std::move(url)}, std::move(filePath), checksum, timeout, retry, retryInterval) {}

    Callback OnSuccess, OnFailure;  ///< one of the two is called once, at the end of the request
    Callback OnProgress;  ///< called in each frame during an attempt

    void SendRequest();
    /// Ends the request without calling a callback. A new request for the same file can be sent immediately.
    void Abort();

    /// For a queue of downloads that manages this request: whether the queue should move it to its end, because all URLs have failed for the first
    /// time. The request then waits, without calling a callback, until the queue calls `OnMove` and sends it again.
    bool needMove() const { return needsMove_; }
    /// Makes the request ready to be sent once more, after `needMove` has returned true.
    void OnMove();
    /// Call this before you send a request that no queue manages. The request then ends, and calls `OnFailure`, as soon as all URLs have failed.
    void modifyNoMove() { moveCount_ = 1; }
    int priority = 0;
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
