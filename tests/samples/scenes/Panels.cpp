// The game's panels, as they look after they have opened.
#include "Sample.h"
#include "archive/ArchiveUtil.h"
#include "archive/EventRecord.h"
#include "archive/GameUtil.h"
#include "archive/PanelInfos.h"
#include "archive/SceneController.h"
#include "archive/tables/Tables.h"
#include "battle/GameManager.h"
#include "battle/MessageControl.h"
#include "battle/StatisticsManager.h"
#include "core/Language.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/scene/Tween.h"
#include "ui/controls/UButton.h"
#include "panels/GUIConst.h"
#include "panels/GuideConst.h"
#include "panels/GuideManager.h"
#include "panels/RewardItem.h"
#include "panels/UIManager.h"
#include "panels/meta/BuffPanel.h"
#include "panels/meta/ChipEquipPanel.h"
#include "panels/meta/PrivacyShopPanel.h"
#include "panels/meta/PurchaseTanKuang.h"
#include "panels/meta/RankPanel.h"
#include "panels/meta/TalentPanel.h"

using namespace Vantorel;

namespace {

void OpenPanel(const char* id, std::shared_ptr<BaseInfo> info = nullptr) {
    if (!Tb::IsLoaded()) Tb::LoadAll();  // panels may show rows of the tables
    GameUtil::SetServerTime(GameUtil::GetUnsafeUtcSecondTimestamp());
    engine::Copy(*engine::Load<engine::Template>("core/interface"));
    if (BasePanel* panel = UIManager::Instance()->OpenUI(id)) panel->Init(std::move(info));
}

SAMPLE(pause, 0.6f) { OpenPanel(GUIConst::PAUSE_PANEL); }

SAMPLE(vitality, 0.6f) { OpenPanel(GUIConst::VITALITY_PANEL); }

SAMPLE(shop, 0.6f) {
    Tb::LoadAll();
    ItemUtil::Get(ItemType::Coin, 12400);
    ItemUtil::Get(ItemType::Diamond, 45);
    OpenPanel(GUIConst::SHOP_PANEL);
}
SAMPLE(purchase, 0.6f) {
    Tb::LoadAll();
    auto offer = std::make_shared<PurchaseTanKuangInfo>();
    offer->shopItem = &Tb::Inst().ShopItemTb.Get(10023);
    offer->award = offer->shopItem->GetFinalGroup().Goods;
    offer->price = ItemGroup(offer->shopItem->GetFinalGroup().NewPrice);
    ItemUtil::Get(ItemType::Diamond, 100);
    OpenPanel(GUIConst::PURCHASE_TAN_KUANG, offer);
}

SAMPLE(settings, 0.6f) { OpenPanel(GUIConst::SETUP_PANEL); }

SAMPLE(shop_notice, 0.6f) { OpenPanel(GUIConst::PRIVACY_SHOP_PANEL, std::make_shared<PrivacyShopPanel::CheckInfo>(true)); }

SAMPLE(seven_gifts, 0.6f) {
    ArchiveUtil::PlayerData().signin.days = 2;
    OpenPanel(GUIConst::SIGNIN_PANEL, std::make_shared<SigninInfo>(SigninMode::SevenDaysSignin));
}
SAMPLE(calendar, 0.6f) {
    ArchiveUtil::PlayerData().signin.activitySigninDays = 17;
    ArchiveUtil::SetBActivityData("ActivitySigninBox1", true);
    ArchiveUtil::SetBActivityData("ActivitySigninBox2", true);
    OpenPanel(GUIConst::SIGNIN_PANEL, std::make_shared<SigninInfo>(SigninMode::ActivitySignin));
}

/// Sets the player record to that of a player on his third day, who has won three levels and claimed one task of each list.
void PlayThreeDays() {
    Tb::LoadAll();
    ArchiveUtil::PlayerData() = {};
    constexpr int DAY = 86400, FIRST_DAY = 20458 * DAY;  // 5 January 2026
    GameUtil::SetServerTime(FIRST_DAY + 2 * DAY);
    ArchiveUtil::UpdateActivityUnlock("RookieTask", FIRST_DAY);
    for (int i = 0; i < 3; ++i) EventRecord::OnLevelVictory(LevelNumber(1, 1, LevelType::MainLine));
    ItemUtil::Get(ItemType::SevenDayPoint, 60);
    ArchiveUtil::SetBActivityData("RookieTaskBox1", true);
    TaskArchive& tasks = ArchiveUtil::Task();
    tasks.UpdateTasks();
    for (int task : {400010, 200002, 100001})
        if (tasks.allTasks.Find(task)->CheckSuccess()) tasks.CompleteTask(task);
}
SAMPLE(achievements, 0.6f) {
    PlayThreeDays();
    OpenPanel(GUIConst::ACHIEVEMENT_PANEL);
}
SAMPLE(rookie_tasks, 0.6f) {
    PlayThreeDays();
    OpenPanel(GUIConst::ROOKIE_TASK_PANEL);
}
SAMPLE(daily_tasks, 0.6f) {
    PlayThreeDays();
    OpenPanel(GUIConst::DAILY_TASK_PANEL);
}

SAMPLE(offline_pay, 0.6f) { OpenPanel(GUIConst::OFFLINE_PANEL); }
SAMPLE(quick_pay, 0.6f) { OpenPanel(GUIConst::OFFLINE_FAST_PANEL); }

/// Gives the player five chips, and puts two of them into slots.
void CollectChips() {
    Tb::LoadAll();
    for (int chip : {1001, 1002, 1004, 1004, 1006, 1008}) ArchiveUtil::Chip().UpgradeOrGetNewChip(chip);
    ArchiveUtil::Chip().EquipOrReplace(EquipPos::Left1, 1004);
    ArchiveUtil::Chip().EquipOrReplace(EquipPos::Right2, 1008);
}
void Reveal(int chip) {
    auto shown = std::make_shared<ChipUnboxInfo>();
    shown->chipData = ChipData::AsOwned(chip);
    OpenPanel(GUIConst::CHIP_UNBOX_PANEL, shown);
}
SAMPLE(reveal_new, 1.2f) {
    CollectChips();
    Reveal(1008);
}
SAMPLE(reveal_raised, 1.2f) {
    CollectChips();
    Reveal(1004);
}
SAMPLE(reveal_feature, 1.2f) {
    auto shown = std::make_shared<ChipUnboxInfo>();
    shown->unlock = UnlockSystemData{engine::Load<engine::Sprite>("icons/shop"), "tab_shop", {}};
    OpenPanel(GUIConst::CHIP_UNBOX_PANEL, shown);
}
SAMPLE(chips, 0.6f) {
    CollectChips();
    engine::MakeObject("SceneController").Add<SceneController>().skinTab = SkinTabType::Chip;
    ArchiveUtil::UnlockSystemData().Unlock(ExternalSystem::Chip);
    OpenPanel(GUIConst::SKIN_TAB_PANEL);
}
void HaveSkill(CharacterSkill skill) {
    if (!ArchiveUtil::Skill().CheckSkill(skill)) ArchiveUtil::Skill().UnlockSkill(skill);
}
/// The picture is taken in the middle of the ice skill's effects.
SAMPLE(looks, 2.9f) {
    CollectChips();
    HaveSkill(CharacterSkill::ElementIce);
    ArchiveUtil::Skill().SelectSkill(CharacterSkill::ElementIce);
    engine::MakeObject("SceneController").Add<SceneController>();
    ArchiveUtil::UnlockSystemData().Unlock(ExternalSystem::Skin);
    OpenPanel(GUIConst::SKIN_TAB_PANEL);
}
SAMPLE(skills, 0.6f) {
    for (CharacterSkill skill : {CharacterSkill::ElementIce, CharacterSkill::ElementWind}) HaveSkill(skill);
    OpenPanel(GUIConst::SELECT_SKILL_PANEL);
}
SAMPLE(chip, 0.6f) {
    CollectChips();
    auto shown = std::make_shared<ChipEquipInfo>();
    shown->chipData = ChipData::AsOwned(1004);
    shown->buttonEvent = ChipButtonEvent::equipEvent;
    OpenPanel(GUIConst::CHIP_EQUIP_PANEL, shown);
}

void Click(Lumora::UButton& button) {
    Lumora::FPointerEventData tap;
    button.onClick.Invoke(&button, tap);
}

/// Gives the player some buffs for his collection, and enough coins and gems for some levels of his abilities.
void Train() {
    Tb::LoadAll();
    for (int buff : {101, 102, 201, 203, 211, 241, 204}) ArchiveUtil::UnlockBuff(buff);
    ArchiveUtil::ViewBuff(101);
    ItemUtil::Get(ItemType::Coin, 12400);
    ItemUtil::Get(ItemType::Diamond, 10);
}
/// Opens the panel of the abilities, and raises the training by three levels.
TalentPanel& OpenAbilities() {
    Train();
    OpenPanel(GUIConst::TALENT_PANEL);
    auto& panel = *UIManager::Instance()->Get<TalentPanel>(GUIConst::TALENT_PANEL);
    for (int i = 0; i < 3; ++i) panel.DoUpgrade(UpgrageType::Normal);
    return panel;
}
SAMPLE(collection, 0.6f) {
    Train();
    OpenPanel(GUIConst::BUFF_PANEL);
}
SAMPLE(collection_filter, 0.6f) {
    Train();
    OpenPanel(GUIConst::BUFF_PANEL);
    UIManager::Instance()->After(0.2f, [] { Click(*UIManager::Instance()->Get<BuffPanel>(GUIConst::BUFF_PANEL)->selectBtn); });
}
SAMPLE(abilities, 0.6f) { OpenAbilities(); }
SAMPLE(ability, 0.6f) {
    engine::Ref<TalentPanel> panel = &OpenAbilities();
    panel->After(0.1f, [panel] { Click(*panel->abilities[UpgrageType::Normal]); });
}
SAMPLE(ability_short, 0.6f) {
    engine::Ref<TalentPanel> panel = &OpenAbilities();
    panel->After(0.1f, [panel] { Click(*panel->abilities[UpgrageType::Rare]); });
}

SAMPLE(modes, 0.6f) {
    for (ExternalSystem mode : {ExternalSystem::ChallengeMode, ExternalSystem::BonusMode}) ArchiveUtil::UnlockSystemData().Unlock(mode);
    OpenPanel(GUIConst::FUBEN_PANEL);
}
SAMPLE(challenges, 0.6f) {
    Tb::LoadAll();
    ArchiveUtil::LevelStars(LevelType::Challenge, SceneController::GetLevels(LevelType::Challenge)[0].name, 2);
    OpenPanel(GUIConst::MAP_SELECT_PANEL);
}
void OpenRanking(LevelType mode) {
    OpenPanel(GUIConst::RANK_PANEL, std::make_shared<RankPanelInfo>(mode));
    const std::vector<RankUtils::Row> rows = {{"1", "Pillowfort", "214"}, {"2", "Lullaby Lou", "187"}, {"3", "Mr Snooze", "171"}, {"4", "Sock Pirate", "158"}, {"5", "#cff0000Marble Mia", "149"},
                                              {"6", "Yawnosaur, who never ever goes to bed", "140"}, {"-1", "Hazelnut", "133"}, {"8", "Teddy 88", "61"}, {"9", "Left Sock", "4"}};
    UIManager::Instance()->Get<RankPanel>(GUIConst::RANK_PANEL)->InitRankList(&rows);
}
SAMPLE(ranking, 0.6f) { OpenRanking(LevelType::Endless); }
SAMPLE(ranking_challenges, 0.6f) { OpenRanking(LevelType::Challenge); }
SAMPLE(ranking_empty, 0.6f) { OpenPanel(GUIConst::RANK_PANEL); }

SAMPLE(check_box, 0.6f) {
    auto question = std::make_shared<CheckBoxInfo>();
    question->content = Language::LeaveBattle;
    question->confirmText = Language::Yes;
    question->cancelText = Language::No;
    OpenPanel(GUIConst::CHECK_BOX, question);
}

std::shared_ptr<RewardInfo> Rewards() {
    auto got = std::make_shared<RewardInfo>();
    got->rewards.resize(2);
    got->rewards[0].Add(ItemType::Coin, 12400);
    got->rewards[0].Add(ItemType::Diamond, 15);
    got->rewards[0].Add(ItemType::Vitality, 60);
    got->rewards[1].Add(ItemType::RareEgg, 1);
    return got;
}
SAMPLE(reward, 1.5f) {
    OpenPanel(GUIConst::REWARD_PANEL, Rewards());
    UIManager::Instance()->After(1, [] {  // opens the tooltip of the last reward
        UIManager::Instance()->GetUIIns(GUIConst::REWARD_PANEL)->GetObject().GetAllInChildren<RewardItem>().back()->Button().Tooltip().Open();
    });
}
SAMPLE(reward_chest, 2.6f) {
    auto got = Rewards();
    got->isChest = true;
    got->chestType = 1;
    OpenPanel(GUIConst::REWARD_PANEL, got);
}

/// Brings the player halfway through the second chapter.
void ComeFar() {
    Tb::LoadAll();
    ArchiveUtil::SetMaxLevel(2, 2);
    const auto& levels = SceneController::GetLevels(LevelType::MainLine);
    for (int i = 0; i < 4; ++i) ArchiveUtil::LevelStars(LevelType::MainLine, levels[static_cast<size_t>(i)].name, 3 - i % 3);
}
SAMPLE(map, 0.6f) {
    ComeFar();
    OpenPanel(GUIConst::CHOOSE_PANEL);
}
SAMPLE(map_start, 0.6f) {
    Tb::LoadAll();
    ArchiveUtil::SetMaxLevel(1, 1);
    OpenPanel(GUIConst::CHOOSE_PANEL);
}

/// The character walks from the level that was just won to the next one.
SAMPLE(map_walk, 1.1f) {
    Tb::LoadAll();
    ArchiveUtil::SetMaxLevel(3, 3);
    SceneController::SelectLevel(LevelType::MainLine, 7);
    SceneController::NextLevel();
    OpenPanel(GUIConst::CHOOSE_PANEL, std::make_shared<ChoosePanelInfo>(true));
}
SAMPLE(introduction, 4.4f) {
    engine::MakeObject("SceneController").Add<SceneController>();
    engine::Copy(*engine::Load<engine::Template>("core/guides"));
    OpenPanel(GUIConst::TAB_PANEL);
    UIManager::Instance()->After(0.1f, [] {
        auto* tab = UIManager::Instance()->GetUIIns(GUIConst::TAB_PANEL)->root->GetChildWithPath<Lumora::UButton>("Tabs/layout/Shop");
        GuideManager::Instance()->DoGuide(GuideConst::CHEST, 0, tab, 0.4f);
    });
}

/// Starts a battle, and calls `then` two seconds later.
void InBattle(std::function<void()> then) {
    Tb::LoadAll();
    engine::DestroyNow(engine::FindObject("Camera"));
    engine::MakeObject("Statistics").Add<StatisticsManager>();
    engine::Copy(*engine::Load<engine::Template>("battle/battle"));
    engine::Copy(*engine::Load<engine::Template>("core/interface"));
    engine::TweenValue(0, 1, 2, [](float) {}).SetClock(engine::TweenClock::Interface).OnComplete(std::move(then));
}

SAMPLE(buff_pick, 4) {
    InBattle([] {
        GameManager::Instance()->OfferBuff();
        engine::TweenValue(0, 1, 0.5f, [](float) {}).SetClock(engine::TweenClock::Interface).OnComplete([] {
            auto* card = UIManager::Instance()->GetUIIns(GUIConst::CHOOSE_SKILL_PANEL)->root->GetChildWithPath<Lumora::UButton>("OptionsLayout/SkillsOption1");
            Lumora::FPointerEventData tap;
            card->onClick.Invoke(card, tap);
        });
    });
}

void ShowResult(GameAccountMode mode) {
    InBattle([mode] {
        GameManager& game = *GameManager::Instance();
        game.stars = 3;
        game.rewards = Rewards()->rewards.front();
        game.adReward.Add(ItemType::Diamond, 100);
        static_cast<void>(PanelPort::Get().OpenUI(GUIConst::ACCOUNT_PANEL, std::make_shared<GameAccountInfo>(mode)));
    });
}
SAMPLE(victory, 4) { ShowResult(GameAccountMode::Victory); }
SAMPLE(defeat, 3) { ShowResult(GameAccountMode::Fail); }
SAMPLE(revive, 3) { ShowResult(GameAccountMode::Revive); }

}  // namespace
