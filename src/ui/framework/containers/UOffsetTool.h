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
    /// An animation in which the items appear or disappear in order, each a little later than the one before.
    struct Animation {
        bool enabled = false;
        float duration = 0.2f;  ///< seconds that the animation takes for all items together
        /// True: each item starts `interval` seconds after the one before. False: the curve `showTime` gives the second at which an item starts; it
        /// is read at 0 for the first item and at 1 for the last.
        bool easyMode = true;
        float interval = 0.1f;
        engine::Curve showTime;
        FOffsetCurves added;  ///< added to an item's scale, rotation, position and opacity: curves over the seconds since the item started
        std::string animSampleName;  ///< name of a clip of the item; `animSample` maps the seconds since the item started to a second of the clip
        engine::Curve animSample;
        bool isActive = false;  ///< true while the animation plays
        float progress = 1;

        /// Returns the seconds since the item with this index started; negative if it hasn't started yet, `duration` after the whole animation.
        float ItemTime(int index, int count) const;
        FIELDS(enabled, duration, easyMode, interval, showTime, added, animSampleName, animSample)
    };
    /// A second set of looks (scale, rotation, position and opacity) for the items, into which their usual looks can be blended.
    struct Base {
        bool enabled = false;
        float progress = 1;  ///< 0: the items have only their usual looks, 1: only this second set; between them: a blend
        FTweenData change;  ///< duration and easing with which `PlayBaseAnim` changes `progress`
        FStacked stacked;
        FOffsetCurves curves = FOffsetCurves::Unchanged();
        engine::Curve animSample;
        FIELDS(enabled, progress, change, stacked, curves, animSample)
    };

    bool enabledOffset = false;  ///< false: the container ignores all other settings of this tool
    FStacked stacked;
    bool enabledScale = false, enabledPos = false, enabledRot = false, enabledAlpha = false;
    FOffsetCurves curves = FOffsetCurves::Unchanged();
    /// True: each item shows one moment of its clip `animSampleName`. The curve `animSample` gives the second for the item's position in the view.
    bool enabledAnimSample = false;
    std::string animSampleName;
    engine::Curve animSample;
    Animation start, end;
    bool playAutomatically = true;  ///< true: the start animation plays whenever the container is enabled
    float delay = 0;  ///< seconds to wait before a start animation that plays automatically
    Base base;

    FIELDS(enabledOffset, stacked, enabledScale, enabledPos, enabledRot, enabledAlpha, curves, enabledAnimSample, animSampleName, animSample, start,
           end, playAutomatically, delay, base)

    /// Copies the curves, the start and end animation, and the base of another tool, but neither `stacked` nor `animSample`. `isPreset`: copies only
    /// what is switched on in `source`, and leaves the rest as it is.
    void CopyData(const UOffsetTool& source, bool isPreset);

    void Init(UWidget* owner, engine::Callback<> onRefresh);
    void Enable();
    void End();

    void PlayStartAnim(float wait) { Play(start, end, wait); }
    void PlayEndAnim(float wait) { Play(end, start, wait); }
    void PlayBaseAnim(float target, float wait, bool isInstant);

    /// Applies scale, rotation and opacity to an item. `at`: its position in the view, from 0 for the beginning to 1 for the end. Returns by how many
    /// units the item has to be shifted, which is left to the caller.
    engine::Vector3 SetOffsetItem(UWidget& item, int index, int count, float at) const;
    /// Returns where the middle of an item has to stand: at `target`, its position in the layout, or near an edge of the view if items pile up there
    /// (`FStacked`). `min` and `max` are the edges of the view, `viewFactor` is 1 / its length, `at` is the item's position in it, from 0 to 1.
    float PostProcessOffset(float target, float at, float viewFactor, float min, float max) const;

    /// Applies scale, rotation, opacity and offsets to all items that a container shows. `firstIndex`: the layout index of the first of them.
    template <class Item>
    void DoGeneralOffset(const std::vector<Ref<Item>>& items, int firstIndex, const engine::RectTransform& content, const engine::RectTransform& view,
                         const UBaseLayoutTool& layout) const {
        Pass pass(*this, content, view, layout);
        const int count = static_cast<int>(items.size());
        for (int i = 0; i < count && pass.IsUseful(); ++i)
            if (UWidget* item = items[static_cast<size_t>(i)].Get()) pass.Place(*item, i, count, firstIndex + i);
    }

private:
    /// Places the items of a container one by one. While a `Pass` exists, changes to the items don't cause a new layout of the container.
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
