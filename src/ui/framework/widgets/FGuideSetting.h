// The settings of a guide of the tutorial (see GuideMgr.h): how it looks, and which taps it lets through.
#pragma once

#include <string>

#include "engine/base/Color.h"
#include "engine/render/Sprite.h"
#include "ui/framework/core/FWidgetTemplate.h"

namespace Lumora {

enum class EGuideMode {
    Base,   ///< any tap goes on to the next step of the tutorial
    Force,  ///< only the widget that the guide points at can be tapped
    Weak,  ///< a hint that blocks no taps; if the screen is darkened at first, it does so only until that has faded
};
ENUM_NAMES(EGuideMode, Base, Force, Weak)

struct FGuideSetting {
    EGuideMode guideMode = EGuideMode::Base;
    engine::AssetRef<engine::Sprite> maskSprite;  ///< shape of the hole in the darkened screen
    FWidgetTemplate infoTemplate;  ///< a widget shown over the whole screen; its button "CloseBtn" skips the guide
    FWidgetTemplate baseGuideVfxTemplate, gestureGuideVfxTemplate;  ///< effects over the widget that the guide points at
    /// Effects after a wrong tap: at the widget that the guide points at, and where the player tapped.
    FWidgetTemplate emphasizeGuideVfxTemplate, errorGuideVfxTemplate;
    FWidgetTemplate popupTemplate;  ///< a tooltip beside the widget that the guide points at
    std::string tipId;              ///< id of the text in the tooltip's title
    bool enabledEmphasizeMode = false;  ///< shows a copy of the widget above the darkened screen, instead of a hole over the widget itself
    bool enabledWeakBackground = false;  ///< in the mode `Weak`, darkens the screen for a moment when the guide opens
    engine::Color backgroundColor{0, 0, 0, 0};
    bool enabledBackgroundBlur = false;
    float blurUpdateDuration = 0;  ///< seconds for which the blurred screen behind the guide is updated; 0: blurred only once; -1: always updated
    float guideLockDuration = 0;  ///< seconds after the opening in which a guide in the mode `Base` ignores taps

    bool operator==(const FGuideSetting&) const = default;
    FIELDS(guideMode, maskSprite, infoTemplate, baseGuideVfxTemplate, gestureGuideVfxTemplate, emphasizeGuideVfxTemplate, errorGuideVfxTemplate,
           popupTemplate, tipId, enabledEmphasizeMode, enabledWeakBackground, backgroundColor, enabledBackgroundBlur, blurUpdateDuration,
           guideLockDuration)
};

}  // namespace Lumora
