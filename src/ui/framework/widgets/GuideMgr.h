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
    /// Call it once, before any other function of this class. Guides are drawn on a canvas of their own, with the order `guideSortingOrder`.
    static void Init(engine::Canvas* root, int guideSortingOrder);
    static bool Valid();  ///< true if `Init` was called and the canvas of the guides still exists

    /// Opens the guide with this id now, or as soon as the widget that it points at appears. Doesn't replace a guide that is open: close that one
    /// first.
    static void OpenGuide(const std::string& guideID);
    static void CloseActiveGuide();
    static const std::string& NeedActiveGuideID();  ///< id of the guide that the game has requested with `OpenGuide`; empty: none
    static std::string ActiveGuideID();  ///< id of the guide that is open; empty: none

    // --- Callbacks, set by the game. All of them get the guide's id ---
    /// Called when the player taps while a guide in the mode `Base` is open, to go on to the next step.
    static engine::Callback<const std::string&> onNextGuide;
    static engine::Callback<const std::string&> onSkipGuide;  ///< called when the player skips the guide
    static engine::Callback<const std::string&> onOpenGuide, onCloseGuide;
    static engine::Callback<const std::string&> onIncorrectCloseGuide;  ///< called when a guide is destroyed while it is open
    static engine::Callback<const std::string&, UComponent*> onRenderGuidePopup;  ///< called with a new tooltip of a guide, which the game may fill

    /// The settings of all guides that have none of their own (`UGuide::autoSynchronizeData`). Change them with `Set`, which also affects the guide
    /// that is open: `Set(&FGuideSetting::guideMode, EGuideMode::Weak)`.
    static const FGuideSetting& Setting();
    template <class V>
    static void Set(V FGuideSetting::* setting, const std::type_identity_t<V>& value) {
        Change([&](FGuideSetting& changed) { changed.*setting = value; });
    }

    /// The canvas of the guides. Below it are the widgets that all guides share, each created when it is first needed.
    static engine::Canvas* GuideCanvas();
    static UComponent& GuideRoot();
    static USoftMask& Mask();
    static URawImage& Background();
    static URawImage& UnMaskedBackground();
    /// The effects over the widget that the open guide points at; null if there are none.
    static UWidget* BaseGuideVfxInstance();
    static UWidget* GestureGuideVfxInstance();

private:
    static void Change(const std::function<void(FGuideSetting&)>& change);
};

}  // namespace Lumora
