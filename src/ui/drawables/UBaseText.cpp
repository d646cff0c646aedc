#include "ui/drawables/UBaseText.h"

#include "ui/core/SetPropertyUtility.h"

namespace Lumora {

std::function<std::string(const std::string&, const std::any&)> UBaseText::onInitTextById;

void UBaseText::SetTextId(const std::string& id) {
    if (SetProperty(textId_, id)) RefreshLocalization();
}

void UBaseText::SetTextParams(std::any params) {
    textParams_ = std::move(params);
    RefreshLocalization();
}

void UBaseText::SetTextIdWithParams(const std::string& id, std::any params) {
    textId_ = id;
    SetTextParams(std::move(params));
}

void UBaseText::SetDisabledLocalization(bool isDisabled) {
    if (SetProperty(disabledLocalization_, isDisabled)) RefreshLocalization();
}

void UBaseText::RefreshLocalization() {
    ApplyStyle();
    if (!disabledLocalization_ && !textId_.empty() && onInitTextById) SetText(onInitTextById(textId_, textParams_));
}

void UBaseText::SetStyleName(const std::string& name) {
    if (SetProperty(styleName_, name)) ApplyStyle();
}

}  // namespace Lumora
