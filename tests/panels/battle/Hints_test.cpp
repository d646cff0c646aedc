// What a battle tells the player: hints on the field, the lesson for new players, and banners.
#include "archive/PanelInfos.h"
#include "archive/SaveUtil.h"
#include "archive/SceneController.h"
#include "archive/SerializeUtil.h"
#include "battle/BallCount.h"
#include "battle/MessageControl.h"
#include "battle/levels/BaseLevel.h"
#include "battle/levels/SubLevelLayout.h"
#include "core/EventConst.h"
#include "core/data/GlobalConfig.h"
#include "panels/GUIConst.h"
#include "panels/battle/GameTishiPanel.h"
#include "panels/battle/HintManager.h"
#include "support/panels/GameUiTest.h"
#include "ui/drawables/UImage.h"

using namespace Vantorel;

namespace {

class HintsTest : public test::BattleUiTest {
protected:
    HintsTest() { engine::Copy(*engine::Load<engine::Template>("battle/hints")); }

    static HintManager& Hints() { return *HintManager::Instance(); }
    /// Destroys all bricks, shoots all balls, and waits until the settlement moves the field.
    void Clear() {
        for (BaseBrick* brick : std::vector(Field().Bricks())) EventCenter::EventTrigger(DESTROY_BRICK, brick);
        Shoot(Balls().CurrentBallCount());
        Until(StateName::MoveSettlement);
    }
    void Banner(TishiType type, float seconds) {
        EXPECT_TRUE(PanelPort::Get().OpenUI(GUIConst::GAME_TISHI_PANEL, std::make_shared<GameTishiInfo>(type, seconds)));
    }
    bool HasBanner() { return PanelPort::Get().IsActive(GUIConst::GAME_TISHI_PANEL); }
};

}  // namespace

TEST_F(HintsTest, TheTeachingEndsAsItBegan) {
    ArchiveUtil::Record().Data.Remove(SaveConst::keyEndFirstTeach);
    Game().InitAllInstance();
    Until(StateName::Idle);
    EXPECT_TRUE(Game().HideGameUI());
    ASSERT_EQ(Hints().Hints().size(), 1u) << "how to aim";
    EXPECT_EQ(Balls().CurrentBallCount(), 34) << "10, and 24 that are lent";
    Clear();
    UntilTrue([] { return PanelPort::Get().IsActive(GUIConst::CHOOSE_SKILL_PANEL); });
    EXPECT_GT(Field().NotPropsBrickCount(), 0) << "who comes next is seen before the cards";
    MessageControl::Instance()->CloseChooseSkillMenu();
    BuffManager::Instance()->Pick({101, 0, 1});
    Until(StateName::Idle);
    Character::Instance()->SetPlayerHealth(20);
    Clear();
    UntilTrue([this] { return Balls().CurrentBallCount() < 20; });
    EXPECT_TRUE(Character::Instance()->GetObject().Get<BallCount>()->look->IsActive()) << "the player sees how many balls he loses";
    Until(StateName::Idle);
    EXPECT_EQ(Balls().CurrentBallCount(), 10);
    EXPECT_TRUE(BuffManager::Instance()->PickedBuffs().empty());
    EXPECT_EQ(Character::Instance()->PlayerHealth(), Character::maxPlayerHealth);
    EXPECT_FALSE(Game().HideGameUI());
    EXPECT_EQ(Game().GetLevelShowTemp(), "1/12");
    EXPECT_GT(Field().NotPropsBrickCount(), 0) << "the first real layer is there: nobody shoots at an empty field";
    EXPECT_EQ(ArchiveUtil::Record().Query(SaveConst::keyEndFirstTeach).Query(RecTime::Global, RecVal::Sum), 1);
}

