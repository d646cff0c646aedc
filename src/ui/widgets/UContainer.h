// Loads a template by its URL and shows a copy of it. The old content stays until the new one is loaded. If the URL changes again while a template is
// loading, that template is never shown.
#pragma once

#include <functional>

#include "engine/scene/Template.h"
#include "ui/widgets/IContainer.h"
#include "ui/widgets/UWidget.h"

namespace Lumora {

class UContainer final : public UWidget, public IContainer {
public:
    /// Called when loading has ended, with the content that is shown then; null if the load has failed or the URL is empty. Never called if the URL
    /// is changed again before that.
    using Callback = std::function<void(UWidget* content)>;

    const std::string& Url() const { return url_; }
    void SetUrl(const std::string& url) { SetUrlWithCallback(url, nullptr); }
    void SetUrlWithCallback(const std::string& url, const Callback& callback);
    /// URL of the template that is loaded right before the widget's first frame; empty afterwards. From then on, `SetDefaultUrl` does the same as
    /// `SetUrl`.
    const std::string& DefaultUrl() const { return defaultUrl_; }
    void SetDefaultUrl(const std::string& url);
    UWidget* Content() const { return content_.Get(); }
    /// Destroys the old content and shows this widget instead; null: shows nothing.
    void SetContent(UWidget* content);

    bool keepContentSize = false;  ///< true: the content keeps its own size; false: it is resized to fill the container
    bool forceSyncLoad = false;  ///< true: the content is loaded inside the call that sets the URL, not in the background
    /// Set by the application to load other versions of templates, such as simpler ones on slow devices. Gets the wanted URL, and returns the URL to
    /// load.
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
