// A dialog: a question with two answers, or a notice with one button. A press closes the dialog first and then runs the callback of that answer.
#pragma once

#include <functional>
#include <string>

#include "ui/framework/controls/UButton.h"
#include "ui/framework/drawables/UText.h"
#include "ui/game/BasePanel.h"

namespace Vantorel {

class CheckBox final : public BasePanel {
public:
    engine::Ref<Lumora::UText> content;
    engine::Ref<Lumora::UButton> okButton, cancelButton;

    void OnCreated() override;
    /// Expects a `CheckBoxInfo`. Call it only once for each opening: the callbacks of an earlier call would stay on the buttons.
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;

private:
    void Offer(Lumora::UButton& button, const std::string& text, const std::function<void()>& action);
};

}  // namespace Vantorel
