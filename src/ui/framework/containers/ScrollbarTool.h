// The scrollbar of one axis of a scroll tool: makes it, keeps its handle on the content, shows and hides it.
//
// The bar is made from a template, or one that the container's own template has placed. Part of its tool, and ends with it.
#pragma once

#include "engine/base/Callback.h"
#include "ui/framework/controls/UScrollbar.h"
#include "ui/framework/core/Alignment.h"
#include "ui/framework/core/FWidgetTemplate.h"

namespace Lumora {

class UBaseScrollTool;

enum class EScrollbarVisibility {
    Hidden,     ///< there is none
    Permanent,
    Auto,       ///< while there is something to scroll; the view leaves it room in any case
    Float,      ///< over the view, while it scrolls
};
ENUM_NAMES(EScrollbarVisibility, Hidden, Permanent, Auto, Float)

class ScrollbarTool {
public:
    static constexpr float FADE_SECONDS = 0.2f;

    ScrollbarTool(UBaseScrollTool& tool, EAxis axis) : tool_(tool), axis_(axis) {}

    EScrollbarVisibility visibility = EScrollbarVisibility::Auto;
    float spacing = 0;             ///< between bar and view
    Ref<UScrollbar> placed;        ///< in the container's template

    /// Null when there is none.
    UScrollbar* Bar() const { return placed ? placed.Get() : made_.Get(); }
    UScrollbar* Made() const { return made_.Get(); }
    /// Below the container, once. Without a template of its own it takes the configuration's; there may be neither.
    void Make(const FWidgetTemplate& own);
    void Destroy();
    /// A placed bar scrolls only while the container is active.
    void Listen();
    void StopListening();

    /// The room that a bar takes, its spacing included; 0 when there is none.
    float Room() const;
    bool IsFloating() const { return visibility == EScrollbarVisibility::Float; }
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
    bool isShown_ = true;  ///< of a floating bar
};

}  // namespace Lumora
