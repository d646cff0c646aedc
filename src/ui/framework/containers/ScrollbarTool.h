// The scrollbar of one axis of a scroll tool: makes the bar, shows and hides it, and keeps its handle in step with the content.
//
// The bar is either made from a template, or a widget that the container's own template already contains (`placed`). A `ScrollbarTool` is a member of
// its scroll tool.
#pragma once

#include "engine/base/Callback.h"
#include "ui/framework/controls/UScrollbar.h"
#include "ui/framework/core/Alignment.h"
#include "ui/framework/core/FWidgetTemplate.h"

namespace Lumora {

class UBaseScrollTool;

enum class EScrollbarVisibility {
    Hidden,  ///< there is no scrollbar
    Permanent,
    Auto,  ///< the bar shows while the content is larger than the view; the view leaves room for it in any case
    Float,  ///< the bar lies over the view, and shows only while the content moves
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
    /// Makes the scrollbar as a child of the container, unless there is one. `own`: its template; if that is empty, the template of `UIConfig` is
    /// used, and if there is none either, no bar is made.
    void Make(const FWidgetTemplate& own);
    void Destroy();
    /// Lets the scrollbar `placed` scroll the content, while the container is enabled. A bar that this tool has made always does.
    void Listen();
    void StopListening();

    /// Returns how much room the scrollbar takes beside the view, with its spacing; 0 without a bar, or if the bar is `placed`.
    float Room() const;
    bool IsFloating() const { return visibility == EScrollbarVisibility::Float; }
    /// True if the scrollbar should be visible now.
    bool ScrollingNeeded() const;

    /// Moves the bar's handle to where the content is scrolled. `overscroll`: how far the content is pulled past its edge, in units; it shortens the
    /// handle.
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
