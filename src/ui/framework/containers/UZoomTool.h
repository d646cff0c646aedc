// Scales the content of a scroll tool. What lies in the middle of the view stays there.
#pragma once

#include "ui/framework/containers/UBaseScrollTool.h"
#include "ui/framework/widgets/WidgetCheck.h"

namespace Lumora {

class UZoomTool {
public:
    void Init(UBaseScrollTool* scrollTool) { scrollTool_ = scrollTool; }
    void End();
    bool IsValid() const { return scrollTool_ && scrollTool_->IsValid(); }

    /// Makes the content larger if `delta` is positive, else smaller. `delta`: by how many pixels the distance of two fingers has changed, or the
    /// steps of the wheel.
    void OnZoom(float delta);
    FAction<float> onZoom;  ///< raised with the new scale after each change

    bool EnabledZoom() const { return enabledZoom_; }
    float zoomSensitivity = 1;
    float MinScale() const { return minScale_; }
    void SetMinScale(float scale);  ///< ignored unless greater than 0, since content of scale 0 could never grow again
    float MaxScale() const { return maxScale_; }
    void SetMaxScale(float scale);  ///< ignored unless greater than 0, since content of scale 0 could never grow again

    void FindMistakes(const ICheckedWidget::Report& report) const;
    FIELDS(enabledZoom_, zoomSensitivity, minScale_, maxScale_)

private:
    float Scale() const { return scrollTool_->Content()->LocalScale().x; }

    UBaseScrollTool* scrollTool_ = nullptr;  ///< the scroll tool whose content is scaled; owned by the container
    bool enabledZoom_ = false;
    float minScale_ = 1, maxScale_ = 2;
};

}  // namespace Lumora
