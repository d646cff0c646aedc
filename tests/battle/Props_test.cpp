// Power-ups: what a use costs, and what it does.

#include "archive/EventRecord.h"
#include "battle/PropsManager.h"
#include "battle/bricks/BrickProgress.h"
#include "battle/bricks/TrickBricks.h"
#include "core/Language.h"
#include "core/PanelPort.h"
#include "support/battle/BattleTest.h"

using namespace Vantorel;

namespace {

struct Hints : PanelPort {
    Hints() { Install(this); }
    ~Hints() override { Install(nullptr); }
    void OpenFlyHint(std::string_view content, bool, float) override { last = content; }
    std::string last;
};

class PropsTest : public test::BattleTest {
protected:
    PropRT& Open(PropTypeNew type) {
        ArchiveUtil::UnlockSystemData().Unlock(UnlockUtil::ToSystem(type));
        PropRT& slot = PropsManager::Instance()->GetRT(type);
        slot.Init(type);
        return slot;
    }
};

}  // namespace

TEST_F(PropsTest, FreeUsesGoFirstThenAdvertsItemsAndDiamonds) {
    Hints hints;
    PropRT& slot = Open(PropTypeNew::SightingLine);
    slot.totalCnt = 5;
    slot.freeCnt = slot.adCnt = 1;
    ItemUtil::Get(slot.itemType(), 1);
    ItemUtil::Use(slot.costItem, ItemUtil::Count(slot.costItem));
    int rebounds = Run_().reflactCnt;

    slot.TryUse();
    EXPECT_EQ(slot.freeCnt, 0);
    slot.TryUse();
    EXPECT_EQ(slot.adCnt, 0);
    EXPECT_EQ(ItemUtil::Count(slot.itemType()), 1);
    slot.TryUse();
    EXPECT_EQ(ItemUtil::Count(slot.itemType()), 0);
    slot.TryUse();
    EXPECT_EQ(hints.last, "100176") << "not enough gems";
    EXPECT_EQ(slot.totalCnt, 2) << "a refusal costs nothing";
    ItemUtil::Get(slot.costItem, slot.cost + 1);
    slot.TryUse();
    EXPECT_EQ(ItemUtil::Count(slot.costItem), 1);
    EXPECT_EQ(Run_().reflactCnt, rebounds + 4);

    slot.totalCnt = 0;
    slot.TryUse();
    EXPECT_EQ(hints.last, "100173");
    slot.isLock = true;
    slot.TryUse();
    EXPECT_EQ(hints.last, UnlockUtil::UnlockHint(UnlockUtil::ToSystem(slot.type)));
    EXPECT_EQ(Run_().reflactCnt, rebounds + 4);
}

TEST_F(PropsTest, AnIntroductionGivesOneUseHoweverOftenItIsAsked) {
    PropRT& slot = Open(PropTypeNew::LegendBuffs);
    ArchiveUtil::UnlockSystemData().StartGuide(UnlockUtil::ToSystem(slot.type));
    ItemUtil::Get(slot.itemType(), 1);
    slot.TryUse();  // this one is paid for
    int uses = slot.totalCnt;
    for (int idle = 0; idle < 3; ++idle) EXPECT_TRUE(slot.NeedGuide());
    EXPECT_EQ(slot.totalCnt, uses + 1);
    EXPECT_EQ(slot.CheckState(), PropState::free);
    slot.TryUse();  // the player uses the power-up before a finger has pointed at it
    EXPECT_FALSE(slot.NeedGuide());
    EXPECT_EQ(slot.totalCnt, uses);
}

TEST_F(PropsTest, AStarCostsMoreWithEveryUseAndComesOnceARound) {
    PropsManager& props = *PropsManager::Instance();
    ItemUtil::Get(ItemType::Coin, 1000);
    int coins = ItemUtil::Count(ItemType::Coin);
    props.Use(PropsType::Star);
    props.Use(PropsType::Star);
    EXPECT_EQ(ItemUtil::Count(ItemType::Coin), coins - 50);
    EXPECT_EQ(props.GetCost(PropsType::Star), 100);
    EXPECT_TRUE(PropsManager::GetUsed(PropsType::Star));
    Until(StateName::Idle);
    UntilTrue([&] { return Game().allSettlementComplete(); });
    EXPECT_EQ(Field().Bricks().size(), 1u);
    EXPECT_EQ(Field().Bricks().front()->brickType(), BrickType::StarBrick);
    StatisticsManager::Instance()->RoundEnd();
    EXPECT_TRUE(props.CanUse(PropsType::Star));
}

