#include "panels/CheckBox.h"

#include "archive/PanelInfos.h"
#include "engine/base/Log.h"

namespace Vantorel {

REGISTER_COMPONENT(CheckBox)

void CheckBox::OnCreated() {
    BasePanel::OnCreated();
    Bind(content, "Content");
    Bind(okButton, "ButtonLayout/Ok");
    Bind(cancelButton, "ButtonLayout/Cancel");
}

void CheckBox::Init(std::shared_ptr<BaseInfo> baseInfo) {
    BasePanel::Init(std::move(baseInfo));
    const auto* question = Info<CheckBoxInfo>();
    if (!question) return engine::LogError("CheckBox needs a CheckBoxInfo when it is opened");
    content->SetTextId(question->content);
    Offer(*okButton, question->confirmText, question->onConfirm);
    if (question->mode == CheckMode::OkAndCancel) Offer(*cancelButton, question->cancelText, question->onCancel);
    else cancelButton->SetVisibility(Lumora::EVisibility::Collapsed);
}

void CheckBox::Offer(Lumora::UButton& button, const std::string& text, const std::function<void()>& action) {
    button.Title()->SetTextId(text);
    button.onClick.AddListener(this, &BasePanel::OnCloseClick);
    if (action) button.onClick.AddListener([action](Lumora::UContent*, Lumora::FPointerEventData&) { action(); });
}

}  // namespace Vantorel
