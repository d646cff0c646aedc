// The tutorial's guide: darkens the screen, leaves a hole over one widget, and decides which taps reach what lies below.
//
// The screens' templates hold a `UGuide` on each widget that a step points at. The game asks for one by its id; it opens as soon as it is
// there, and closes with its screen.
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
    static void Set(V FGuideSetting::* setting, const std::type_identity_t<V>& value) {
        Change([&](FGuideSetting& changed) { changed.*setting = value; });
    }

    /// What the guides share on the screen, made when first asked for.
    static engine::Canvas* GuideCanvas();
    static UComponent& GuideRoot();
    static USoftMask& Mask();
    static URawImage& Background();
    static URawImage& UnMaskedBackground();
    /// Effects of the open guide; null when there are none.
    static UWidget* BaseGuideVfxInstance();
    static UWidget* GestureGuideVfxInstance();

private:
    static void Change(const std::function<void(FGuideSetting&)>& change);
};

}  // namespace Lumora
