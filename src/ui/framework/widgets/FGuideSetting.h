// The settings of a guide of the tutorial (see GuideMgr.h): how it looks, and which taps it lets through.
#pragma once

#include <string>

#include "engine/base/Color.h"
#include "engine/render/Sprite.h"
#include "ui/framework/core/FWidgetTemplate.h"

namespace Lumora {

enum class EGuideMode {
    Base,   ///< any tap goes on to the next step
    Force,  ///< only the widget in the hole can be tapped
    Weak,   ///< a hint that blocks no taps, once its backdrop has faded
};
ENUM_NAMES(EGuideMode, Base, Force, Weak)

struct FGuideSetting {
    EGuideMode guideMode = EGuideMode::Base;
    engine::AssetRef<engine::Sprite> maskSprite;  ///< shape of the hole
    FWidgetTemplate infoTemplate;                 ///< shown over the whole screen; its button "CloseBtn" skips the guide
    FWidgetTemplate baseGuideVfxTemplate, gestureGuideVfxTemplate;      ///< effects over the widget in the hole
    FWidgetTemplate emphasizeGuideVfxTemplate, errorGuideVfxTemplate;   ///< after a wrong tap: at that widget, and where the tap landed
    FWidgetTemplate popupTemplate;  ///< a tooltip beside the widget
    std::string tipId;              ///< id of the text in the tooltip's title
    bool enabledEmphasizeMode = false;   ///< instead of the hole, shows a copy of the widget above everything
    bool enabledWeakBackground = false;  ///< the weak mode shows the backdrop for a moment
    engine::Color backgroundColor{0, 0, 0, 0};
    bool enabledBackgroundBlur = false;
    float blurUpdateDuration = 0;  ///< seconds for which the blurred picture is updated; 0: taken once; -1: always
    float guideLockDuration = 0;   ///< seconds after the opening in which the base mode ignores taps

    bool operator==(const FGuideSetting&) const = default;
    FIELDS(guideMode, maskSprite, infoTemplate, baseGuideVfxTemplate, gestureGuideVfxTemplate, emphasizeGuideVfxTemplate, errorGuideVfxTemplate,
           popupTemplate, tipId, enabledEmphasizeMode, enabledWeakBackground, backgroundColor, enabledBackgroundBlur, blurUpdateDuration,
           guideLockDuration)
};

}  // namespace Lumora
