#include "panels/meta/ChipButton.h"

#include <fmt/core.h>

#include "archive/ArchiveUtil.h"
#include "engine/scene/ClassRegistry.h"
#include "panels/Clicks.h"
#include "panels/GUIConst.h"
#include "panels/RedDotConst.h"
#include "panels/UIManager.h"
#include "panels/Words.h"
#include "panels/meta/ChipEquipPanel.h"
#include "panels/meta/ChipPanel.h"
#include "ui/widgets/RedDotMgr.h"

namespace Vantorel {

REGISTER_COMPONENT(ChipButton)

void ChipButton::Init(const ChipData* chip, bool openRed, ChipButtonEvent event, EquipPos pos) {
    button = GetObject().Get<Lumora::UButton>();
    icon = button->GetChildWithPath<Lumora::UImage>("Icon");
    lvText = button->GetChildWithPath<Lumora::UText>("Lv");
    effect = GetObject().FindChild("Effect_Jin");
    equipPos = pos;
    if (effect) effect->SetActive(false);
    if (!chip) return;
    chipData = *chip;
    SetEmpty(false);
    icon->SetSprite(chip->icon().Get());
    SetWords(*button->Title(), [chip = *chip] { return chip.name(); });
    if (openRed) button->SetRedKey(fmt::format(RedDotConst::ChipKey, chip->id));
    button->TryChangePage("rarity", static_cast<int>(chip->rarity()), true);
    if (lvText) lvText->SetTextIdWithParams("chip_level", chip->level + 1);
    if (effect) effect->SetActive(pos != EquipPos::None && chip->rarity() == Rarity::Legend);
    SetButtonEvent(event);
}

void ChipButton::SetEmpty(bool isEmpty) {
    empty_ = isEmpty;
    button->TryChangePage("empty", isEmpty ? 1 : 0, true);
    if (isEmpty) icon->SetSprite(nullptr);
}

void ChipButton::SetButtonEvent(ChipButtonEvent event, const ChipData* newData) {
    if (locked_) return;
    buttonEvent = event;
    button->onClick.ClearListener();
    button->TryChangePage("chose", event == ChipButtonEvent::chooseEvent ? 1 : 0, true);
    if (event == ChipButtonEvent::chooseEvent) {
        if (newData) chipData = *newData;
        button->onClick.SetListener(this, &ChipButton::OnChoose);
    } else if (empty_) {
        button->onClick.SetListener(this, &ChipButton::TellHowToFill);
    } else if (event != ChipButtonEvent::nullEvent) {
        button->onClick.SetListener(this, &ChipButton::OnEquipOrRemove);
    }
}

void ChipButton::SetLocked(bool isLocked) {
    locked_ = isLocked;
    button->TryChangePage("lock", isLocked ? 1 : 0, true);
    if (isLocked) button->onClick.SetListener(this, &ChipButton::TellHowToFill);
}

void ChipButton::SetEquip(bool isEquipped) {
    SetUsable(*button, !isEquipped, "chip_worn");
    button->TryChangePage("selected", isEquipped ? 1 : 0, true);
    if (isEquipped) Lumora::RedDotMgr::LuaSetRedDot(false, fmt::format(RedDotConst::ChipPath, chipData.id));
}

std::string ChipButton::TextOf(const std::vector<FinalDesc>& lines) {
    std::string text;
    for (const FinalDesc& line : lines) text += (text.empty() ? "" : "\n") + line.Description;
    return text;
}

void ChipButton::OnEquipOrRemove(Lumora::UContent*, Lumora::FPointerEventData&) {
    ArchiveUtil::Chip().ViewChip(chipData.id);
    auto info = std::make_shared<ChipEquipInfo>();
    info->chipData = chipData;
    info->buttonEvent = buttonEvent;
    info->equipPos = equipPos;
    static_cast<void>(PanelPort::Get().OpenUI(GUIConst::CHIP_EQUIP_PANEL, std::move(info)));
}

void ChipButton::TellHowToFill(Lumora::UContent*, Lumora::FPointerEventData&) {
    UIManager::Instance()->OpenFlyHint(locked_ ? "OPEN_CHEST_TO_GET_CHIP" : "chip_choose", true, 2);
}

void ChipButton::OnChoose(Lumora::UContent*, Lumora::FPointerEventData&) {
    ArchiveUtil::Chip().EquipOrReplace(equipPos, chipData.id);
    if (auto* panel = UIManager::Instance()->Get<ChipPanel>(GUIConst::CHIP_PANEL)) panel->RefreshPanel(true);
}

}  // namespace Vantorel
