// Scales its object in proportion to the size of the widget on the parent object.
#pragma once

#include "ui/widgets/UWidget.h"

namespace Lumora {

/// Rounds the computed scale: any value from `minScale` to `maxScale` becomes `targetScale`.
struct FZoomSnap {
    float minScale = 0, maxScale = 0, targetScale = 0;
    FIELDS(minScale, maxScale, targetScale)
};

class UFollowZoom final : public engine::Component {
public:
    Vector2 BaseParentSize() const { return baseParentSize_; }  ///< size of the parent widget at which the scale is 1; an axis with 0 is ignored
    void SetBaseParentSize(Vector2 size);
    bool AspectRatio() const { return aspectRatio_; }  ///< true: both axes are scaled by the same factor, the one that differs more from 1
    void SetAspectRatio(bool isKept);
    std::vector<FZoomSnap> zoomSnapList;
    UWidget* ParentWidget() const { return parentWidget_.Get(); }

    Vector3 Zoom() const;
    float SnapValue(float value) const;
    void RefreshZoom();

    void OnEnabled() override;
    void OnDisabled() override;
    void OnParentChanged() override;

    FIELDS(baseParentSize_, aspectRatio_, zoomSnapList)

private:
    void Follow(UWidget* widget);
    void OnParentSizeChanged(UWidget*) { RefreshZoom(); }

    Vector2 baseParentSize_;
    bool aspectRatio_ = true;
    Ref<UWidget> parentWidget_;
};

}  // namespace Lumora