TEST_F(HintsTest, HintsGoWithTheirRoundsAndTheirBattle) {
    HintSetting setting{engine::Load<engine::Template>("hints/aim"), 2, false};
    Hints().AddBackgroundHint(setting);
    SettleOnce();
    StatisticsManager::Instance()->RoundEnd();
    EXPECT_EQ(Hints().Hints().size(), 1u);
    StatisticsManager::Instance()->RoundEnd();
    EXPECT_TRUE(Hints().Hints().empty());
    Hints().AddBackgroundHint(setting);
    Game().InitAllInstance();
    EXPECT_TRUE(Hints().Hints().empty());
    Hints().AddBackgroundHint(setting);
    StatisticsManager::Instance()->TriggerStatisticsEvent({.type = StatisticsType::Combo}, 1);
    EXPECT_TRUE(Hints().Hints().empty()) << "whoever has hit a brick knows how";
    Hints().TryAddBackgroundHint("nobody knows this one");
}

TEST_F(HintsTest, TheFirstBossShowsWhereItIsWeak) {
    SubLevel::SubLevelLayoutConfig layout;
    ASSERT_TRUE(SerializeUtil::TryLoadZipObject(SceneController::LoadPath() + "/MainLine_1_3", layout));
    int landing = 1;
    while (layout.allHintTextRT.at(static_cast<size_t>(landing)) != TishiType::Boss) ++landing;
    EXPECT_EQ(layout.GetBackGroundHintKey(landing), "") << "there is no room behind it yet";
    for (int round : {landing + 2, landing + 3}) {
        Hints().TryAddBackgroundHint(layout.GetBackGroundHintKey(round));
        EXPECT_EQ(Hints().Hints().size(), 1u) << "round " << round;
        SettleOnce();
        StatisticsManager::Instance()->TriggerStatisticsEvent({.type = StatisticsType::Combo}, 1);
        EXPECT_TRUE(Hints().Hints().empty()) << "the arrow would cover the balls";
        StatisticsManager::Instance()->RoundEnd();
    }
}

TEST_F(HintsTest, TheArrowStaysAtABossThatIsMoved) {
    BrickInfo info(BrickType::TreeBossBrick, 4, 6, 1000);
    info.isFinalBoss = true;
    engine::Transform& boss = BattleTest::Put(info).GetTransform();
    BattleTest::Put(BrickType::SimpleBrick, 3, 1);
    Hints().TryAddBackgroundHint("behind");
    engine::Transform& arrow = Hints().Hints().at(0)->GetTransform();
    EXPECT_EQ(arrow.Position().x, boss.Position().x);
    boss.SetPosition(boss.Position() - engine::Vector3(1, 0, 0));
    Step();
    EXPECT_EQ(arrow.Position().x, boss.Position().x);
}

TEST_F(HintsTest, TheLatestBannerHasItsOwnTime) {
    Banner(TishiType::Boss, 1);
    Run(0.6f);
    Banner(TishiType::Lot, 1);
    Run(0.6f);
    EXPECT_TRUE(HasBanner()) << "the first one's time is not its own";
    auto& panel = Widget<Lumora::UComponent>(GUIConst::GAME_TISHI_PANEL);
    EXPECT_FALSE(panel.GetChildWithPath("boss")->GetObject().IsActive());
    Run(0.6f);
    EXPECT_FALSE(HasBanner());
    EXPECT_EQ(EffectManager::Instance()->remainEvent.n(), 0);
}

TEST_F(HintsTest, TheBannerShowsTheBossThatComes) {
    auto picture = [this] { return dynamic_cast<Lumora::UImage&>(*Widget<Lumora::UComponent>("GameTishiPanel/boss").Icon()).GetSprite(); };
    auto bring = [this](BrickType boss) {
        Layout().allEventsRT.assign(9, {BrickInfo(boss, 2, 3, 5.0f)});
        Layout().allHintTextRT.assign(9, TishiType::Boss);
        Layout().GetBrickInfo(5);
    };
    bring(BrickType::TreeBossBrick);
    EXPECT_EQ(picture(), engine::Load<engine::Sprite>("bosses/stump"));
    bring(BrickType::SpiderBossBrick);
    EXPECT_EQ(picture(), engine::Load<engine::Sprite>("bosses/spider"));
    BaseLevel::Instance()->CheckBossGenerate(BaseLevel::Instance()->stageSwitchRound);
    EXPECT_EQ(picture(), BaseLevel::Instance()->bossFace.Get()) << "the boss of the chapter";
}
