// Gives the items of a container looks (scale, rotation, opacity and an offset) that depend on their position in its view, and animates them in and
// out one after the other.
//
//     "offsetTool": { "enabledOffset": true, "start": { "enabled": true, "interval": 0.04, "duration": 0.5,
//                     "added": { "alpha": { "keys": [ { "time": 0, "value": -1 }, { "time": 0.2 } ] } } } }
//
// An item's looks are the sum of two parts. The first is read from `curves` at the item's position in the view, 0 at the view's beginning and 1 at
// its end; it can be blended with a second set of curves, the base, by the base's progress. The second part comes from the start or the end
// animation; only one of them plays at a time.
//
// Owned by the container, which calls `Enable` and `End` when it is enabled and destroyed, and applies the looks in the callback that it gives to
// `Init`.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/canvas/RectTransform.h"
#include "ui/framework/containers/OffsetLook.h"
#include "ui/framework/containers/QuietLayout.h"
#include "ui/framework/containers/UBaseLayoutTool.h"
#include "ui/framework/core/FTweenData.h"
#include "ui/framework/widgets/UWidget.h"

namespace Lumora {

class UOffsetTool {
public:
    /// The items come or go in order, each a little later than the one before.
    struct Animation {
        bool enabled = false;
        float duration = 0.2f;  ///< seconds, for all items together
        /// On: an item begins `interval` seconds after the one before. Off: `showTime` gives the second at which it begins, read at 0 for the first
        /// item to 1 for the last.
        bool easyMode = true;
        float interval = 0.1f;
        engine::Curve showTime;
        FOffsetCurves added;  ///< added to the looks of an item, read at the seconds since it began
        std::string animSampleName;  ///< a clip of the item; `animSample` gives the second of the clip that it is posed at
        engine::Curve animSample;
        // Not from templates:
        bool isActive = false;
        float progress = 1;

        float ItemTime(int index, int count) const;  ///< seconds since the item began
        FIELDS(enabled, duration, easyMode, interval, showTime, added, animSampleName, animSample)
    };
    /// A second set of looks, into which the first one can be blended.
    struct Base {
        bool enabled = false;
        float progress = 1;  ///< 0: only the first set, 1: only this one
        FTweenData change;  ///< how `PlayBaseAnim` changes `progress`
        FStacked stacked;
        FOffsetCurves curves = FOffsetCurves::Unchanged();
        engine::Curve animSample;
        FIELDS(enabled, progress, change, stacked, curves, animSample)
    };

    bool enabledOffset = false;  ///< off: the tool changes nothing
    FStacked stacked;
    bool enabledScale = false, enabledPos = false, enabledRot = false, enabledAlpha = false;
    FOffsetCurves curves = FOffsetCurves::Unchanged();
    bool enabledAnimSample = false;  ///< poses the item's clip `animSampleName` at the second that `animSample` gives
    std::string animSampleName;
    engine::Curve animSample;
    Animation start, end;
    bool playAutomatically = true;  ///< plays the start animation whenever the container is enabled
    float delay = 0;  ///< seconds before a start animation that plays automatically
    Base base;

    FIELDS(enabledOffset, stacked, enabledScale, enabledPos, enabledRot, enabledAlpha, curves, enabledAnimSample, animSampleName, animSample, start,
           end, playAutomatically, delay, base)

    /// Copies the looks of another tool. `isPreset`: copies only those that `source` has switched on, and leaves the others as they are.
    void CopyData(const UOffsetTool& source, bool isPreset);

    void Init(UWidget* owner, engine::Callback<> onRefresh);
    void Enable();
    void End();

    void PlayStartAnim(float wait) { Play(start, end, wait); }
    void PlayEndAnim(float wait) { Play(end, start, wait); }
    void PlayBaseAnim(float target, float wait, bool isInstant);

    /// Applies scale, rotation and opacity to an item at the position `at`, from 0 to 1 along the view. Returns its offset, which the caller applies.
    engine::Vector3 SetOffsetItem(UWidget& item, int index, int count, float at) const;
    /// Returns where an item with the place `target` stands: there, or where it piles up (`FStacked`) between `min` and `max`, the edges of the view.
    /// `viewFactor` is 1 / the view's length.
    float PostProcessOffset(float target, float at, float viewFactor, float min, float max) const;

    /// Applies looks and offsets to all items that a container shows. `firstIndex`: the layout index of the first one.
    template <class Item>
    void DoGeneralOffset(const std::vector<Ref<Item>>& items, int firstIndex, const engine::RectTransform& content, const engine::RectTransform& view,
                         const UBaseLayoutTool& layout) const {
        Pass pass(*this, content, view, layout);
        const int count = static_cast<int>(items.size());
        for (int i = 0; i < count && pass.IsUseful(); ++i)
            if (UWidget* item = items[static_cast<size_t>(i)].Get()) pass.Place(*item, i, count, firstIndex + i);
    }

private:
    /// Places the items one by one. While it lives, that asks for no layout.
    class Pass {
    public:
        Pass(const UOffsetTool& tool, const engine::RectTransform& content, const engine::RectTransform& view, const UBaseLayoutTool& layout);
        bool IsUseful() const { return viewSize_ > 0; }
        void Place(UWidget& item, int index, int count, int layoutIndex) const;

    private:
        const UOffsetTool& tool_;
        const UBaseLayoutTool& layout_;
        int axis_;
        float viewSize_, contentSize_ = 0, scrolled_ = 0;
        std::optional<QuietLayout> quiet_;
    };

    bool CanPlay() const { return enabledOffset && widget_ && widget_->IsActiveAndEnabled(); }
    void Play(Animation& animation, Animation& other, float wait);
    static void Add(const Animation& animation, UWidget& item, int index, int count, FOffsetLook& look);
    static void SampleItemAnimation(UWidget& item, std::string_view clipName, float seconds);

    Ref<UWidget> widget_;
    engine::Callback<> onRefresh_;
};

}  // namespace Lumora
