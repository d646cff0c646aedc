#include "panels/battle/HintText.h"

#include "battle/StatisticsManager.h"
#include "core/Language.h"

namespace Vantorel {

REGISTER_COMPONENT(HintText)

void HintText::OnEnabled() {
    if (auto* statistics = StatisticsManager::Instance()) statistics->OnRoundEndAfterMerge.Add(this, &HintText::OnRoundEnd);
    Language::Texts().onSelected.Add(this, &HintText::UpdateText);
    UpdateText();
}
void HintText::OnDisabled() {
    if (auto* statistics = StatisticsManager::Instance()) statistics->OnRoundEndAfterMerge.Remove(this, &HintText::OnRoundEnd);
    Language::Texts().onSelected.Remove(this, &HintText::UpdateText);
}

void HintText::UpdateText() {
    std::string text = Language::Texts().Format(StringKey, {Formart.begin(), Formart.end()});
    Back->SetText(text);
    Front->SetText(text);
}

void HintText::OnRoundEnd() {
    Formart.back() = std::to_string(--RoundCnt);
    UpdateText();
}

}  // namespace Vantorel
