// A place for one widget that is loaded by its address. The old one stays until the new one has come; the last address wins.
#pragma once

#include <functional>

#include "engine/scene/Template.h"
#include "ui/framework/widgets/IContainer.h"
#include "ui/framework/widgets/UWidget.h"

namespace Lumora {

class UContainer final : public UWidget, public IContainer {
public:
    /// Gets what the container shows then: null after a failed load.
    using Callback = std::function<void(UWidget* content)>;

    const std::string& Url() const { return url_; }
    void SetUrl(const std::string& url) { SetUrlWithCallback(url, nullptr); }
    void SetUrlWithCallback(const std::string& url, const Callback& callback);
    /// Loaded when the widget starts; later at once.
    const std::string& DefaultUrl() const { return defaultUrl_; }
    void SetDefaultUrl(const std::string& url);
    UWidget* Content() const { return content_.Get(); }
    /// Destroys the one before.
    void SetContent(UWidget* content);

    bool keepContentSize = false;  ///< else it fills the container
    bool forceSyncLoad = false;
    /// Every address goes through it first.
    static std::function<std::string(const std::string&)> onGradeUrl;

    std::vector<std::string> GetStaticContentPath() const override { return {defaultUrl_}; }

    FIELDS_AND(UWidget, defaultUrl_, keepContentSize, forceSyncLoad)

protected:
    void StartInRuntime() override;
    void OnWidgetDestroy() override;

private:
    const std::string& ContentLoadingID();
    void Show(const std::string& url, const engine::AssetRef<engine::Template>& loaded, const Callback& callback);

    std::string url_, defaultUrl_, contentLoadingID_;
    engine::AssetRef<engine::Template> shown_;
    Ref<UWidget> content_;
};

}  // namespace Lumora
