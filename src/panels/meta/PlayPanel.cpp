#include "panels/meta/PlayPanel.h"

#include <algorithm>
#include <functional>

#include "archive/ArchiveUtil.h"
#include "archive/LevelCatalogue.h"
#include "archive/SceneController.h"
#include "archive/SoundManager.h"
#include "archive/tables/Tables.h"
#include "battle/PropsManager.h"
#include "battle/levels/LevelUpdate.h"
#include "battle/levels/SubLevelConfig.h"
#include "core/PlatformPort.h"
#include "core/data/BrickConfig.h"
#include "core/data/BuffTable.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"
#include "core/data/ResourceConfig.h"
#include "engine/base/Random.h"
#include "panels/ColorPrice.h"
#include "panels/CommonBubble.h"
#include "panels/Copies.h"
#include "panels/EntriesLayout.h"
#include "panels/GUIConst.h"
#include "panels/UIManager.h"
#include "panels/Words.h"
#include "panels/battle/BuyPropButton.h"
#include "panels/meta/ChoosePanel.h"
#include "panels/meta/LevelStart.h"
#include "ui/drawables/UImage.h"

namespace Vantorel {

REGISTER_COMPONENT(PlayPanel)

using Lumora::EVisibility;
using Lumora::UButton;
using Lumora::UComponent;
using Lumora::UImage;
using Lumora::UText;

bool PlayPanel::OpenLevel(LevelType type, int index) {
    if (LevelUpdate::isUpdating()) return false;
    if (!PlatformPort::Get().HasLogin()) {
        PlatformPort::Get().Login();
        return false;
    }
    BasePanel* panel = UIManager::Instance()->OpenUI(GUIConst::PLAY_PANEL);
    if (panel) panel->Init(std::make_shared<PlayInfo>(type, index, SceneController::GetLevels(type)[static_cast<size_t>(index)]));
    return panel != nullptr;
}

int PlayPanel::GetStateIndex(LevelState state) {
    switch (state) {
        case LevelState::bonus: return 1;
        case LevelState::boss: return 2;
        case LevelState::locked: return LOCKED_PAGE;
        default: return 0;
    }
}

void PlayPanel::OnCreated() {
    BasePanel::OnCreated();
    Bind(tankuang_, "tankuangcommon");
    Bind(popoutCloseButton_, "tankuangcommon/tongyong/CloseBtn");
    Bind(playButton_, "tankuangcommon/tongyong/playBtn");
    Bind(levelNumText_, "tankuangcommon/PopoutBackground/CommonTanKuangBg/__levelNum");
    Bind(items_, "tankuangcommon/Items");
    Bind(challenge_, "tankuangcommon/tongyong/text1");
    Bind(enemyRoot_, "tankuangcommon/tongyong/Enemy");
    Bind(normalPrefab_, "tankuangcommon/tongyong/Enemy/normal");
    Bind(rewardsLayout_, "tankuangcommon/Rewards");
    Bind(rewardPrefab_, "tankuangcommon/Rewards/Reward");
}

void PlayPanel::Init(std::shared_ptr<BaseInfo> baseInfo) {
    BasePanel::Init(std::move(baseInfo));
    const PlayInfo& shown = *Info<PlayInfo>();
    bool isChallenge = shown.type == LevelType::Challenge, hasRules = isChallenge && !shown.level.metaData.levelEntry.empty();
    bool isRun = shown.type == LevelType::Endless || shown.type == LevelType::Bonus;  // these modes have one level, without stars
    bool isClosing = IsClosing(shown.level);
    challenge_->SetVisibility(EVisibility::Hidden);
    tankuang_->TryChangePage("star", isRun || isClosing ? NO_STARS_PAGE : ArchiveUtil::LevelStarsCount(shown.level.name));
    tankuang_->TryChangePage("type", GetStateIndex(shown.level.state()));
    tankuang_->TryChangePage("challenge", isClosing ? 2 : isChallenge ? 1 : 0);
    tankuang_->TryChangePage("shelf", hasRules ? 1 : 0);
    playButton_->TryChangePage("color", 0);
    popoutCloseButton_->onClick.AddListener(this, &BasePanel::OnCloseClick);
    playButton_->onClick.SetListener(this, &PlayPanel::Play);
    SetWords(*levelNumText_, [level = shown.level] { return level.Title(); });
    SetVitality(LevelStart::Price(shown.type));
    PlayOpeningSound(shown.level.state());
    if (hasRules) SetEntries();
    else SetEnemy();
    if (!isChallenge) SetRewards();
    SetItems();
}

void PlayPanel::PlayOpeningSound(LevelState state) {
    const GlobalConfig& sounds = DataManager::global();
    if (state != LevelState::locked)
        SoundManager::Play(state == LevelState::boss ? sounds.popupBoss : state == LevelState::bonus ? sounds.popupEspecial : sounds.popupFase);
}

void PlayPanel::SetEntries() {
    const Lumora::UWidget* layout = tankuang_->GetChildWithPath("tongyong/EntriesLayout");
    layout->GetObject().Get<EntriesLayout>()->Init(Info<PlayInfo>()->level.metaData.levelEntry);
}

void PlayPanel::SetVitality(int cost) {
    EVisibility visibility = cost != 0 ? EVisibility::SelfHitTestInvisible : EVisibility::Hidden;
    auto* icon = playButton_->GetChildWithPath<UImage>("tili_ico");
    auto* text = playButton_->GetChildWithPath<UText>("tili_text");
    if (const ItemConfig* stamina = DataManager::resource().GetConfig(ItemType::Vitality)) icon->SetSprite(stamina->Icon.Get());
    text->SetText("x" + std::to_string(cost));
    icon->SetVisibility(visibility);
    text->SetVisibility(visibility);
    playButton_->TryChangePage("price", cost != 0 ? 0 : 1);
}

/// Updates the colour of the price in each frame: stamina regenerates with time, and can be bought in a panel above this one.
void PlayPanel::OnFrame() { ColorPrice(*playButton_->GetChildWithPath<UText>("tili_text"), LevelStart::CanPay(Info<PlayInfo>()->type)); }

/// Returns the kinds of bricks in a level. Endless and bonus levels list no bricks themselves: theirs come from groups (`SubLevelConfig`).
static std::vector<BrickType> ToysOf(const LevelMataData& level) {
    using enum SubLevel::BrickGroupType;
    std::vector<SubLevel::BrickGroupType> waves;
    if (level.type == LevelType::Endless) waves = {EndlessNormal, EndlessBossMiddle, EndlessBoss};
    if (level.type == LevelType::Bonus) waves = {GoldNormal};
    std::vector<BrickType> toys = level.bricks;
    for (SubLevel::BrickGroupType wave : waves)
        for (const auto& toy : SubLevelConfig::Get().brickGroup.Get(wave))
            if (std::ranges::find(toys, toy.brick) == toys.end()) toys.push_back(toy.brick);
    return toys;
}

/// Shows the last four kinds of bricks in the level, not counting props.
void PlayPanel::SetEnemy() {
    constexpr size_t SHOWN = 4;
    DestroyAll(enemies_);
    const LevelMataData& level = Info<PlayInfo>()->level.metaData;
    std::vector<const BrickConfig*> kinds;
    for (BrickType type : ToysOf(level)) {
        const BrickConfig* kind = DataManager::brickTable().GetConfig(type);
        if (kind && !kind->isProp) kinds.push_back(kind);
    }
    if (kinds.empty()) kinds.push_back(DataManager::brickTable().GetConfig(BrickType::SurpriseBrick));  // the level lists no bricks
    if (kinds.size() > SHOWN) kinds.erase(kinds.begin(), kinds.end() - SHOWN);
    for (const BrickConfig* kind : kinds) {
        UButton& entry = CopyOf(*normalPrefab_);
        entry.GetChildWithPath<UImage>("icon")->SetSprite(kind->picture.GetValue(0).GetValue(0).Get());
        entry.Tooltip().onRenderTooltip.SetListener(engine::Callback<UButton*, UComponent*>(
            [kind, chapter = level.templateIndex, background = level.backGroundIndex](UButton*, UComponent* tooltip) {
                tooltip->GetChildWithPath<UText>("Name")->SetText(kind->GetName(chapter, background));
                tooltip->GetChildWithPath<UText>("Detail")->SetText(kind->GetDescription(chapter, background));
            }));
        enemies_.emplace_back(&entry);
    }
}

void PlayPanel::SetRewards() {
    DestroyAll(rewards_);
    const PlayInfo& shown = *Info<PlayInfo>();
    ItemBuffGroup bundle = SubLevel::SubLevelUtil::GetVictoryRewards(shown.index, shown.level);
    // In a bonus level, coins fall out of the bricks.
    if (shown.type == LevelType::Bonus) bundle.Add(ItemType::Coin, Tb::Inst().AfkGainTb.CurrentAfkGain().CoinModeTotal);
    for (const auto& [type, count] : bundle.Items) {
        const ItemConfig* item = DataManager::resource().GetConfig(type);
        bool isSecret = type == ItemType::Coin && shown.level.state() == LevelState::bonus;
        if (!item) continue;
        UComponent& cell = AddReward(item->Icon.Get(), item->rarity, isSecret ? "???" : std::to_string(count));
        CommonBubble::ShowAt(*cell.GetChildWithPath<UButton>("Icon/tooltip"), type);
    }
    for (int id : bundle.Buffs) {
        const BuffEntity* buff = BuffTb::Inst().GetBuff(id);
        if (!buff) continue;
        UComponent& cell = AddReward(buff->descriptionKey.Icon().Get(), buff->rarity, "");
        cell.Title()->SetTextId(buff->descriptionKey.NameKey);
        CommonBubble::ShowAt(*cell.GetChildWithPath<UButton>("Icon/tooltip"), id);
    }
    rewardPrefab_->SetVisibility(EVisibility::Collapsed);
}

UComponent& PlayPanel::AddReward(engine::Sprite* icon, Rarity rarity, const std::string& title) {
    UComponent& cell = CopyOf(*rewardPrefab_);
    dynamic_cast<UImage*>(cell.Icon())->SetSprite(icon);
    cell.Title()->SetText(title);
    cell.TryChangePage("rarity", static_cast<int>(rarity), true);
    rewards_.emplace_back(&cell);
    return cell;
}

/// Offers the unlocked power-ups, the most expensive first. If there are more power-ups than cells, offers a random selection of them.
void PlayPanel::SetItems() {
    SceneController::SelectLevel(Info<PlayInfo>()->type, Info<PlayInfo>()->index);
    bool isClosing = IsClosing(Info<PlayInfo>()->level);
    std::vector<PropRT> offers;
    for (PropTypeNew type : {PropTypeNew::SightingLine, PropTypeNew::LegendBuffs, PropTypeNew::ClearBricks, PropTypeNew::GetProp}) {
        PropRT offer;
        offer.Init(type);
        if (!offer.isLock && !isClosing) offers.push_back(offer);
    }
    items_->SetVisibility(offers.empty() ? EVisibility::Hidden : EVisibility::SelfHitTestInvisible);
    root->TryChangePage("offers", isClosing ? 2 : offers.empty() ? 1 : 0, true);  // the pages differ in the card's height

    const std::vector<engine::Object*>& cells = items_->GetChildWithPath("reward")->GetObject().Children();
    while (offers.size() > cells.size()) offers.erase(offers.begin() + engine::GameRandom().Range(0, static_cast<int>(offers.size())));
    std::ranges::sort(offers, std::greater(), &PropRT::cost);
    for (size_t i = 0; i < cells.size(); ++i) {
        bool isUsed = i < offers.size();
        cells[i]->Get<Lumora::UWidget>()->SetVisibility(isUsed ? EVisibility::SelfHitTestInvisible : EVisibility::Collapsed);
        if (isUsed) cells[i]->Get<BuyPropButton>()->Init(offers[i].itemType(), offers[i].costItem, offers[i].cost);
    }
}

void PlayPanel::Play(Lumora::UContent*, Lumora::FPointerEventData&) {
    // If a battle is running, `Enter` has closed this panel: then `playButton_` is null.
    if (!LevelStart::Enter(Info<PlayInfo>()->type, Info<PlayInfo>()->index) || !playButton_) return;
    playButton_->SetInteractable(false);
    popoutCloseButton_->SetInteractable(false);
}

void PlayPanel::Close() {
    if (auto* map = UIManager::Instance()->Get<ChoosePanel>(GUIConst::CHOOSE_PANEL)) map->SetLevelMapActive(true);
    BasePanel::Close();
}

}  // namespace Vantorel
