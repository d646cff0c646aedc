// One attempt to download a file over HTTP, as a job of the worker pool. `HttpWebFileRequest` makes several attempts and is easier to use.
//
// An older "<file>" is deleted at the start, even if the attempt then fails. The data is written to "<file>.temp", which is renamed to "<file>" when
// it is complete and its checksum is right. "<file>.temp.meta" contains the expected checksum as a decimal text. If the next attempt expects the same
// checksum, it continues where the last one ended. Without a checksum, every attempt starts over.
#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <stop_token>
#include <string>

#include "engine/system/WorkerPool.h"

namespace Vantorel {

enum class EnumHttpWebFileRequestStatus {
    OK,
    Abort,
    Abandon,  ///< the worker pool was stopped
    NotEnoughSpacePreDownLoad,
    NotEngouhSpaceInDownLoad,  ///< the disk is full; the partial file was deleted, so that the game can still save
    InvalidURL,
    InvalidFilePath,
    InvalidFile,  ///< the checksum is wrong
    HttpError,
    Unkown,
};

class HttpFileDownloader final : public engine::TaskJob, public std::enable_shared_from_this<HttpFileDownloader> {
public:
    /// `timeOut`: milliseconds without any data after which the attempt fails.
    HttpFileDownloader(std::string url, std::string dstPath, int64_t checksum, int timeOut = 5000);

    /// Starts the download. Call it once, on the main thread.
    void Load();
    /// Asks the download to stop. When it has stopped, `done` returns true. Can be called from any thread.
    void Close() { stop_.request_stop(); }

    bool done() const { return isDone_; }
    EnumHttpWebFileRequestStatus status() const { return status_; }  ///< result of the download; only valid when `done` returns true
    const std::string& error() const { return error_; }
    const std::string& url() const { return url_; }
    int64_t bytesLoaded() const { return bytesLoaded_; }
    int64_t bytesTotal() const { return bytesTotal_; }  ///< size of the file in bytes; 1 until the server has told it
    /// Limits the download's speed, in bytes per second; 0 or less removes the limit. Also works while the download is running.
    void SetNetSpeed(int64_t speed) { netSpeed_ = speed; }

    void DoThreadedWork() override;
    void Abandon() override { End(EnumHttpWebFileRequestStatus::Abandon, "Abandon"); }
    void OnError(const std::string& error) override { Fail(EnumHttpWebFileRequestStatus::Unkown, error); }
    void OnComplete() override { isDone_ = true; }
    void Hurry() override { Close(); }

private:
    class PartialFile;

    void Fail(EnumHttpWebFileRequestStatus status, std::string error);
    void End(EnumHttpWebFileRequestStatus status, std::string error);

    const std::string url_, filePath_;
    const int64_t checksum_;
    const int timeOut_;
    std::stop_source stop_;
    std::atomic<int64_t> bytesLoaded_ = 0, bytesTotal_ = 1, netSpeed_ = 0;
    EnumHttpWebFileRequestStatus status_ = EnumHttpWebFileRequestStatus::OK;
    std::string error_;
    std::atomic<bool> isDone_ = false;  ///< set last: from then on the main thread may read the other members
    bool isLoading_ = false;
};

}  // namespace Vantorel
