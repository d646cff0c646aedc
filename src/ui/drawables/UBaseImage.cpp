#include "ui/drawables/UBaseImage.h"

#include "engine/base/Statics.h"
#include "ui/core/SetPropertyUtility.h"

namespace Lumora {

std::function<std::string(const std::string&)> UBaseImage::onInitImageById;

namespace {
AT_START = engine::RegisterReset([] { UBaseImage::onInitImageById = nullptr; });
}  // namespace

void UBaseImage::SetImageId(const std::string& id) {
    if (SetProperty(imageId_, id)) RefreshLocalization();
}

void UBaseImage::SetDisabledLocalization(bool isDisabled) {
    if (SetProperty(disabledLocalization_, isDisabled)) RefreshLocalization();
}

void UBaseImage::RefreshLocalization() {
    if (!disabledLocalization_ && !imageId_.empty() && onInitImageById) SetUrl(onInitImageById(imageId_));
}

void UBaseImage::OnInit() {
    UMaskableGraphic::OnInit();
    RefreshLocalization();
}

void UBaseImage::OnWidgetDestroy() {
    if (!loadingId_.empty()) {
        ULoader::Instance().CancelLoading(loadingId_);
        if (!url_.empty()) ULoader::Instance().UnloadAsset(loadingId_, url_);
    }
    UMaskableGraphic::OnWidgetDestroy();
}

}  // namespace Lumora
