// The guide of the tutorial: it darkens the screen except for a hole over one widget, and decides which taps reach the widgets below.
//
// Each widget that a step of the tutorial points at has a `UGuide` in its template. The game opens a guide by its id. If that widget isn't on the
// screen yet, the guide opens as soon as it appears. It closes when its screen does.
#pragma once

#include <functional>
#include <string>

#include "engine/base/Callback.h"
#include "ui/framework/widgets/FGuideSetting.h"

namespace engine {
class Canvas;
}

namespace Lumora {

class UComponent;
class URawImage;
class USoftMask;
class UWidget;

class GuideMgr {
public:
    /// Has to be called once before everything below. Guides are drawn on a canvas of their own, with this sorting order.
    static void Init(engine::Canvas* root, int guideSortingOrder);
    static bool Valid();  ///< `Init` was called, and the canvas still exists

    /// Opens the guide with this id now, or as soon as its widget appears. Doesn't replace a guide that is open: close that one first.
    static void OpenGuide(const std::string& guideID);
    static void CloseActiveGuide();
    static const std::string& NeedActiveGuideID();  ///< the id given to `OpenGuide`; empty: none
    static std::string ActiveGuideID();             ///< id of the guide that is open; empty: none

    /// The game sets these callbacks. All of them get the guide's id.
    static engine::Callback<const std::string&> onNextGuide;   ///< the player has tapped in the base mode
    static engine::Callback<const std::string&> onSkipGuide;
    static engine::Callback<const std::string&> onOpenGuide, onCloseGuide;
    static engine::Callback<const std::string&> onIncorrectCloseGuide;  ///< the guide was destroyed while it was open
    static engine::Callback<const std::string&, UComponent*> onRenderGuidePopup;  ///< a new tooltip, which may be filled

    /// The settings of all guides that have none of their own. `Set` changes one of them, also for the guide that is open:
    /// `Set(&FGuideSetting::guideMode, EGuideMode::Weak)`.
    static const FGuideSetting& Setting();
    template <class V>
    static void Set(V FGuideSetting::* setting, const std::type_identity_t<V>& value) {
        Change([&](FGuideSetting& changed) { changed.*setting = value; });
    }

    /// The widgets on the screen that all guides share. All but the canvas are created when they are first needed.
    static engine::Canvas* GuideCanvas();
    static UComponent& GuideRoot();
    static USoftMask& Mask();
    static URawImage& Background();
    static URawImage& UnMaskedBackground();
    /// Effects of the guide that is open; null if there are none.
    static UWidget* BaseGuideVfxInstance();
    static UWidget* GestureGuideVfxInstance();

private:
    static void Change(const std::function<void(FGuideSetting&)>& change);
};

}  // namespace Lumora
