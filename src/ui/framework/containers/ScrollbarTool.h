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
    Hidden,  ///< no bar is made
    Permanent,
    Auto,  ///< shown while the content is larger than the view; the view leaves room for it in any case
    Float,  ///< lies over the view, and shows only while the content moves
};
ENUM_NAMES(EScrollbarVisibility, Hidden, Permanent, Auto, Float)

class ScrollbarTool {
public:
    static constexpr float FADE_SECONDS = 0.2f;

    ScrollbarTool(UBaseScrollTool& tool, EAxis axis) : tool_(tool), axis_(axis) {}

    EScrollbarVisibility visibility = EScrollbarVisibility::Auto;
    float spacing = 0;  ///< between bar and view, in units
    Ref<UScrollbar> placed;  ///< a bar in the container's template; null if the bar is made

    /// Null when there is none.
    UScrollbar* Bar() const { return placed ? placed.Get() : made_.Get(); }
    UScrollbar* Made() const { return made_.Get(); }
    /// Makes the bar as a child of the container, unless there is one. If `own` is empty, the template comes from `UIConfig`; without either no bar
    /// is made.
    void Make(const FWidgetTemplate& own);
    void Destroy();
    /// Connects a placed bar with the content; only while the container is enabled. A made bar is always connected.
    void Listen();
    void StopListening();

    /// Returns the room that a made bar takes beside the view, its spacing included; 0 without a made bar.
    float Room() const;
    bool IsFloating() const { return visibility == EScrollbarVisibility::Float; }
    /// True if the bar should be visible now.
    bool ScrollingNeeded() const;

    /// `overscroll`: how far the content is pulled past an edge; it shortens the handle.
    void UpdateHandle(engine::Vector2 overscroll);
    void UpdateVisibility();

private:
    engine::Callback<float> ScrollCallback();

    UBaseScrollTool& tool_;
    const EAxis axis_;
    Ref<UScrollbar> made_;
    engine::Callback<float> onValueChanged_;
    bool isShown_ = true;  ///< whether a floating bar is visible
};

}  // namespace Lumora
