#include "panels/ChooseSkillPanel.h"

#include "archive/ArchiveUtil.h"
#include "battle/GameData.h"
#include "battle/levels/AutoPlay.h"
#include "core/EventConst.h"
#include "core/Language.h"
#include "engine/animation/ClipPlayer.h"
#include "panels/GUIConst.h"
#include "panels/SkillOption.h"
#include "panels/battle/GamePanel.h"
#include "support/panels/GameUiTest.h"

using namespace Vantorel;

namespace {

class PickTest : public test::BattleUiTest {
protected:
    static constexpr const char *CARD = "ChooseSkillPanel/OptionsLayout/SkillsOption1", *TAKE = "ChooseSkillPanel/BtnOK";

    ChooseSkillPanel& Offer(int picks = 1) {
        for (; picks > 0; --picks) Game().OfferBuff();
        Step(2);
        return *Panels().Get<ChooseSkillPanel>(GUIConst::CHOOSE_SKILL_PANEL);
    }
    std::string Title() { return Widget<Lumora::UText>("ChooseSkillPanel/Ribbon/Title").Text(); }
    static int Held() {
        int count = 0;
        for (const auto& [id, buff] : BuffManager::Instance()->CurAllBuffs()) count += buff.count;
        return count;
    }
};

TEST_F(PickTest, TheTurnWaitsForEveryPick) {
    int before = Held();
    auto& display = Open<GamePanel>(GUIConst::GAME_PANEL);
    ChooseSkillPanel& panel = Offer(3);
    for (int pick = 1; pick <= 3; ++pick) {
        ASSERT_TRUE(panel.IsActive()) << pick;
        EXPECT_FALSE(Game().allSettlementComplete());
        EXPECT_TRUE(panel.GetObject().Get<engine::ClipPlayer>()->IsPlaying("deal")) << "else new cards could look like a refused pick";
        EXPECT_EQ(Title(), Language::GetTextByKey(pick == 1 ? "pick_title" : "pick_again"));
        std::vector<BuffData> offers = panel.Offers();
        EXPECT_EQ(offers.size(), 3u);
        for (const BuffData& offer : offers) EXPECT_TRUE(ArchiveUtil::PlayerData().UnlockBuffs.Contains(offer.id)) << "seen is collected";
        bool isNew = BuffManager::Instance()->TagLevel(offers[1].mainTag()) == 0;
        EXPECT_EQ(Widget(std::string(CARD) + "/New").GetObject().IsActive(), isNew) << "whatever its rarity";
        EXPECT_FALSE(panel.confirmButton->Interactable()) << "grey, for nothing was chosen";
        Tap(TAKE);
        EXPECT_EQ(Held(), before + pick - 1);
        Tap(CARD);
        EXPECT_EQ(panel.CurrentChooseSkill()->id, offers[1].id);
        Tap(TAKE);
        EXPECT_EQ(Held(), before + pick);
        EXPECT_TRUE(BuffManager::Instance()->CurAllBuffs().Find(offers[1].id));
        EXPECT_TRUE(display.iconGrid->GetIcon(offers[1]));
    }
    EXPECT_FALSE(panel.IsActive());
    EXPECT_TRUE(Game().allSettlementComplete());
    Offer();
    EXPECT_EQ(Title(), Language::GetTextByKey("pick_title")) << "a pick in a later round";
}

TEST_F(PickTest, TwoFingersTakeOneBuff) {
    int before = Held();
    ChooseSkillPanel& panel = Offer(2);
    Tap(CARD);
    engine::Vector2 take = test::PlaceOnScreen(Widget(TAKE));
    for (engine::TouchPhase phase : {engine::TouchPhase::Began, engine::TouchPhase::Ended}) {
        for (int finger : {0, 1}) Touch(phase, take, finger);
        Step();
    }
    EXPECT_EQ(Held(), before + 1);
    EXPECT_TRUE(panel.IsActive()) << "the second pick";
    EXPECT_EQ(BrickManager::Instance()->remainEvent.n(), 1);
}

TEST_F(PickTest, AVictoryEndsAllPicks) {
    ChooseSkillPanel& panel = Offer(3);
    EventCenter::EventTrigger(GAME_VICTORY);
    EXPECT_FALSE(panel.IsActive());
    EXPECT_EQ(Game().ChooseSkillCount(), 0);
    EXPECT_EQ(BrickManager::Instance()->remainEvent.n(), 0);
}

TEST_F(PickTest, NothingComesBehindTheCards) {
    BaseLevel::Instance()->stageSwitchRound = 1;
    Character::Instance()->SetPlayerHealth(5);
    BattleTest::Put(BrickType::SurpriseBrick, 7, 4, 1);
    BattleTest::Put(BrickType::SimpleBrick, 10, 1, 1000);
    Shoot(1);
    UntilTrue([] { return PanelPort::Get().IsActive(GUIConst::CHOOSE_SKILL_PANEL); });
    Run(2);
    EXPECT_FALSE(BaseLevel::Instance()->HasStageSwitched()) << "the chapter's boss is to be seen";
    EXPECT_EQ(Character::Instance()->PlayerHealth(), 5);
    Tap(CARD);
    Tap(TAKE);
    UntilTrue([] { return BaseLevel::Instance()->HasStageSwitched(); });
    UntilTrue([] { return PanelPort::Get().HasReviveOffer(); });
}

TEST_F(PickTest, ClosingTheGameBringsNoOtherCards) {
    Game().InitAllInstance();
    Until(StateName::Idle);
    const GameData beforeTheShot = GameData::OfRunningBattle();
    auto goOn = [this](const GameData& left, int evening) {
        engine::GameRandom().Seed(evening);
        Game().InitAllInstance(&left);
        Step(2);
    };
    const std::vector<BuffData> cards = Offer(2).Offers();
    const GameData withOpenCards = GameData::OfRunningBattle();
    goOn(withOpenCards, 2);
    EXPECT_EQ(Panels().Get<ChooseSkillPanel>(GUIConst::CHOOSE_SKILL_PANEL)->Offers(), cards);
    Tap(CARD);
    Tap(TAKE);
    const std::vector<BuffData> next = Panels().Get<ChooseSkillPanel>(GUIConst::CHOOSE_SKILL_PANEL)->Offers();
    EXPECT_NE(next, cards);
    EXPECT_EQ(Layout().run.buffSelectCntRT, 1) << "each pick of a level has its own offer";

    goOn(beforeTheShot, 3);
    EXPECT_EQ(Offer(2).Offers(), cards);
    Tap(CARD);
    Tap(TAKE);
    EXPECT_EQ(Offer(0).Offers(), next);

    Game().InitAllInstance();
    Until(StateName::Idle);
    EXPECT_NE(Offer().Offers(), cards) << "a new battle";
}

TEST_F(PickTest, TheDotsAreFullWhenTheLegendaryCardMayCome) {
    Offer();
    auto mayCome = [this] {
        for (int& seed = Layout().run.buffSeedRT = 1; seed < 50; ++seed)
            for (const BuffData& offer : Layout().SelectRogueBuff())
                if (offer.RarityInRogue() == static_cast<int>(Rarity::Legend)) return true;
        return false;
    };
    BuffManager& held = *BuffManager::Instance();
    held.AddBuff({201, 2, 1});
    held.AddBuff({202, 1, 1});
    EXPECT_FALSE(mayCome());
    held.AddBuff({205, 0, 1});
    EXPECT_TRUE(mayCome());
    const auto& dotsAndStar = Widget(CARD).GetObject().Get<SkillOption>()->SkillLevel;
    EXPECT_EQ(held.TagLevel(Classify::Fire), static_cast<int>(dotsAndStar.size()) - 1);
}

TEST_F(PickTest, WithNothingToOfferNobodyIsAsked) {
    Layout().buffGroupsRT.clear();
    Game().OfferBuff();
    Step(2);
    EXPECT_FALSE(PanelPort::Get().IsActive(GUIConst::CHOOSE_SKILL_PANEL));
    EXPECT_EQ(Game().ChooseSkillCount(), 0);
    EXPECT_TRUE(Game().allSettlementComplete());
}

TEST_F(PickTest, TheAutomaticPlayerPicksAsItIsTold) {
    struct {
        AutoTestGame::Choice choice;
        int taken;
        bool isAsked;
    } cases[] = {{AutoTestGame::Choice::Random, 2, false},
                 {AutoTestGame::Choice::KeepsToItsLine, 2, false},
                 {AutoTestGame::Choice::Skip, 0, false},
                 {AutoTestGame::Choice::ByHand, 0, true}};
    for (const auto& c : cases) {
        AutoTestGame::isAuto = false;
        Until(StateName::Idle);
        int before = Held();
        AutoTestGame::isAuto = true;
        AutoTestGame::testChooseMode = c.choice;
        ChooseSkillPanel& panel = Offer(2);
        Run(2.4f);
        EXPECT_EQ(Held() - before, c.taken) << static_cast<int>(c.choice);
        EXPECT_EQ(panel.IsActive(), c.isAsked) << static_cast<int>(c.choice);
    }
}

}  // namespace
