// The tutorial's guide: darkens the screen, leaves a hole over one widget, and decides which taps reach what lies below.
//
// The screens' templates hold a `UGuide` on each widget that a step points at. The game asks for one by its id; it opens as soon as it is
// there, and closes with its screen.
#pragma once

#include <string>

#include "engine/base/Callback.h"
#include "engine/base/Color.h"
#include "engine/render/Sprite.h"
#include "ui/framework/core/FWidgetTemplate.h"

namespace engine {
class Canvas;
}

namespace Lumora {

class UComponent;
class URawImage;
class USoftMask;
class UWidget;

enum class EGuideMode {
    Base,   ///< any tap goes on to the next step
    Force,  ///< only the widget in the hole can be tapped
    Weak,   ///< a hint that is in nobody's way
};
ENUM_NAMES(EGuideMode, Base, Force, Weak)

/// How a guide looks and what it lets through.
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

    FIELDS(guideMode, maskSprite, infoTemplate, baseGuideVfxTemplate, gestureGuideVfxTemplate, emphasizeGuideVfxTemplate, errorGuideVfxTemplate,
           popupTemplate, tipId, enabledEmphasizeMode, enabledWeakBackground, backgroundColor, enabledBackgroundBlur, blurUpdateDuration,
           guideLockDuration)
};

class GuideMgr {
public:
    /// Once, before anything below.
    static void Init(engine::Canvas* root, int guideSortingOrder);
    static bool Valid();

    /// Opens the guide of this id now, or as soon as it comes. One that is open stays.
    static void OpenGuide(const std::string& guideID);
    static void CloseActiveGuide();
    static const std::string& NeedActiveGuideID();  ///< empty: none is wanted
    static std::string ActiveGuideID();             ///< empty: none is open

    /// With the guide's id.
    static engine::Callback<const std::string&> onNextGuide;   ///< a tap in the base mode
    static engine::Callback<const std::string&> onSkipGuide;
    static engine::Callback<const std::string&> onOpenGuide, onCloseGuide;
    static engine::Callback<const std::string&> onIncorrectCloseGuide;  ///< its widget was destroyed meanwhile
    static engine::Callback<const std::string&, UComponent*> onRenderGuidePopup;

    /// For all guides that don't bring their own. A change reaches the open guide at once: `Set(&FGuideSetting::guideMode, EGuideMode::Weak)`.
    static const FGuideSetting& Setting();
    template <class V>
    static void Set(V FGuideSetting::*setting, std::type_identity_t<V> value);

    /// What the guides share on the screen, made when first asked for.
    static engine::Canvas* GuideCanvas();
    static UComponent& GuideRoot();
    static USoftMask& Mask();
    static URawImage& Background();
    static URawImage& UnMaskedBackground();
    /// Effects of the open guide; null when there are none.
    static UWidget* BaseGuideVfxInstance();
    static UWidget* GestureGuideVfxInstance();
};

}  // namespace Lumora
