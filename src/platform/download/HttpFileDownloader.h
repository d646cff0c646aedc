// One attempt to bring a file over HTTP to its place: a job of the worker pool.
//
// The bytes go to "<file>.temp"; "<file>.temp.meta" holds the checksum of the file that they belong to, as a decimal text. With a
// checksum the next attempt goes on where the last one ended. Only a whole file takes its place.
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
    Abandon,                   ///< the worker pool ended first
    NotEnoughSpacePreDownLoad,
    NotEngouhSpaceInDownLoad,  ///< the disk is full; what had arrived is deleted, so that the player can still save
    InvalidURL,
    InvalidFilePath,
    InvalidFile,               ///< the checksum does not fit
    HttpError,
    Unkown,
};

class HttpFileDownloader final : public engine::TaskJob, public std::enable_shared_from_this<HttpFileDownloader> {
public:
    /// `timeOut`: milliseconds without a byte.
    HttpFileDownloader(std::string url, std::string dstPath, int64_t checksum, int timeOut = 5000);

    /// Main thread; once.
    void Load();
    /// Ends it soon, from any thread.
    void Close() { stop_.request_stop(); }

    bool done() const { return isDone_; }
    EnumHttpWebFileRequestStatus status() const { return status_; }  ///< once it is done, like the error
    const std::string& error() const { return error_; }
    const std::string& url() const { return url_; }
    int64_t bytesLoaded() const { return bytesLoaded_; }
    int64_t bytesTotal() const { return bytesTotal_; }  ///< 1 until the answer tells
    /// Bytes a second; 0 or less: as fast as they come. Holds from the next bytes on.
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
    std::atomic<bool> isDone_ = false;  ///< written last
    bool isLoading_ = false;
};

}  // namespace Vantorel
