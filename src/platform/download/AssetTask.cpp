#include "platform/download/AssetTask.h"

#include <algorithm>

#include "engine/system/Files.h"
#include "platform/download/LogUtils.h"

namespace Vantorel {

AssetTask::AssetTask(std::string url, std::string filepath) : url_(std::move(url)), filepath_(std::move(filepath)) {
    std::ranges::replace(url_, '\\', '/');
    assetPath_ = engine::JoinUntrusted(engine::FilePath(engine::FileRoot::Data, ""), filepath_, engine::NameKind::RelativePath).value_or("");
}

void AssetTask::Load() {
    if (isLoading_ || isLoaded_) return;
    isLoading_ = true;
    auto request = std::make_shared<HttpWebFileRequest>(url_, assetPath_);
    request_ = request;
    request->SetNetSpeed(netSpeed_);
    request->modifyNoMove();
    request->OnSuccess = [self = shared_from_this()](HttpWebFileRequest&) { self->OnComplete(1); };
    request->OnFailure = [self = shared_from_this()](HttpWebFileRequest& failed) {
        self->error_ = failed.error();
        self->OnComplete(0);
    };
    request->SendRequest();
    LogUtils::Log("AssetTask path " + url_);
}

void AssetTask::OnComplete(int status) {
    status_ = status;
    isLoading_ = false;
    isLoaded_ = true;
    if (status == 1 && onComplete) onComplete(assetPath_, filepath_);
    if (status != 1 && onFailure) onFailure();
}

void AssetTask::SetNetSpeed(int64_t speed) {
    netSpeed_ = speed;
    if (auto request = request_.lock()) request->SetNetSpeed(speed);
}

}  // namespace Vantorel
