// Shows one widget that the player rotates around its middle: a dial, a wheel of prizes, a turntable.
//
//     { "URotationRect": { "rawContent": "home/wheel", "rotateTool": { "interval": 45, "maxVelocity": 540 } } }
//
// The player can only drag it where a widget inside it takes touches.
#pragma once

#include <optional>

#include "ui/containers/URotateTool.h"
#include "ui/widgets/UContentHost.h"

namespace Lumora {

class URotationRect final : public UContentHost {
public:
    URotateTool& RotateTool() { return rotateTool_; }
    /// Rotates the content to an angle in degrees. If this widget is disabled, that happens when it is next enabled, without an animation.
    void GoToAngle(float angle, bool isInstant);
    void SetRotateDisabled(bool isDisabled);
    void StopRotate() { rotateTool_.Stop(); }
    void CheckDirty();  ///< applies the angle that `GoToAngle` got while the widget was disabled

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
    bool fillSize_ = false;  ///< true: the content is resized to fill this widget
    URotateTool rotateTool_;
    std::optional<float> pendingAngle_;
};

}  // namespace Lumora
