// A widget whose content depends on the player's language. `UIConfig::SetLanguage` calls `RefreshLocalization` for all of them below the root
// canvas.
#pragma once

#include <string>

namespace Lumora {

class ILocalization {
public:
    virtual ~ILocalization() = default;
    virtual bool DisabledLocalization() const = 0;  ///< the widget keeps its content in every language, although it has an id
    virtual void SetDisabledLocalization(bool isDisabled) = 0;
    virtual const std::string& LocalizationId() const = 0;
    virtual void SetLocalizationId(const std::string& id) = 0;
    virtual void RefreshLocalization() = 0;
};

}  // namespace Lumora
