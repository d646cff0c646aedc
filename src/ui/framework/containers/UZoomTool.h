// Scales the content of a scroll tool. What lies in the middle of the view stays there, as far as the edges of the content allow.
#pragma once

#include "ui/framework/containers/UBaseScrollTool.h"
#include "ui/framework/widgets/WidgetCheck.h"

namespace Lumora {

class UZoomTool {
public:
    void Init(UBaseScrollTool* scrollTool) { scrollTool_ = scrollTool; }
    void End();
    bool IsValid() const { return scrollTool_ && scrollTool_->IsValid(); }

    /// Adds `delta` * `zoomSensitivity` / 100 to the scale of the content, and clamps the scale to `MinScale()` and `MaxScale()`. `delta` is the zoom
    /// by two fingers or the wheel, as `GestureEventListener` reports it.
    void OnZoom(float delta);
    FAction<float> onZoom;  ///< raised with the new scale after each `OnZoom`

    bool EnabledZoom() const { return enabledZoom_; }
    float zoomSensitivity = 1;
    float MinScale() const { return minScale_; }
    void SetMinScale(float scale);  ///< ignores a `scale` that isn't above 0, since content of scale 0 could never grow again
    float MaxScale() const { return maxScale_; }
    void SetMaxScale(float scale);  ///< ignores a `scale` that isn't above 0, since content of scale 0 could never grow again

    void FindMistakes(const ICheckedWidget::Report& report) const;
    FIELDS(enabledZoom_, zoomSensitivity, minScale_, maxScale_)

private:
    float Scale() const { return scrollTool_->Content()->LocalScale().x; }

    UBaseScrollTool* scrollTool_ = nullptr;  ///< the scroll tool whose content is scaled; owned by the container
    bool enabledZoom_ = false;
    float minScale_ = 1, maxScale_ = 2;
};

}  // namespace Lumora
