// How a guide looks and what it lets through.
#pragma once

#include <string>

#include "engine/base/Color.h"
#include "engine/render/Sprite.h"
#include "ui/framework/core/FWidgetTemplate.h"

namespace Lumora {

enum class EGuideMode {
    Base,   ///< any tap goes on to the next step
    Force,  ///< only the widget in the hole can be tapped
    Weak,   ///< a hint that is in nobody's way
};
ENUM_NAMES(EGuideMode, Base, Force, Weak)

struct FGuideSetting {
    EGuideMode guideMode = EGuideMode::Base;
    engine::AssetRef<engine::Sprite> maskSprite;  ///< shape of the hole
    FWidgetTemplate infoTemplate;                 ///< over the whole screen; its button "CloseBtn" skips the guide
    FWidgetTemplate baseGuideVfxTemplate, gestureGuideVfxTemplate;      ///< over the widget in the hole
    FWidgetTemplate emphasizeGuideVfxTemplate, errorGuideVfxTemplate;   ///< at that widget, and where a wrong tap landed
    FWidgetTemplate popupTemplate;  ///< a bubble beside the widget,
    std::string tipId;              ///< with this text in its title
    bool enabledEmphasizeMode = false;   ///< no hole, but a copy of the widget above everything
    bool enabledWeakBackground = false;  ///< the weak mode flashes the backdrop
    engine::Color backgroundColor{0, 0, 0, 0};
    bool enabledBackgroundBlur = false;
    float blurUpdateDuration = 0;  ///< how long the blur follows what moves; -1: always
    float guideLockDuration = 0;   ///< so long the base mode ignores taps

    bool operator==(const FGuideSetting&) const = default;
    FIELDS(guideMode, maskSprite, infoTemplate, baseGuideVfxTemplate, gestureGuideVfxTemplate, emphasizeGuideVfxTemplate, errorGuideVfxTemplate,
           popupTemplate, tipId, enabledEmphasizeMode, enabledWeakBackground, backgroundColor, enabledBackgroundBlur, blurUpdateDuration,
           guideLockDuration)
};

}  // namespace Lumora
