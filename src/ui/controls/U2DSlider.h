// A slider over an area: two values from 0 to 1, set by a press or a drag anywhere in its rectangle.
#pragma once

#include "ui/controls/UContent.h"

namespace Lumora {

class U2DSlider final : public UContent {
public:
    UWidget* Handle() const { return handle_.Get(); }

    float Value() const { return value_.x; }
    float ValueY() const { return value_.y; }
    void SetValue(float x) { Set({x, value_.y}, true); }
    void SetValueY(float y) { Set({value_.x, y}, true); }
    void Set2dValue(float x, float y, bool sendCallback) { Set({x, y}, sendCallback); }
    FAction<float, float> onValueChanged;

    void OnRectChanged() override;

    void ListFields(engine::FieldList& list);

protected:
    void CacheInRuntime() override;
    void OnEnableInRuntime() override;
    void StartInRuntime() override;
    void ClearEvent() override;
    void OnPress(FPointerEventData& eventData) override;
    bool FollowsPointer() const override { return true; }
    void OnFollow(FPointerEventData& eventData) override;

private:
    void Set(Vector2 value, bool sendCallback);
    void UpdateVisuals();

    std::string handlePath_ = Defines::NAME_HANDLE;
    Ref<UWidget> handle_;
    Vector2 value_;
};

}  // namespace Lumora
