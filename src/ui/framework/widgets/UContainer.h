// Loads a template by its address and shows a copy of it. The old content stays until the new one is loaded. If the address changes again
// meanwhile, only the last one is shown.
#pragma once

#include <functional>

#include "engine/scene/Template.h"
#include "ui/framework/widgets/IContainer.h"
#include "ui/framework/widgets/UWidget.h"

namespace Lumora {

class UContainer final : public UWidget, public IContainer {
public:
    /// Called when loading has ended, with the content that the container shows then; null if the load has failed.
    using Callback = std::function<void(UWidget* content)>;

    const std::string& Url() const { return url_; }
    void SetUrl(const std::string& url) { SetUrlWithCallback(url, nullptr); }
    void SetUrlWithCallback(const std::string& url, const Callback& callback);
    /// The address whose content is loaded when the widget starts. If it has started already, `SetDefaultUrl` loads the new address at once.
    const std::string& DefaultUrl() const { return defaultUrl_; }
    void SetDefaultUrl(const std::string& url);
    UWidget* Content() const { return content_.Get(); }
    /// Shows `content` and destroys the old content. Null: shows nothing.
    void SetContent(UWidget* content);

    bool keepContentSize = false;  ///< leaves the content its own size; otherwise it is resized to fill the container
    bool forceSyncLoad = false;  ///< loads the content within the call that sets the address, not in the background
    /// Set by the application: returns the address that is loaded in place of the given one, such as one for a better device. May be empty.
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
