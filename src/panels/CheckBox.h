// A dialog: a question with two answers, or a notice with one button. A press on a button closes the dialog, and then runs the button's
// callback.
#pragma once

#include <functional>
#include <string>

#include "panels/BasePanel.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

class CheckBox final : public BasePanel {
public:
    engine::Ref<Lumora::UText> content;
    engine::Ref<Lumora::UButton> okButton, cancelButton;

    void OnCreated() override;
    /// Expects a `CheckBoxInfo`. Call `Init` only once after opening the dialog: after a second call, the buttons would also run the first callbacks.
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;

private:
    void Offer(Lumora::UButton& button, const std::string& text, const std::function<void()>& action);
};

}  // namespace Vantorel
