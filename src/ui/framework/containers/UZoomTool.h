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

    /// Scales the content. `delta`: by how many pixels the distance of two fingers has changed, or steps of the wheel. Positive: the content gets
    /// larger.
    void OnZoom(float delta);
    FAction<float> onZoom;  ///< the new scale, after each change

    bool EnabledZoom() const { return enabledZoom_; }
    float zoomSensitivity = 1;
    // Both must be greater than 0, or the content could never be scaled up again; other values are ignored.
    float MinScale() const { return minScale_; }
    void SetMinScale(float scale);
    float MaxScale() const { return maxScale_; }
    void SetMaxScale(float scale);

    void FindMistakes(const ICheckedWidget::Report& report) const;
    FIELDS(enabledZoom_, zoomSensitivity, minScale_, maxScale_)

private:
    float Scale() const { return scrollTool_->Content()->LocalScale().x; }

    UBaseScrollTool* scrollTool_ = nullptr;  ///< owned by the container
    bool enabledZoom_ = false;
    float minScale_ = 1, maxScale_ = 2;
};

}  // namespace Lumora
