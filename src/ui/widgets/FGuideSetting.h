// The settings of a guide, which points at one widget during the tutorial (see GuideMgr.h): how it looks, and which taps it lets through.
#pragma once

#include <string>

#include "engine/base/Color.h"
#include "engine/render/Sprite.h"
#include "ui/core/FWidgetTemplate.h"

namespace Lumora {

enum class EGuideMode {
    /// Taps reach no widget below the guide. After the first `guideLockDuration` seconds, a tap anywhere calls `GuideMgr::onNextGuide`, so that the
    /// game can close the guide.
    Base,
    Force,  ///< only the widget that the guide points at can be tapped, or the guide's own button that skips it
    Weak,  ///< only a hint: blocks no taps, except for the moment in which `enabledWeakBackground` darkens the screen
};
ENUM_NAMES(EGuideMode, Base, Force, Weak)

struct FGuideSetting {
    EGuideMode guideMode = EGuideMode::Base;
    engine::AssetRef<engine::Sprite> maskSprite;  ///< shape of the hole in the darkened screen
    FWidgetTemplate infoTemplate;  ///< a widget shown over the whole screen; its button "CloseBtn" calls `GuideMgr::onSkipGuide`
    FWidgetTemplate baseGuideVfxTemplate, gestureGuideVfxTemplate;  ///< two effects, shown together over the widget that the guide points at
    /// Effects after a wrong tap in the mode `Force`: the first at the widget that the guide points at, the second where the player has tapped.
    FWidgetTemplate emphasizeGuideVfxTemplate, errorGuideVfxTemplate;
    FWidgetTemplate popupTemplate;  ///< a tooltip beside the widget that the guide points at
    std::string tipId;  ///< id of the text in the tooltip's title
    /// True: a copy of the widget is shown above the darkened screen, instead of a hole over the widget itself. Not in the mode `Weak`.
    bool enabledEmphasizeMode = false;
    bool enabledWeakBackground = false;  ///< true: in the mode `Weak`, the screen is dark for a moment when the guide opens
    engine::Color backgroundColor{0, 0, 0, 0};
    bool enabledBackgroundBlur = false;
    float blurUpdateDuration = 0;  ///< seconds for which the blurred picture behind the guide is updated; 0: taken only once; -1: always updated
    float guideLockDuration = 0;  ///< seconds after the opening in which a guide in the mode `Base` ignores taps

    bool operator==(const FGuideSetting&) const = default;
    FIELDS(guideMode, maskSprite, infoTemplate, baseGuideVfxTemplate, gestureGuideVfxTemplate, emphasizeGuideVfxTemplate, errorGuideVfxTemplate,
           popupTemplate, tipId, enabledEmphasizeMode, enabledWeakBackground, backgroundColor, enabledBackgroundBlur, blurUpdateDuration,
           guideLockDuration)
};

}  // namespace Lumora
