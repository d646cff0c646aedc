// Lifts the widget on the same object above the on-screen keyboard while a text field is edited, and puts it back afterwards.
#pragma once

#include "ui/framework/widgets/UWidget.h"

namespace Lumora {

class UInputField;

class UKeyboardAdapter final : public engine::Component {
public:
    std::vector<Ref<UInputField>> inputFields;  ///< the fields that count; empty: it is lifted whenever the keyboard is visible
    std::vector<float> heightOffsetList;        ///< extra distance above the keyboard for each field, in units of the canvas

    /// Moves the widget back to where it was before it was lifted.
    void ResetKeyboardPosition();

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(inputFields, heightOffsetList)

private:
    struct Resting {
        Vector3 anchoredPosition;
        Vector2 anchorMin, anchorMax, sizeDelta;
        bool isConstrained = false;
        float bottom = 0;  ///< its lower edge in the world
    };
    /// Returns whether the widget should be lifted. If a field of the list is edited, sets `field` to it, and `offset` to its extra distance.
    bool CheckAdapterValidation(UInputField*& field, float& offset);
    void UpdateAdapter();
    void Lift(const UInputField* field, float offset, float keyboardHeight);

    Ref<UWidget> widget_;
    Resting resting_;
    float lastKeyboardHeight_ = 0;  ///< in pixels; 0: the widget isn't lifted
    double editEnd_ = -1;  ///< real time at which a field was last left; -1: never
    bool wasEditing_ = false;
};

}  // namespace Lumora
