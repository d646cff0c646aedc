#include "ui/widgets/UContainer.h"

#include <utility>

#include "engine/base/Log.h"
#include "ui/core/ULoader.h"
#include "ui/core/Utils.h"

namespace Lumora {

REGISTER_COMPONENT(UContainer)

std::function<std::string(const std::string&)> UContainer::onGradeUrl;

const std::string& UContainer::ContentLoadingID() {
    if (contentLoadingID_.empty()) contentLoadingID_ = ULoader::GetLoadingID(*this, "ContainerContent");
    return contentLoadingID_;
}

void UContainer::SetUrlWithCallback(const std::string& url, const Callback& callback) {
    const std::string wanted = onGradeUrl && !url.empty() ? onGradeUrl(url) : url;
    defaultUrl_.clear();
    ULoader& loader = ULoader::Instance();
    loader.CancelLoading(ContentLoadingID());
    if (wanted == url_) {
        if (callback) callback(Content());
    } else if (wanted.empty()) {
        Show(wanted, nullptr, callback);
    } else if (forceSyncLoad) {
        Show(wanted, loader.LoadAssetSync<engine::Template>(ContentLoadingID(), wanted), callback);
    } else {
        loader.LoadAsset<engine::Template>(ContentLoadingID(), wanted,
                                           [self = Ref<UContainer>(this), wanted, callback](bool success, const auto& loaded) {
                                               if (self) self->Show(wanted, success ? loaded : nullptr, callback);
                                           });
    }
}

void UContainer::Show(const std::string& url, const engine::AssetRef<engine::Template>& loaded, const Callback& callback) {
    if (!url_.empty()) ULoader::Instance().UnloadAsset(ContentLoadingID(), url_);
    url_ = url;  // set first, because content that appears or goes may ask for another address
    auto* content = Utils::InstantiateWidget<UWidget>(FWidgetTemplate(loaded), &GetObject());
    if (loaded && !content) engine::LogErrorAt(this, "the template \"{}\" has no widget at its root", url);
    if (url_ != url) {
        if (content) content->DestroySafely();
        return;
    }
    SetContent(content);
    if (url_ != url) return;
    shown_ = loaded;
    if (callback) callback(content);
}

void UContainer::SetContent(UWidget* content) {
    if (UWidget* old = std::exchange(content_, content).Get()) old->DestroySafely();
    if (!content || content_ != content) return;
    ExtensionMethod::SetUIParent(content->GetObject(), &GetObject());
    engine::RectTransform* rect = content->GetRectTransform();
    if (!rect) return;
    if (keepContentSize) rect->SetAnchoredPosition({});
    else ExtensionMethod::AnchorFill(*rect);
}

void UContainer::SetDefaultUrl(const std::string& url) {
    if (HasStarted()) SetUrl(url);
    else defaultUrl_ = url;
}

void UContainer::StartInRuntime() {
    UWidget::StartInRuntime();
    if (!defaultUrl_.empty()) SetUrl(std::string(defaultUrl_));
}

void UContainer::OnWidgetDestroy() {
    SetUrl("");
    UWidget::OnWidgetDestroy();
}

}  // namespace Lumora
