// The scrollbar of one axis of a scroll tool: makes the bar, shows and hides it, and keeps its handle in step with the content.
//
// The bar is either copied from a template, or a widget that the container's own template already contains (`placed`). A `ScrollbarTool` is a member
// of its scroll tool.
#pragma once

#include "engine/base/Callback.h"
#include "ui/controls/UScrollbar.h"
#include "ui/core/Alignment.h"
#include "ui/core/FWidgetTemplate.h"

namespace Lumora {

class UBaseScrollTool;

enum class EScrollbarVisibility {
    Hidden,  ///< no scrollbar is shown
    Permanent,
    Auto,  ///< the bar is shown while the content is larger than the view; the view doesn't grow when the bar is hidden
    Float,  ///< the bar lies over the view, and is shown only while the content moves
};
ENUM_NAMES(EScrollbarVisibility, Hidden, Permanent, Auto, Float)

class ScrollbarTool {
public:
    static constexpr float FADE_SECONDS = 0.2f;

    ScrollbarTool(UBaseScrollTool& tool, EAxis axis) : tool_(tool), axis_(axis) {}

    EScrollbarVisibility visibility = EScrollbarVisibility::Auto;
    float spacing = 0;  ///< distance between scrollbar and view, in units
    Ref<UScrollbar> placed;  ///< a scrollbar that the container's template already contains; null if this tool makes the bar

    /// Returns the scrollbar; null if there is none.
    UScrollbar* Bar() const { return placed ? placed.Get() : made_.Get(); }
    UScrollbar* Made() const { return made_.Get(); }
    /// Makes the scrollbar as a child of the container: a copy of `own`, or of `UIConfig::scrollbar` if `own` is empty. No-op if the bar exists
    /// already, or if `visibility` is `Hidden`.
    void Make(const FWidgetTemplate& own);
    void Destroy();
    /// If the container's template already contains a scrollbar, connects it with the content, so that dragging the bar scrolls. A bar that this tool
    /// has made itself is always connected.
    void Listen();
    void StopListening();

    /// Returns the thickness of the scrollbar that this tool has made, plus `spacing`, in units; 0 if there is none. Also counts a floating bar,
    /// although that lies over the view.
    float Room() const;
    bool IsFloating() const { return visibility == EScrollbarVisibility::Float; }
    /// True if the scrollbar should be visible now.
    bool ScrollingNeeded() const;

    /// Gives the bar's handle the place and length that fit the content's position and size. `overscroll`: how far the content is pulled past its
    /// edge, in units; the farther, the shorter the handle.
    void UpdateHandle(engine::Vector2 overscroll);
    void UpdateVisibility();

private:
    engine::Callback<float> ScrollCallback();

    UBaseScrollTool& tool_;
    const EAxis axis_;
    Ref<UScrollbar> made_;
    engine::Callback<float> onValueChanged_;
    bool isShown_ = true;  ///< whether the scrollbar is visible; only used with `EScrollbarVisibility::Float`
};

}  // namespace Lumora
