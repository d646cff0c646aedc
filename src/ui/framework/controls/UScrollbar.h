// A scrollbar: a handle whose place tells how far something is scrolled, and whose length how much of it shows.
//
// A press beside the handle moves it towards the pointer, by its own length at a time, for as long as it is held.
#pragma once

#include "engine/scene/Routine.h"
#include "ui/framework/controls/UBarContent.h"

namespace Lumora {

class UScrollbar final : public UBarContent {
public:
    UWidget* Handle() const { return handle_.Get(); }

    float Value() const { return value_; }  ///< 0 to 1, like the size
    void SetValue(float value) { Set(value, true); }
    float Size() const { return size_; }
    void SetHandleSize(float size);
    /// Sets both at once. `sendCallback`: raises the event, even if nothing has changed.
    void SetValueWithParams(float value, float size, bool sendCallback);
    FAction<float> onValueChanged;

    bool fixedSize = false;  ///< the handle keeps its length from the template
    float stepSize = 0.1f;   ///< how much a key changes the value

    void ListFields(engine::FieldList& list);

protected:
    void CacheInRuntime() override;
    void ClearEvent() override;
    void OnPress(FPointerEventData& eventData) override;
    void OnRelease(FPointerEventData& eventData) override;
    void InstantClearState() override;
    void OnFollowBegin(FPointerEventData& eventData) override;
    void OnFollow(FPointerEventData& eventData) override;
    void StepBy(float sign) override { SetValue(value_ + sign * stepSize); }
    void UpdateVisuals() override;

private:
    void Set(float value, bool sendCallback);
    /// Returns the length of the handle as a share of the bar. Even for a long list it stays large enough for a finger.
    float HandleShare() const;
    /// Moves the handle towards the pointer by its own length, unless the pointer is on it already.
    void PageTowards(int pointer);
    engine::Routine PageWhileHeld(int pointer);

    std::string handlePath_ = Defines::NAME_HANDLE;
    Ref<UWidget> handle_;
    float value_ = 0, size_ = 0.2f;
    Vector2 grabOffset_;  ///< from the handle's middle to where the drag took hold of it
    engine::RoutineHandle paging_;
};

}  // namespace Lumora
