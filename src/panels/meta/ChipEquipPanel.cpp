#include "panels/meta/ChipEquipPanel.h"

#include <utility>

#include "archive/ArchiveUtil.h"
#include "core/Language.h"
#include "engine/scene/ClassRegistry.h"
#include "panels/Clicks.h"
#include "panels/GUIConst.h"
#include "panels/GuideConst.h"
#include "panels/GuideManager.h"
#include "panels/TabPanel.h"
#include "panels/UIManager.h"
#include "panels/Words.h"
#include "panels/meta/ChipPanel.h"
#include "panels/meta/ShopPanel.h"

namespace Vantorel {

REGISTER_COMPONENT(ChipEquipPanel)

void ChipEquipPanel::OnCreated() {
    BasePanel::OnCreated();
    Bind(chipButton, "ChipEquip/ChipButton");
    Bind(equipButton, "ChipEquip/EquipButton");
    Bind(upgradeButton, "ChipEquip/UpgradeButton");
    Bind(closeButton, "ChipEquip/CommonCloseBtn");
    Bind(collectText, "ChipEquip/Text1");
    Bind(equipText, "ChipEquip/Text2");
    closeButton->onClick.SetListener(this, &BasePanel::OnCloseClick);
    equipButton->onClick.SetListener(this, &ChipEquipPanel::OnEquipClick);
    upgradeButton->onClick.SetListener(this, &ChipEquipPanel::OnUpgradeClick);
}

void ChipEquipPanel::Init(std::shared_ptr<BaseInfo> baseInfo) {
    BasePanel::Init(std::move(baseInfo));
    const auto* shown = Info<ChipEquipInfo>();
    if (!shown) return;
    chipButton->Init(&shown->chipData, false, ChipButtonEvent::nullEvent, EquipPos::None);
    equipButton->TryChangePage("mode", shown->buttonEvent == ChipButtonEvent::removeEvent ? 1 : 0, true);
    bool canGrow = shown->chipData.canUpgrade();  // else no chest gives it any more
    SetUsable(*upgradeButton, canGrow, Language::AlreadyBought);
    upgradeButton->Title()->SetTextId(canGrow ? "chip_more" : "ability_max");
    for (auto [text, effect] : {std::pair(collectText, &cfg::Buff::ChipAbility::Collect), {equipText, &cfg::Buff::ChipAbility::Equip}})
        SetWords(*text, [chip = shown->chipData, effect] { return ChipButton::TextOf(chip.Description(effect)); });
    if (GuideManager::GuideKeyRunning(GuideConst::CHIP)) GuideManager::Instance()->DoGuide(GuideConst::CHIP, 2, equipButton.Get(), 0.4f);
}

void ChipEquipPanel::OnEquipClick(Lumora::UContent*, Lumora::FPointerEventData&) {
    const auto* shown = Info<ChipEquipInfo>();
    engine::Ref<ChipPanel> chips = UIManager::Instance()->Get<ChipPanel>(GUIConst::CHIP_PANEL);
    if (!shown || !chips) return;
    if (shown->buttonEvent == ChipButtonEvent::equipEvent) {
        chips->SetSlotButtonEvent(ChipButtonEvent::chooseEvent, &shown->chipData);
    } else if (shown->buttonEvent == ChipButtonEvent::removeEvent) {
        ArchiveUtil::Chip().RemoveEquip(shown->equipPos);
        chips->RefreshPanel(false);
    }
    Close();
}

void ChipEquipPanel::OnUpgradeClick(Lumora::UContent*, Lumora::FPointerEventData&) {
    UIManager& panels = *UIManager::Instance();
    Close();  // first: panels are closed from the top
    auto* tabs = panels.Get<TabPanel>(GUIConst::TAB_PANEL);
    if (!tabs) return;
    tabs->SwitchTab(TabType::Shop);
    if (auto* shop = panels.Get<ShopPanel>(GUIConst::SHOP_PANEL)) shop->GotoChest();
    panels.OpenFlyHint("OPEN_CHEST_TO_GET_CHIP", true, 5);
}

}  // namespace Vantorel
