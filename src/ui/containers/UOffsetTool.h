// Makes the items of a container look different depending on where they stand in the view, and lets them appear and disappear one after the other.
//
//     "offsetTool": { "enabledOffset": true, "start": { "enabled": true, "interval": 0.04, "duration": 0.5,
//                     "added": { "alpha": { "keys": [ { "time": 0, "value": -1 }, { "time": 0.2 } ] } } } }
//
// An item's looks are its scale, rotation, opacity and an offset. They depend on the item's position in the view: `curves` gives the looks, read at 0
// for the beginning of the view and at 1 for the end. `base` can hold alternative looks: `PlayBaseAnim` changes the items to these, and back.
//
// While the items appear or disappear, the start or the end animation adds its own values to these looks. In the example, each item is invisible at
// first, since -1 is added to its opacity of 1. It then appears within 0.2 seconds.
//
// The container owns this tool. It calls `Enable` when it is enabled, `End` when it is destroyed, and applies the looks whenever the tool calls
// `onRefresh`.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/canvas/RectTransform.h"
#include "ui/containers/OffsetLook.h"
#include "ui/containers/QuietLayout.h"
#include "ui/containers/UBaseLayoutTool.h"
#include "ui/core/FTweenData.h"
#include "ui/widgets/UWidget.h"

namespace Lumora {

class UOffsetTool {
public:
    /// An animation in which the items appear or disappear in order, each a little later than the one before.
    struct Animation {
        bool enabled = false;
        float duration = 0.2f;  ///< seconds that the animation takes for all items together
        /// True: each item starts `interval` seconds after the one before. False: the curve `showTime` gives the start time of each item, in seconds.
        /// The curve is read at 0 for the first item and at 1 for the last.
        bool easyMode = true;
        float interval = 0.1f;
        engine::Curve showTime;
        /// What the animation adds to an item's scale, rotation, offset and opacity. The curves are read at the seconds since this item began to
        /// appear or disappear.
        FOffsetCurves added;
        std::string animSampleName;  ///< name of a clip that poses each item during this animation, as `animSample` says; empty: none
        /// Which moment of the clip `animSampleName` an item shows. x: seconds since the item began to appear or disappear; y: seconds in the clip.
        engine::Curve animSample;
        bool isActive = false;  ///< true while the animation plays, or waits to begin
        float progress = 1;

        /// Returns the seconds since an item began to appear or disappear; negative before that. When the whole animation is over, returns the value
        /// of `duration` for every item.
        float ItemTime(int index, int count) const;
        FIELDS(enabled, duration, easyMode, interval, showTime, added, animSampleName, animSample)
    };
    /// Alternative looks for the items: other curves for scale, rotation, opacity and offset. `PlayBaseAnim` changes the items from their usual looks
    /// to these, and back.
    struct Base {
        bool enabled = false;
        float progress = 1;  ///< how far the items have changed from their usual looks (0) to the looks that `UOffsetTool::base` defines (1)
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
    /// True: scrolling moves each item through its clip `animSampleName`. The curve `animSample` gives the time in the clip, in seconds, for the
    /// item's position in the view.
    bool enabledAnimSample = false;
    std::string animSampleName;
    engine::Curve animSample;
    Animation start, end;
    bool playAutomatically = true;  ///< true: the start animation plays whenever the container is enabled
    float delay = 0;  ///< seconds to wait before a start animation that plays automatically
    Base base;

    FIELDS(enabledOffset, stacked, enabledScale, enabledPos, enabledRot, enabledAlpha, curves, enabledAnimSample, animSampleName, animSample, start,
           end, playAutomatically, delay, base)

    /// Copies the settings of another tool. This tool and its `base` keep their own `stacked` and `animSample` settings. `isPreset`: true copies only
    /// the parts that are switched on in `source`, such as the start animation; false copies all parts, and also switches parts off. `enabledOffset`
    /// is always copied.
    void CopyData(const UOffsetTool& source, bool isPreset);

    void Init(UWidget* owner, engine::Callback<> onRefresh);
    void Enable();
    void End();

    void PlayStartAnim(float wait) { Play(start, end, wait); }
    void PlayEndAnim(float wait) { Play(end, start, wait); }
    void PlayBaseAnim(float target, float wait, bool isInstant);

    /// Applies scale, rotation and opacity to an item. Returns the offset, in units, by which the caller has to shift the item. `index`, `count`: the
    /// item's number and the number of items shown, since a start or end animation reaches one item after the other. `at`: the item's position in the
    /// view, from 0 for the beginning to 1 for the end.
    engine::Vector3 SetOffsetItem(UWidget& item, int index, int count, float at) const;
    /// Returns where the middle of an item has to stand so that items pile up at the edges of the view, if `FStacked` asks for that.
    /// `target`: where the middle stands otherwise. `at`: the same place as a share of the view, from 0 to 1. `viewFactor`: 1 / length of the view.
    /// `min`, `max`: the edges of the view.
    float PostProcessOffset(float target, float at, float viewFactor, float min, float max) const;

    /// Applies scale, rotation, opacity and offsets to all items that a container shows. `firstIndex`: the layout index of the first item. It is a
    /// reference, like `items`, because this function first carries out a pending layout, which can change both.
    template <class Item>
    void DoGeneralOffset(const std::vector<Ref<Item>>& items, const int& firstIndex, const engine::RectTransform& content,
                         const engine::RectTransform& view, const UBaseLayoutTool& layout) const {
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
