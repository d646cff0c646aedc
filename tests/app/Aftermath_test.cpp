// What a battle leaves behind, by what the player does on its screens.

#include "app/BattleScreen.h"
#include "archive/ItemGroup.h"
#include "archive/SceneController.h"
#include "battle/MessageControl.h"
#include "core/EventConst.h"
#include "support/game/BattleTest.h"

using namespace Vantorel;

namespace {

class Aftermath : public test::BattleTest {
protected:
    Aftermath() {
        screen_.ballCount = Character::Instance()->GetObject().FindChild("Balls/Count")->Get<engine::TextRenderer>();
        Step();
    }

    /// As soon as it is there.
    void Press(engine::Button& button) {
        UntilTrue([&] { return button.GetObject().IsActive(); }, 5);
        button.onClick();
        Step();
    }
    BattleScreen& screen_ = *engine::Copy(*engine::Load<engine::Template>("battle/screen")).Get<BattleScreen>();
};

}  // namespace

TEST_F(Aftermath, AVictoryPaysAndOpensTheNextLevel) {
    int coins = ItemUtil::Count(ItemType::Coin), opened = ArchiveUtil::GetMaxMainlineIndex();
    BaseBrick& thief = Put(BrickType::VictoryBrick, 5, 4, 1);
    Field().DestroyBrick(&thief);
    UntilTrue([&] { return screen_.result->GetObject().IsActive(); }, 5);
    EXPECT_GT(Game().rewards.Items.Get(ItemType::Coin), 0);
    EXPECT_EQ(ItemUtil::Count(ItemType::Coin), coins + Game().rewards.Items.Get(ItemType::Coin));
    EXPECT_EQ(ArchiveUtil::GetMaxMainlineIndex(), opened + 1);
    EXPECT_EQ(ArchiveUtil::LevelVictoryCount("MainLine_1_1"), 1);
    Press(*screen_.result->mainButton);
    EXPECT_EQ(SceneController::CurrentLevelIndex(), 1);
    Until(StateName::Idle);
    EXPECT_EQ(Game().CurrentRounds(), 1);
}

TEST_F(Aftermath, AgainAfterADefeatStartsTheSameLevelAnew) {
    SceneController::SelectLevel(2);
    Game().InitAllInstance();
    Until(StateName::Idle);
    Game().SetCurrentRounds(7);
    Character::Instance()->SetPlayerHealth(1);
    Game().hasRevive = true;
    int opened = ArchiveUtil::GetMaxMainlineIndex();
    EventCenter::EventTrigger(GAME_OVER);
    Press(*screen_.result->mainButton);
    Until(StateName::Idle);
    EXPECT_FALSE(Game().isDead);
    EXPECT_EQ(Game().CurrentRounds(), 1);
    EXPECT_EQ(Character::Instance()->PlayerHealth(), Character::maxPlayerHealth);
    EXPECT_EQ(SceneController::CurrentLevelIndex(), 2);
    EXPECT_EQ(ArchiveUtil::GetMaxMainlineIndex(), opened);
}

TEST_F(Aftermath, APickBringsItsBuffAndTheNextPick) {
    auto held = [] {
        int count = 0;
        for (const auto& [id, buff] : BuffManager::Instance()->CurAllBuffs()) count += buff.count;
        return count;
    };
    int before = held();
    Game().SetChooseSkillCount(2);
    MessageControl::Instance()->ShowChooseSkillMenu();
    for (int pick : {1, 2}) {
        ASSERT_TRUE(screen_.pick->GetObject().IsActive()) << pick;
        EXPECT_FALSE(Game().allSettlementComplete()) << "the turn waits";
        Press(*screen_.pick->cards[0]->Get<engine::Button>());
        EXPECT_EQ(held(), before + pick);
    }
    EXPECT_FALSE(screen_.pick->GetObject().IsActive());
    EXPECT_TRUE(Game().allSettlementComplete());
}

TEST_F(Aftermath, BallsComeBackOnceTheButtonShows) {
    for (int col = 1; col <= 7; ++col) Put(BrickType::SimpleBrick, 7, col, 9999);
    Shoot(40, 40);
    Run(0.3f);
    EXPECT_FALSE(screen_.recall->GetObject().IsActive());
    screen_.recall->onClick();
    Run(0.3f);
    EXPECT_FALSE(Balls().Balls().empty()) << "not yet";
    Press(*screen_.recall);
    Until(StateName::Idle, 5);
}
