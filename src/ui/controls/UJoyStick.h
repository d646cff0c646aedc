// A joystick that appears under the finger when a drag begins in a certain area (`CheckArea`).
//
// `onValueChanged` gives a direction, and a strength from 0 to 1; both are zero when the finger lets go.
#pragma once

#include "ui/controls/UComponent.h"

namespace Lumora {

class URayBox;

class UJoyStick final : public UComponent {
public:
    UWidget* Bottom() const { return bottom_.Get(); }
    UWidget* Handle() const { return handle_.Get(); }  ///< the knob, which follows the finger
    /// An arrow that points towards the finger, shown while the finger is farther away than `Radius`. Without rotation, its image has to point up.
    UWidget* Arrow() const { return arrow_.Get(); }

    URayBox* CheckArea() const { return checkArea_.Get(); }  ///< the area in which a drag has to begin for the joystick to appear
    void SetCheckArea(URayBox* area);
    Ref<engine::Object> showArea;  ///< the joystick's rectangle always stays inside this one; null: it can be anywhere

    float DefaultOpacity() const { return defaultOpacity_; }  ///< opacity of the joystick while no finger holds it
    void SetDefaultOpacity(float opacity) { defaultOpacity_ = engine::Clamp01(opacity); }
    float Radius() const { return radius_; }
    void SetRadius(float radius) { radius_ = radius > 0 ? radius : 0; }
    float FadeDuration() const { return fadeDuration_; }
    void SetFadeDuration(float seconds) { fadeDuration_ = engine::Clamp01(seconds); }
    bool autoResetHandle = false;  ///< true: the handle returns to the middle when the finger lets go

    FAction<Vector2, float> onValueChanged;

    FIELDS_AND(UComponent, bottomPath_, handlePath_, arrowPath_, checkArea_, showArea, defaultOpacity_, radius_, fadeDuration_, autoResetHandle)

protected:
    void CacheInRuntime() override;
    void OnEnableInRuntime() override;
    void OnDisableInRuntime() override;
    void ClearEvent() override;
    void OnSetDraggable(bool) override {}  ///< no-op: drags begin on `CheckArea`, not on the joystick itself
    void OnWidgetInitDrag(FPointerEventData& eventData) override { eventData.SetUseDragThreshold(false); }
    void OnWidgetBeginDrag(FPointerEventData& eventData) override;
    void OnWidgetDrag(FPointerEventData& eventData) override;
    void OnWidgetEndDrag(FPointerEventData& eventData) override;

private:
    void FadeTo(float opacity, bool isInstant);
    void LetGo(bool isInstant);

    std::string bottomPath_ = Defines::NAME_BOTTOM, handlePath_ = Defines::NAME_HANDLE, arrowPath_ = Defines::NAME_ARROW;
    Ref<UWidget> bottom_, handle_, arrow_;
    Ref<URayBox> checkArea_;
    float defaultOpacity_ = 0, radius_ = 200, fadeDuration_ = 0.2f;
    Vector2 start_;  ///< middle of the joystick during the present drag, in world space
};

}  // namespace Lumora
