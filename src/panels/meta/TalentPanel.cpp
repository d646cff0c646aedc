#include "panels/meta/TalentPanel.h"

#include <fmt/core.h>

#include <algorithm>
#include <set>

#include "archive/ArchiveUtil.h"
#include "archive/CharacterManager.h"
#include "archive/ItemGroup.h"
#include "archive/tables/Tables.h"
#include "core/Language.h"
#include "core/LogAf.h"
#include "core/data/BuffTable.h"
#include "core/data/DataManager.h"
#include "core/data/ResourceConfig.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/ClassRegistry.h"
#include "panels/Advert.h"
#include "panels/Clicks.h"
#include "panels/ColorPrice.h"
#include "panels/Copies.h"
#include "panels/GUIConst.h"
#include "panels/RedDotConst.h"
#include "panels/Words.h"
#include "panels/meta/CharacterBuffGroup.h"
#include "panels/meta/RogueBuffGroup.h"

namespace Vantorel {

REGISTER_COMPONENT(TalentPanel)

using cfg::Buff::Upgrage;
using Lumora::EVisibility;

// --- The abilities and the collection of buffs ---

void TalentPanel::OnCreated() {
    BasePanel::OnCreated();
    Bind(abilityPanel, "AbilityPanel");
    Bind(closeButton_, "AbilityPanel/CommonBackBtn");
    Bind(switchButton_, "AbilityPanel/Button");
    Bind(abilityPrefab_, "AbilityPanel/tankuang2/AbilityLayout/AbilityButton");
    Bind(characterScroll_, "AbilityPanel/tankuang2/scrollrect");
    Bind(buffPanel, "BuffPanel");
    Bind(backButton_, "BuffPanel/CommonBackBtn");
    Bind(rogueScroll_, "BuffPanel/scrollrect");
    Bind(popout, "tanchuang");
    Bind(closePopoutButton_, "tanchuang/CommonCloseBtn");
    Bind(upgradeButton, "tanchuang/Buttons/UpgradeBtn");
    Bind(upgradeAdButton, "tanchuang/Buttons/AdBtn");
    Bind(icon_, "tanchuang/icon");
    Bind(nameText_, "tanchuang/skilltext");
    Bind(levelText_, "tanchuang/Level/num");
    Bind(coin_, "tanchuang/Coin");
    Bind(nextText, "tanchuang/textlayout1/Text");
    Bind(entryPrefab_, "tanchuang/textlayout/Text");
}

void TalentPanel::OnFirstFrame() {
    closeButton_->onClick.SetListener(this, &BasePanel::OnCloseClick);
    OnClick(*switchButton_, this, &TalentPanel::OpenCollection);
    OnClick(*backButton_, this, &TalentPanel::CloseCollection);
    OnClick(*closePopoutButton_, this, &TalentPanel::ClosePopout);
    OnClick(*upgradeButton, this, &TalentPanel::OnUpgradeClick);
    OnClick(*upgradeAdButton, this, &TalentPanel::OnUpgradeAdClick);
    entryPrefab_->SetVisibility(EVisibility::Collapsed);
    SetAbilities();
    SetCharacterBuffs();
    RogueBuffGroup::InitAll(*rogueScroll_, BuffUtils::mainTag);
    ArchiveUtil::onCharacterChanged.Add(this, &TalentPanel::SetCharacterBuffs);
}

/// Updates the achievements, which may be open below this panel: they count the coins that the player has spent here.
void TalentPanel::BeforeClose() { PanelPort::Get().Tell(GUIConst::ACHIEVEMENT_PANEL, PanelRequest::Refresh); }

void TalentPanel::OpenCollection() { buffPanel->SetVisibility(EVisibility::SelfHitTestInvisible); }
void TalentPanel::CloseCollection() { buffPanel->SetVisibility(EVisibility::Hidden); }
void TalentPanel::ClosePopout() { popout->SetVisibility(EVisibility::Hidden); }

void TalentPanel::SetCharacterBuffs() {
    for (Rarity rarity : {Rarity::Rare, Rarity::Epic, Rarity::Legend})
        characterScroll_->GetObject().FindChild(fmt::format("View/Content/{}", engine::NameOf(rarity)))->Get<CharacterBuffGroup>()->Init(rarity);
}

void TalentPanel::SetAbilities() {
    abilityPrefab_->SetVisibility(EVisibility::Collapsed);
    for (UpgrageType type : {UpgrageType::Normal, UpgrageType::Rare}) {
        Lumora::UButton& button = CopyOf(*abilityPrefab_);
        if (const ItemConfig* track = DataManager::resource().GetConfig(type)) {
            dynamic_cast<Lumora::UImage&>(*button.Icon()).SetSprite(track->Icon.Get());
            button.Title()->SetTextId(track->NameKey);
            button.TryChangePage("rarity", static_cast<int>(track->rarity), true);
        }
        button.SetRedKey(fmt::format(RedDotConst::AbilityKey, engine::NameOf(type)));
        button.onClick.SetListener(this, &TalentPanel::OnAbilityClick, type);
        abilities[type] = &button;
    }
}

// --- The popup of an ability ---

void TalentPanel::OnAbilityClick(Lumora::UContent*, Lumora::FPointerEventData&, UpgrageType type) {
    InitPopout(type);
    popout->GetObject().Get<engine::ClipPlayer>()->Play();
}

void TalentPanel::InitPopout(UpgrageType type) {
    curType_ = type;
    if (const ItemConfig* track = DataManager::resource().GetConfig(type)) {
        icon_->SetSprite(track->Icon.Get());
        nameText_->SetTextId(track->NameKey);
    }
    int level = ArchiveUtil::AbilityLevel(type);
    levelText_->SetText(fmt::format("{}/{}", level, std::ranges::count(Tb::Inst().UpgradeTb.DataList(), type, &Upgrage::Type)));

    const Upgrage* next = CharacterManager::NextAbility(type);
    bool canPay = next && ItemGroup(next->Cost).IsEnough();
    if (next) SetUsable(*upgradeButton, canPay, [next] { ItemGroup(next->Cost).ItemNotEnoughHint(); });
    else SetUsable(*upgradeButton, false, Language::AlreadyBought);
    SetUsable(*upgradeAdButton, next, Language::AlreadyBought);
    coin_->self->SetVisibility(next ? EVisibility::SelfHitTestInvisible : EVisibility::Hidden);
    if (next) {
        coin_->InitItem(next->Cost, "x", "");
        ColorPrice(*coin_->num, canPay);
    }
    upgradeAdButton->SetVisibility(type == UpgrageType::Normal ? EVisibility::SelfHitTestInvisible : EVisibility::Collapsed);
    SetWords(*nextText, [next] { return next ? CharacterManager::BuffOf(*next).description().RichDetail() : Language::GetTextByKey("ability_max"); });
    SetEntries(level);
    popout->SetVisibility(EVisibility::SelfHitTestInvisible);
}

void TalentPanel::SetEntries(int curLevel) {
    DestroyAll(entries);
    std::set<int> seen;
    for (const Upgrage& level : Tb::Inst().UpgradeTb.DataList()) {
        if (level.Type != curType_ || level.Level > curLevel || !seen.insert(level.Buff).second) continue;
        const BuffData* owned = CharacterManager::GetBuff(level.Buff);
        if (!owned) continue;
        Lumora::UText& entry = CopyOf(*entryPrefab_);
        SetWords(entry, [words = owned->description()] { return words.RichDetail(); });
        entries.emplace_back(&entry);
    }
}

// --- Raising an ability ---

void TalentPanel::OnUpgradeClick() {
    ItemGroup(CharacterManager::NextAbility(curType_)->Cost).Use("Use");
    DoUpgrade(curType_);
}

void TalentPanel::OnUpgradeAdClick() {
    LogAfClickAd("talent");
    LoadRewardedAd(RewardType::Upgrade, "1");
}

void TalentPanel::OnRequest(PanelRequest request) {
    if (request == PanelRequest::Refresh && popout->Visibility() != EVisibility::Hidden) InitPopout(curType_);
}

void TalentPanel::DoUpgrade(UpgrageType type) {
    CharacterManager::RaiseAbility(type);
    OnRequest(PanelRequest::Refresh);
}

}  // namespace Vantorel
