// Opens and closes the guides of the tutorial. A guide darkens the screen except for a hole over one widget, and decides which taps reach the widgets
// below.
//
// Each widget that a step of the tutorial points at contains a `UGuide`, from its template or added by the game. The game opens a guide by its id. If
// the widget isn't on the screen yet, the guide opens as soon as the widget appears. If the widget is hidden, its guide closes.
#pragma once

#include <functional>
#include <string>

#include "engine/base/Callback.h"
#include "ui/widgets/FGuideSetting.h"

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

    /// Opens the guide with this id now, or as soon as the widget that it points at appears. If another guide is open, call `CloseActiveGuide` first:
    /// a guide never replaces another one.
    static void OpenGuide(const std::string& guideID);
    static void CloseActiveGuide();
    static const std::string& NeedActiveGuideID();  ///< id of the guide requested with `OpenGuide`, whether it is open yet or not; empty: none
    static std::string ActiveGuideID();  ///< id of the guide that is open; empty: none

    // --- Callbacks, set by the game. All of them get the guide's id ---
    /// Called with the id of the open guide when the player taps anywhere, so that the game can close this guide. Only in the mode
    /// `EGuideMode::Base`, and only after the first `FGuideSetting::guideLockDuration` seconds.
    static engine::Callback<const std::string&> onNextGuide;
    static engine::Callback<const std::string&> onSkipGuide;  ///< called when the player taps the button that skips a guide; the game should close it
    static engine::Callback<const std::string&> onOpenGuide, onCloseGuide;
    /// Reports an error: a guide is still open when it is destroyed. Normally it has closed before, with a call of `onCloseGuide`.
    static engine::Callback<const std::string&> onIncorrectCloseGuide;
    /// Called with a guide's id and its new tooltip, which the game may fill.
    static engine::Callback<const std::string&, UComponent*> onRenderGuidePopup;

    /// The settings that all guides with `UGuide::autoSynchronizeData` share. Change them with `Set`, which also changes the guide that is open:
    /// `Set(&FGuideSetting::guideMode, EGuideMode::Weak)`.
    static const FGuideSetting& Setting();
    template <class V>
    static void Set(V FGuideSetting::* setting, const std::type_identity_t<V>& value) {
        Change([&](FGuideSetting& changed) { changed.*setting = value; });
    }

    // --- The canvas of the guides, and the widgets on it that all guides share. A widget is created when it is first needed ---
    static engine::Canvas* GuideCanvas();  ///< the canvas on which all guides are drawn; null before `Init`
    static UComponent& GuideRoot();
    static USoftMask& Mask();
    static URawImage& Background();
    static URawImage& UnMaskedBackground();
    /// The effect `FGuideSetting::baseGuideVfxTemplate`, shown over the widget that the open guide points at; null if there is none.
    static UWidget* BaseGuideVfxInstance();
    static UWidget* GestureGuideVfxInstance();

private:
    static void Change(const std::function<void(FGuideSetting&)>& change);
};

}  // namespace Lumora
