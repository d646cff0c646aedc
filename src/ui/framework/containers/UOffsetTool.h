// Gives the items of a container looks that depend on where they stand in its view, and lets them come and go one after the other.
//
//     "offsetTool": { "enabledOffset": true, "start": { "enabled": true, "interval": 0.04, "duration": 0.5,
//                     "added": { "alpha": { "keys": [ { "time": 0, "value": -1 }, { "time": 0.2 } ] } } } }
//
// Three things add up: the curves of where an item stands (0 at the view's beginning, 1 at its end), blended with a second set, the base,
// by the base's progress; the start animation; and the end animation. Only one of the two plays at a time.
//
// Owned by the container, which calls `Enable` and `End` with its own life and applies the looks in its refresh.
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
    /// Items come or go in their order, each a little later than the one before.
    struct Animation {
        bool enabled = false;
        float duration = 0.2f;  ///< of all of it
        bool easyMode = true;   ///< an interval between them; else a curve over their order, from 0 for the first to 1 for the last
        float interval = 0.1f;
        engine::Curve showTime;
        FOffsetCurves added;  ///< by the seconds since the item's own beginning
        std::string animSampleName;
        engine::Curve animSample;
        // Run-time:
        bool isActive = false;
        float progress = 1;

        float ItemTime(int index, int count) const;
        FIELDS(enabled, duration, easyMode, interval, showTime, added, animSampleName, animSample)
    };
    /// A second set of looks, and how far it has taken over.
    struct Base {
        bool enabled = false;
        float progress = 1;
        FTweenData change;  ///< how it takes over
        FStacked stacked;
        FOffsetCurves curves = FOffsetCurves::Unchanged();
        engine::Curve animSample;
        FIELDS(enabled, progress, change, stacked, curves, animSample)
    };

    bool enabledOffset = false;  ///< all of it
    FStacked stacked;
    bool enabledScale = false, enabledPos = false, enabledRot = false, enabledAlpha = false;
    FOffsetCurves curves = FOffsetCurves::Unchanged();
    bool enabledAnimSample = false;  ///< poses a clip of the item
    std::string animSampleName;
    engine::Curve animSample;
    Animation start, end;
    bool playAutomatically = true;  ///< the start animation, whenever the container is enabled
    float delay = 0;                ///< of that
    Base base;

    FIELDS(enabledOffset, stacked, enabledScale, enabledPos, enabledRot, enabledAlpha, curves, enabledAnimSample, animSampleName, animSample, start,
           end, playAutomatically, delay, base)

    /// Takes over the looks of another tool. As a preset only those that it has switched on; the others stay as they are.
    void CopyData(const UOffsetTool& source, bool isPreset);

    void Init(UWidget* owner, engine::Callback<> onRefresh);
    void Enable();
    void End();

    void PlayStartAnim(float wait) { Play(start, end, wait); }
    void PlayEndAnim(float wait) { Play(end, start, wait); }
    void PlayBaseAnim(float target, float wait, bool isInstant);

    /// Applies the looks of an item, `at` from 0 to 1 along the view. Returns how far it stands aside.
    engine::Vector3 SetOffsetItem(UWidget& item, int index, int count, float at) const;
    /// `target`, or where it piles up between `min` and `max`, the edges of the view.
    float PostProcessOffset(float target, float at, float viewFactor, float min, float max) const;

    /// All of it for the items that a scrolling container shows; the first of them has `firstIndex` in its layout.
    template <class Item>
    void DoGeneralOffset(const std::vector<Ref<Item>>& items, int firstIndex, const engine::RectTransform& content, const engine::RectTransform& view,
                         const UBaseLayoutTool& layout) const {
        Pass pass(*this, content, view, layout);
        const int count = static_cast<int>(items.size());
        for (int i = 0; i < count && pass.IsUseful(); ++i)
            if (UWidget* item = items[static_cast<size_t>(i)].Get()) pass.Place(*item, i, count, firstIndex + i);
    }

private:
    /// Placing items asks for no layout while it lives.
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
