// Scales the content of a scroll tool. What lies in the middle of the view stays there, as far as the edges of the content allow.
#pragma once

#include "ui/containers/UBaseScrollTool.h"
#include "ui/widgets/WidgetCheck.h"

namespace Lumora {

class UZoomTool {
public:
    void Init(UBaseScrollTool* scrollTool) { scrollTool_ = scrollTool; }
    void End();
    bool IsValid() const { return scrollTool_ && scrollTool_->IsValid(); }

    /// Zooms the content by a gesture of two fingers or the mouse wheel. `delta`: as `GestureEventListener` reports it. The scale changes by
    /// `delta` * `zoomSensitivity` / 100, and stays between `MinScale()` and `MaxScale()`.
    void OnZoom(float delta);
    FAction<float> onZoom;  ///< raised with the new scale after each `OnZoom`

    bool EnabledZoom() const { return enabledZoom_; }
    float zoomSensitivity = 1;
    float MinScale() const { return minScale_; }
    /// Sets the smallest scale, and immediately enlarges content that is smaller. `scale` has to be above 0, and not above `MaxScale()`.
    void SetMinScale(float scale);
    float MaxScale() const { return maxScale_; }
    /// Sets the largest scale, and immediately shrinks content that is larger. `scale` has to be above 0, and not below `MinScale()`.
    void SetMaxScale(float scale);

    void FindMistakes(const ICheckedWidget::Report& report) const;
    FIELDS(enabledZoom_, zoomSensitivity, minScale_, maxScale_)

private:
    float Scale() const { return scrollTool_->Content()->LocalScale().x; }

    UBaseScrollTool* scrollTool_ = nullptr;  ///< the scroll tool whose content is scaled; owned by the container
    bool enabledZoom_ = false;
    float minScale_ = 1, maxScale_ = 2;
};

}  // namespace Lumora
