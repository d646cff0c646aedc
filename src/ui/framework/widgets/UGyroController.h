// Moves and rotates the widgets of a list slightly when the device is tilted. With the default curves, the last widget of the list moves farthest,
// which gives an impression of depth.
#pragma once

#include "engine/base/Curve.h"
#include "ui/framework/widgets/UWidget.h"

namespace Lumora {

class UGyroController final : public engine::Component {
public:
    UGyroController();

    bool enabledPosGyro = false;
    /// How far a widget moves at full tilt, in units of the canvas. The curves are read at (index in `offsetList` + 1) / (number of widgets), so at 1
    /// for the last widget.
    engine::Curve xCurve, yCurve;
    bool enabledRotGyro = false;
    /// By how many degrees a widget rotates at full tilt. The curves are read at (index in `offsetList` + 1) / (number of widgets), so at 1 for the
    /// last widget.
    engine::Curve xRotCurve, yRotCurve;
    float xLimit = 0.5f, yLimit = 0.5f;  ///< readings of the tilt sensor that count as full tilt
    std::vector<Ref<UWidget>> offsetList;

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(enabledPosGyro, xCurve, yCurve, enabledRotGyro, xRotCurve, yRotCurve, xLimit, yLimit, offsetList)

private:
    void UpdateTilt();

    Vector3 lastGravity_;
};

}  // namespace Lumora
