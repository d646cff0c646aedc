// Moves (`enabledPosGyro`) or rotates (`enabledRotGyro`) the widgets of a list slightly when the device is tilted. With the default curves, the last
// widget of the list moves farthest, which gives an impression of depth. For rotations, set `xRotCurve` and `yRotCurve`, too: they are 0 by default.
#pragma once

#include "engine/base/Curve.h"
#include "ui/widgets/UWidget.h"

namespace Lumora {

class UGyroController final : public engine::Component {
public:
    UGyroController();

    bool enabledPosGyro = false;
    /// How far the widgets move at full tilt, in units of the canvas. If `offsetList` has four widgets, the first one gets the curve's value at 0.25,
    /// the last one the value at 1.
    engine::Curve xCurve, yCurve;
    bool enabledRotGyro = false;
    /// By how many degrees the widgets rotate at full tilt: `xRotCurve` around the x axis, for a tilt along y; `yRotCurve` around the y axis, for a
    /// tilt along x. If `offsetList` has four widgets, the first one gets the curve's value at 0.25, the last one the value at 1.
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
