// Shows one widget that the player turns round its middle: a dial, a wheel of prizes, a turntable.
//
//     { "URotationRect": { "rawContent": "home/wheel", "rotateTool": { "interval": 45, "maxVelocity": 540 } } }
//
// Something inside has to take touches.
#pragma once

#include <optional>

#include "ui/framework/containers/URotateTool.h"
#include "ui/framework/widgets/UContentHost.h"

namespace Lumora {

class URotationRect final : public UContentHost {
public:
    URotateTool& RotateTool() { return rotateTool_; }
    /// While it is inactive: at once when it is enabled.
    void GoToAngle(float angle, bool isInstant);
    void SetRotateDisabled(bool isDisabled);
    void StopRotate() { rotateTool_.Stop(); }
    void CheckDirty();  ///< turns to an angle that still waits

    void RegisterToRotateEvent(const engine::Callback<float>& listener) { rotateTool_.onValueChanged.AddListener(listener); }
    void UnRegisterToRotateEvent(const engine::Callback<float>& listener) { rotateTool_.onValueChanged.RemoveListener(listener); }
    void RegisterToRotateEndEvent(const engine::Callback<>& listener) { rotateTool_.onRotateEnd.AddListener(listener); }
    void UnRegisterToRotateEndEvent(const engine::Callback<>& listener) { rotateTool_.onRotateEnd.RemoveListener(listener); }

    void CalculateLayout() override;
    void SetLayout() override;

    FIELDS_AND(UContentHost, fillSize_, rotateTool_)

protected:
    void OnInit() override;
    void OnEnableInRuntime() override;
    void OnDisableInRuntime() override;
    void OnWidgetDestroy() override;
    IDragTool& DragTool() override { return rotateTool_; }

private:
    bool fillSize_ = false;  ///< the content is as large as this widget
    URotateTool rotateTool_;
    std::optional<float> pendingAngle_;
};

}  // namespace Lumora
