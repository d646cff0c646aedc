// Moves and turns the widgets of a list slightly when the device is tilted. By default the last one moves most, which gives a picture depth.
#pragma once

#include "engine/base/Curve.h"
#include "ui/framework/widgets/UWidget.h"

namespace Lumora {

class UGyroController final : public engine::Component {
public:
    UGyroController();

    bool enabledPosGyro = false;
    engine::Curve xCurve, yCurve;  ///< units that a widget moves at full tilt, by its place in `offsetList`: 1 is the last widget
    bool enabledRotGyro = false;
    engine::Curve xRotCurve, yRotCurve;  ///< degrees that a widget turns at full tilt, by its place in `offsetList`: 1 is the last widget
    float xLimit = 0.5f, yLimit = 0.5f;  ///< values of the tilt sensor that count as full tilt
    std::vector<Ref<UWidget>> offsetList;

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(enabledPosGyro, xCurve, yCurve, enabledRotGyro, xRotCurve, yRotCurve, xLimit, yLimit, offsetList)

private:
    void UpdateTilt();

    Vector3 lastGravity_;
};

}  // namespace Lumora
