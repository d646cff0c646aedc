// Moves and turns widgets a little as the device is tilted, the last of its list the most: a picture gets depth.
#pragma once

#include "engine/base/Curve.h"
#include "ui/framework/widgets/UWidget.h"

namespace Lumora {

class UGyroController final : public engine::Component {
public:
    UGyroController();

    // How far at full tilt, by the place in the list: 0 to 1.
    bool enabledPosGyro = false;
    engine::Curve xCurve, yCurve;  ///< units
    bool enabledRotGyro = false;
    engine::Curve xRotCurve, yRotCurve;  ///< degrees
    float xLimit = 0.5f, yLimit = 0.5f;  ///< what counts as full tilt
    std::vector<Ref<UWidget>> offsetList;

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(enabledPosGyro, xCurve, yCurve, enabledRotGyro, xRotCurve, yRotCurve, xLimit, yLimit, offsetList)

private:
    void UpdateTilt();

    Vector3 lastGravity_;
};

}  // namespace Lumora
