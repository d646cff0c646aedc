// Lifts the widget beside it above the on-screen keyboard while one of its text fields is edited, and puts it back afterwards.
#pragma once

#include "ui/framework/widgets/UWidget.h"

namespace Lumora {

class UInputField;

class UKeyboardAdapter final : public engine::Component {
public:
    std::vector<Ref<UInputField>> inputFields;  ///< none: any keyboard lifts it
    std::vector<float> heightOffsetList;        ///< how much farther, for each field

    /// Back to where it was.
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
        float bottom = 0;  ///< in the world
    };
    /// Whether it should stand above the keyboard, for which field, and how much farther.
    bool CheckAdapterValidation(UInputField*& field, float& offset);
    void UpdateAdapter();
    void Lift(const UInputField* field, float offset, float keyboardHeight);

    Ref<UWidget> widget_;
    Resting resting_;
    float lastKeyboardHeight_ = 0;  ///< pixels; 0: it rests
    double editEnd_ = -1;  ///< when the last field was left; -1: long ago
    bool wasEditing_ = false;
};

}  // namespace Lumora
