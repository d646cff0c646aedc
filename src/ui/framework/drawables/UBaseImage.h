// What all pictures have in common: they can be loaded by address, and the address can follow the player's language.
#pragma once

#include <functional>
#include <string>

#include "ui/framework/core/ILocalization.h"
#include "ui/framework/drawables/UMaskableGraphic.h"

namespace Lumora {

class UBaseImage : public UMaskableGraphic, public ILocalization {
public:
    /// The application's look-up: which address an image id stands for.
    static std::function<std::string(const std::string& imageId)> onInitImageById;

    bool forceSyncLoad = false;  ///< addresses are loaded within the call
    bool ForceSyncLoad() const { return forceSyncLoad; }

    const std::string& ImageId() const { return imageId_; }
    void SetImageId(const std::string& id);
    bool DisabledLocalization() const override { return disabledLocalization_; }
    void SetDisabledLocalization(bool isDisabled) override;
    const std::string& LocalizationId() const override { return imageId_; }
    void SetLocalizationId(const std::string& id) override { SetImageId(id); }
    void RefreshLocalization() override;

    virtual const std::string& Url() const = 0;  ///< of what is shown
    virtual void SetUrl(const std::string& url) { SetUrlWithCallback(url, {}); }
    /// The callback comes once the address is shown: at once when nothing has to be loaded.
    virtual void SetUrlWithCallback(const std::string& url, engine::Callback<> callback) = 0;

    FIELDS_AND(UMaskableGraphic, forceSyncLoad, disabledLocalization_, imageId_)

protected:
    void OnInit() override;

private:
    bool disabledLocalization_ = true;
    std::string imageId_;
};

}  // namespace Lumora
