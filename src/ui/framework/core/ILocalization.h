// A widget whose content follows the player's language: `UIConfig::SetLanguage` asks every one below the root canvas to fetch it anew.
#pragma once

#include <string>

namespace Lumora {

class ILocalization {
public:
    virtual ~ILocalization() = default;
    virtual bool DisabledLocalization() const = 0;  ///< keeps its content, whatever its id says
    virtual void SetDisabledLocalization(bool isDisabled) = 0;
    virtual const std::string& LocalizationId() const = 0;
    virtual void SetLocalizationId(const std::string& id) = 0;
    virtual void RefreshLocalization() = 0;
};

}  // namespace Lumora
