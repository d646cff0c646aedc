// A widget whose content depends on the player's language. When that changes, `UIConfig::SetLanguage` calls `RefreshLocalization` of all such widgets
// on the root canvas.
#pragma once

#include <string>

namespace Lumora {

class ILocalization {
public:
    virtual ~ILocalization() = default;
    virtual bool DisabledLocalization() const = 0;  ///< true if the content stays the same in every language, in spite of the `LocalizationId`
    virtual void SetDisabledLocalization(bool isDisabled) = 0;
    virtual const std::string& LocalizationId() const = 0;
    virtual void SetLocalizationId(const std::string& id) = 0;
    virtual void RefreshLocalization() = 0;
};

}  // namespace Lumora