TEST_F(PropsTest, AStarThatWasPaidForFindsAPlace) {
    ItemUtil::Get(ItemType::Coin, 1000);
    for (int col = 1; col <= BrickManager::COLUMNS; ++col)
        for (int row = 5; row <= BrickManager::ROWS; ++row) Put(BrickType::SimpleBrick, row, col);
    PropsManager::Instance()->Use(PropsType::Star);
    EXPECT_EQ(Field().Bricks().back()->brickType(), BrickType::StarBrick);
}

TEST_F(PropsTest, AStarBelowTheToysStaysForTwoShotsAndHurtsNobody) {
    Layout().run.starCntRT = 2;  // else the first level would give a star, too
    for (int row = 2; row <= 8; ++row)
        for (int col = 1; col <= BrickManager::COLUMNS; ++col) {
            BrickInfo toy(BrickType::SimpleBrick, row, col, 10.0f);
            toy.canMove = false;
            Put(toy);
        }
    PropRT& slot = Open(PropTypeNew::GetProp);
    ItemUtil::Get(slot.itemType(), 1);
    ItemUtil::Get(ItemType::Coin, 1000);
    const int toys = Field().NotPropsBrickCount(), health = Character::Instance()->PlayerHealth();
    slot.TryUse();
    PropsManager::Instance()->Use(PropsType::Star);
    EXPECT_EQ(Field().NotPropsBrickCount(), toys + 2);
    SettleOnce();
    EXPECT_EQ(Field().NotPropsBrickCount(), toys + 2) << "they stay for two shots";
    SettleOnce();
    EXPECT_EQ(Field().NotPropsBrickCount(), toys);
    EXPECT_EQ(Character::Instance()->PlayerHealth(), health);
}

TEST_F(PropsTest, AStarHurtsNobodyHoweverOftenClocksRing) {
    Layout().run.starCntRT = 2;  // else the first level would give a star, too
    BrickProgress ticked;
    ticked.rounds = 2;
    for (int col : {1, 3, 5}) PutAs<ClockBrick>(BrickType::ClockBrick, 2, col).Restore(ticked);  // all ring after the next shot
    BaseBrick& star = Put(BrickType::StarBrick, 7, 4, 0);
    const int health = Character::Instance()->PlayerHealth();
    SettleOnce();
    EXPECT_EQ(star.currRow(), BrickManager::ROWS);
    EXPECT_FALSE(Field().HasEndLineBrick());
    EXPECT_FALSE(star.isDestroyed) << "it stays for two shots";
    SettleOnce();
    EXPECT_EQ(Field().NotPropsBrickCount(), 3);
    EXPECT_EQ(Character::Instance()->PlayerHealth(), health);
}

TEST_F(PropsTest, NobodyPaysForAPickWhenAllArePicked) {
    Hints hints;
    PropRT& slot = Open(PropTypeNew::LegendBuffs);
    ItemUtil::Get(slot.costItem, slot.cost);
    int gems = ItemUtil::Count(slot.costItem);
    EXPECT_EQ(slot.CheckState(), PropState::coin);
    for (auto offer = Layout().SelectRogueBuff(); !offer.empty(); offer = Layout().SelectRogueBuff()) BuffManager::Instance()->Pick(offer.front());
    slot.TryUse();
    EXPECT_EQ(ItemUtil::Count(slot.costItem), gems);
    EXPECT_EQ(hints.last, "100173");
}

TEST_F(PropsTest, NobodyPaysForTheSweeperWhenOnlyABossAndAStarAreLeft) {
    Hints hints;
    PropRT& slot = Open(PropTypeNew::ClearBricks);
    ItemUtil::Get(slot.itemType(), 1);
    Put(BrickType::TreeBossBrick, 8, 4, 1000);
    Put(BrickType::StarBrick, 7, 1, 0);
    slot.TryUse();
    EXPECT_EQ(ItemUtil::Count(slot.itemType()), 1);
    EXPECT_EQ(hints.last, Language::NothingToSweep);
    Put(BrickType::SimpleBrick, 3, 4);
    slot.TryUse();
    EXPECT_EQ(ItemUtil::Count(slot.itemType()), 0);
    EXPECT_EQ(Field().NotPropsBrickCount(), 2) << "it clears the lowest toys, though a star is lower";
}
