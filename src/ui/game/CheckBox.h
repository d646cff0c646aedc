// A question with two answers, or a notice with one button. An answer closes the box, and then does what it stands for.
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
    /// A `CheckBoxInfo`. Once for each opening: answers to an earlier question would stay.
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;

private:
    void Offer(Lumora::UButton& button, const std::string& text, const std::function<void()>& action);
};

}  // namespace Vantorel
