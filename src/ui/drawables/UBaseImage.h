// The base class of widgets that show a sprite or a texture, which can be loaded by its URL.
//
// The picture can also depend on the player's language, if the game installs `onInitImageById`: set an `ImageId`, and turn off
// `DisabledLocalization`, which is on by default.
#pragma once

#include <functional>
#include <string>
#include <utility>

#include "ui/core/ILocalization.h"
#include "ui/core/ULoader.h"
#include "ui/drawables/UMaskableGraphic.h"

namespace Lumora {

class UBaseImage : public UMaskableGraphic, public ILocalization {
public:
    /// Can be set by the application, to return the URL of the picture that `imageId` stands for in the player's language. Without it, image ids have
    /// no effect.
    static std::function<std::string(const std::string& imageId)> onInitImageById;

    bool forceSyncLoad = false;  ///< loads a picture within the call that sets its URL, not in the background
    bool ForceSyncLoad() const { return forceSyncLoad; }

    const std::string& ImageId() const { return imageId_; }
    void SetImageId(const std::string& id);
    bool DisabledLocalization() const override { return disabledLocalization_; }
    void SetDisabledLocalization(bool isDisabled) override;
    const std::string& LocalizationId() const override { return imageId_; }
    void SetLocalizationId(const std::string& id) override { SetImageId(id); }
    void RefreshLocalization() override;

    virtual const std::string& Url() const { return url_; }  ///< URL of the loaded picture; while another is being loaded, still the old URL
    virtual void SetUrl(const std::string& url) { SetUrlWithCallback(url, {}); }
    /// Loads the picture at a URL, shows it and calls back. If loading fails, shows no picture, but calls back all the same. If nothing has to be
    /// loaded, calls back immediately. If another URL is set before loading has ended, never calls back.
    virtual void SetUrlWithCallback(const std::string& url, engine::Callback<> callback) = 0;

    FIELDS_AND(UMaskableGraphic, forceSyncLoad, disabledLocalization_, imageId_)

protected:
    /// Implements `SetUrlWithCallback` for derived classes. `set` is their function that shows the loaded asset; it gets null if loading has failed.
    /// A new request cancels the one before. The old picture stays until loading has ended, and is unloaded then.
    template <class T, class Image>
    static void ShowAsset(Image& image, void (Image::*set)(T*), const char* kind, const std::string& url, engine::Callback<> callback) {
        ULoader& loader = ULoader::Instance();
        if (image.loadingId_.empty()) image.loadingId_ = ULoader::GetLoadingID(image, kind);
        loader.CancelLoading(image.loadingId_);
        auto show = [set, callback](Image& shown, const std::string& newUrl, T* asset) {
            std::string old = std::exchange(shown.url_, newUrl);
            (shown.*set)(asset);
            if (!old.empty()) ULoader::Instance().UnloadAsset(shown.loadingId_, old);
            callback();
        };
        if (url == image.url_) callback();
        else if (url.empty()) show(image, "", nullptr);
        else if (image.ForceSyncLoad()) show(image, url, loader.LoadAssetSync<T>(image.loadingId_, url).Get());
        else
            loader.LoadAsset<T>(image.loadingId_, url, [self = Ref(&image), url, show](bool, engine::AssetRef<T> asset) {
                if (self) show(*self, url, asset.Get());
            });
    }

    void OnInit() override;
    void OnWidgetDestroy() override;

    std::string url_;

private:
    bool disabledLocalization_ = true;
    std::string imageId_, loadingId_;
};

}  // namespace Lumora
