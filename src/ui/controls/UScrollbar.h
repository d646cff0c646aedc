// A scrollbar: the position of its handle tells how far some content is scrolled, and the length of the handle tells how much of the content is in
// view.
//
// A press beside the handle moves the handle towards the pointer step by step, for as long as the pointer is held down.
#pragma once

#include "engine/scene/Routine.h"
#include "ui/controls/UBarContent.h"

namespace Lumora {

class UScrollbar final : public UBarContent {
public:
    UWidget* Handle() const { return handle_.Get(); }

    float Value() const { return value_; }  ///< position of the handle, from 0 (left or bottom) to 1 (right or top); reversed if `Flip`
    void SetValue(float value) { Set(value, true); }
    float Size() const { return size_; }  ///< length of the handle, as a fraction of the bar: how much of the content is in view
    void SetHandleSize(float size);
    /// Sets value and handle size together; ignores `size` if the handle has a `fixedSize`. `sendCallback`: raises `onValueChanged`, even if nothing
    /// has changed.
    void SetValueWithParams(float value, float size, bool sendCallback);
    FAction<float> onValueChanged;

    bool fixedSize = false;  ///< true: the handle keeps the length that it has in the template, however long the content is
    float stepSize = 0.1f;  ///< by how much an arrow key changes the value, which goes from 0 to 1

    void ListFields(engine::FieldList& list);

protected:
    void CacheInRuntime() override;
    void ClearEvent() override;
    void OnPress(FPointerEventData& eventData) override;
    void OnRelease(FPointerEventData& eventData) override;
    void InstantClearState() override;
    void OnWidgetBeginDrag(FPointerEventData& eventData) override;
    void OnFollowBegin(FPointerEventData& eventData) override;
    void OnFollow(FPointerEventData& eventData) override;
    void StepBy(float sign) override { SetValue(value_ + sign * stepSize); }
    void UpdateVisuals() override;

private:
    void Set(float value, bool sendCallback);
    /// Returns the length of the handle as a fraction of the bar. Even if the content is long, the handle is at least two `BorderSize` long, so that
    /// a finger can hit it.
    float HandleShare() const;
    /// Moves the handle one step towards the pointer, unless the pointer is over the handle already. A step changes the value by `size_`.
    void PageTowards(int pointer);
    engine::Routine PageWhileHeld(int pointer);

    std::string handlePath_ = Defines::NAME_HANDLE;
    Ref<UWidget> handle_;
    float value_ = 0, size_ = 0.2f;
    Vector2 grabOffset_;  ///< distance from the middle of the handle to the point at which the player has grabbed it
    engine::RoutineHandle paging_;
};

}  // namespace Lumora
