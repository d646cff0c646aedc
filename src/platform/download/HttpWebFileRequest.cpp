#include "platform/download/HttpWebFileRequest.h"

#include <utility>

#include "engine/base/Log.h"
#include "platform/download/LogUtils.h"
#include "platform/download/MonoObject.h"

namespace Vantorel {

using RequestStatus = EnumHttpWebFileRequestStatus;

HttpWebFileRequest::HttpWebFileRequest(std::vector<std::string> urls, std::string filePath, int64_t checksum, int timeout, int retry,
                                       float retryInterval)
    : urls_(std::move(urls)), filePath_(std::move(filePath)), checksum_(checksum), timeout_(timeout), retry_(retry), retryInterval_(retryInterval) {}

const std::string& HttpWebFileRequest::url() const {
    static const std::string none;
    return attempt_ ? attempt_->url() : urls_.empty() ? none : urls_.front();
}

void HttpWebFileRequest::SetNetSpeed(int64_t speed) {
    netSpeed_ = speed;
    if (attempt_) attempt_->SetNetSpeed(speed);
}

void HttpWebFileRequest::SendRequest() {
    if (isLoading_ || isDone_) return LogUtils::LogError("HttpWebFileRequest is loading.");
    MonoObject* host = MonoObject::Inst();
    if (!host) return;
    isLoading_ = true;
    routine_ = host->Start(LoadInternal(shared_from_this()));
}

engine::Routine HttpWebFileRequest::LoadInternal(std::shared_ptr<HttpWebFileRequest> self) {
    while (HasFurtherAttempt()) {
        attempt_ = std::make_shared<HttpFileDownloader>(urls_[urlIndex_], filePath_, checksum_, timeout_ * 1000);
        attempt_->SetNetSpeed(netSpeed_);
        attempt_->Load();
        if (++retryIndex_ >= retry_) {
            ++urlIndex_;
            retryIndex_ = 0;
        }
        for (co_await engine::NextFrame(); !attempt_->done(); co_await engine::NextFrame()) {
            bytesLoaded_ = attempt_->bytesLoaded();
            bytesTotal_ = attempt_->bytesTotal();
            // A copy is called, because `Abort` in the callback destroys `OnProgress`.
            if (Callback told = OnProgress) engine::Guarded(nullptr, "a download's progress", [&] { told(*this); });
            if (!attempt_) co_return;  // the callback has aborted the request
        }
        switch (attempt_->status()) {
            case RequestStatus::OK:
            case RequestStatus::Abort:
            case RequestStatus::Abandon:
            case RequestStatus::NotEngouhSpaceInDownLoad:
            case RequestStatus::InvalidURL:
            case RequestStatus::InvalidFilePath: Finish(attempt_->status(), attempt_->error()); co_return;
            default: break;
        }
        bytesLoaded_ = bytesTotal_ = 0;
        if (HasFurtherAttempt()) co_await engine::Seconds(retryInterval_);
    }
    if (std::exchange(moveCount_, moveCount_ + 1) == 0) needsMove_ = true;
    else Finish(attempt_ ? attempt_->status() : RequestStatus::InvalidURL, attempt_ ? attempt_->error() : "Invalid url!");
}

void HttpWebFileRequest::Finish(RequestStatus status, std::string error) {
    status_ = status;
    error_ = std::move(error);
    isDone_ = true;
    isLoading_ = false;
    Callback told = status == RequestStatus::OK ? OnSuccess : OnFailure;
    if (told) engine::Guarded(nullptr, "a download's end", [&] { told(*this); });
    Drop();
}

void HttpWebFileRequest::Drop() {
    if (attempt_) attempt_->Close();
    attempt_.reset();
    OnSuccess = OnFailure = OnProgress = nullptr;
}

void HttpWebFileRequest::Abort() {
    auto self = shared_from_this();  // the routine that is stopped here may hold the last reference
    if (isLoading_) routine_.Stop();
    Drop();
    status_ = RequestStatus::Abort;
    error_.clear();
    isDone_ = true;
    isLoading_ = false;
}

void HttpWebFileRequest::OnMove() {
    auto self = shared_from_this();
    needsMove_ = false;
    if (isLoading_) routine_.Stop();
    if (attempt_) attempt_->Close();
    attempt_.reset();
    status_ = RequestStatus::OK;
    error_.clear();
    isDone_ = isLoading_ = false;
    priority = -1;
    urlIndex_ = 0;
    retryIndex_ = 0;
}

}  // namespace Vantorel
