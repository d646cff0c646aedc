// What all chapters have: a warning when bricks get near the character, and backgrounds.

#include "battle/combat/CameraManager.h"
#include "battle/levels/BaseLevel.h"
#include "engine/media/Sound.h"
#include "support/battle/BattleTest.h"

using namespace Vantorel;

namespace {
class Scenery : public test::BattleTest {
protected:
    BaseLevel& Level() { return *LevelManager::Instance()->CurBaseLevel(); }
    bool IsWarned() {
        Field().CheckShowWarning();
        Run(1);
        return Level().warningSprite->GetObject().IsActive();
    }
    static long Warnings() {
        auto played = engine::Sounds::TakePlayed();
        return std::ranges::count(played, DataManager::global().warning.path);
    }
};
}  // namespace

TEST_F(Scenery, DangerBlinksAndSoundsOnceASecond) {
    Warnings();
    BaseBrick& brick = Put(BrickType::SimpleBrick, BrickManager::ROWS, 4);
    Field().CheckShowWarning();
    Run(0.1f);
    EXPECT_TRUE(Level().warningSprite->GetObject().IsActive());
    EXPECT_TRUE(engine::FindObject("DangerEdge")->IsActive());
    EXPECT_EQ(Warnings(), 1);
    Run(1.5f);
    EXPECT_EQ(Warnings(), 1);
    Field().DestroyBrick(&brick);
    Run(1);
    EXPECT_FALSE(Level().warningSprite->GetObject().IsActive());
    EXPECT_EQ(Warnings(), 0);
}

TEST_F(Scenery, TheLastShotAtAThiefIsAnnounced) {
    BaseBrick& thief = Put(BrickType::VictoryBrick, BrickManager::ROWS - 1, 4);
    Field().CheckShowWarning();
    Run(0.1f);
    EXPECT_TRUE(Level().warningSprite->GetObject().IsActive());
    thief.AttachDebuff(DebuffType::Freezing, 1);
    Field().CheckShowWarning();
    Run(1);
    EXPECT_FALSE(Level().warningSprite->GetObject().IsActive()) << "it doesn't move in the next round";
}

TEST_F(Scenery, AClockBringsAThiefCloser) {
    Put(BrickType::ClockBrick, 2, 1);
    BaseBrick& thief = Put(BrickType::VictoryBrick, BrickManager::ROWS - 4, 4);
    SettleOnce();
    EXPECT_FALSE(Level().warningSprite->GetObject().IsActive());
    SettleOnce();
    Run(0.1f);
    EXPECT_TRUE(Level().warningSprite->GetObject().IsActive()) << "the clock rings after the next shot";
    EXPECT_EQ(thief.currRow(), BrickManager::ROWS - 2);
    SettleOnce();
    EXPECT_EQ(thief.currRow(), BrickManager::ROWS);
}

TEST_F(Scenery, TheWarningCountsEachClockAndAllIce) {
    BaseBrick& clock = Put(BrickType::ClockBrick, 2, 1);
    Put(BrickType::ClockBrick, 2, 7);
    BaseBrick& thief = Put(BrickType::VictoryBrick, BrickManager::ROWS - 5, 4);
    SettleOnce();
    SettleOnce();
    EXPECT_TRUE(IsWarned()) << "both clocks ring after the next shot";
    clock.AttachDebuff(DebuffType::Freezing, 1);
    EXPECT_FALSE(IsWarned()) << "a frozen clock doesn't ring";
    SettleOnce();
    EXPECT_EQ(thief.currRow(), BrickManager::ROWS - 1);
    thief.AttachDebuff(DebuffType::Freezing, 1);
    EXPECT_TRUE(IsWarned()) << "the ice lasts only until the clock rings";
    SettleOnce();
    EXPECT_EQ(thief.currRow(), BrickManager::ROWS);
}

TEST_F(Scenery, TheFreeShotAfterAReviveNeedsNoWarning) {
    Put(BrickType::ClockBrick, 2, 1);
    Put(BrickType::ClockBrick, 2, 7);
    BaseBrick& thief = Put(BrickType::VictoryBrick, BrickManager::ROWS - 5, 4);
    SettleOnce();
    SettleOnce();
    EXPECT_TRUE(IsWarned());
    StateMachine::Instance()->isJustRevived = true;
    EXPECT_FALSE(IsWarned());
    SettleOnce();
    EXPECT_EQ(thief.currRow(), BrickManager::ROWS - 2);
    EXPECT_TRUE(IsWarned()) << "the clocks have waited, and ring after the next shot";
}

TEST_F(Scenery, IceInTheLastRowEndsTheWarningUntilItThaws) {
    BrickInfo small(BrickType::SimpleBrick, BrickManager::ROWS, 4, 100), big(BrickType::VexarBossBrick, BrickManager::ROWS - 1, 4, 100);
    big.scale = {3, 3, 1};
    for (const BrickInfo& info : {small, big}) {
        BaseBrick& toy = Put(info);
        Field().CheckShowWarning();
        Run(0.1f);
        Warnings();
        for (int marble = 0; marble < 2; ++marble) {
            HitContext hit = Hit(toy);
            ElementManager::Instance()->ElementReaction(&toy, ElementType::Ice, hit.hitPoint, hit.hitDirection, hit, 1, true);
        }
        Run(1.1f);
        EXPECT_EQ(Warnings(), 0);
        SettleOnce();
        Run(1.1f);
        EXPECT_EQ(Warnings(), 0);
        SettleOnce();
        EXPECT_EQ(toy.AttachedDebuff(), DebuffType::None);
        Run(1.1f);
        EXPECT_GT(Warnings(), 0);
        Field().EmptyField();
    }
}

TEST_F(Scenery, ABackgroundThatIsNotThereChangesNothing) {
    auto* switcher = Level().GetObject().GetInChildren<BackgroundSwitcher>();
    auto shown = [&] { return switcher->GetObject().Get<engine::SpriteRenderer>()->sprite; };
    Level().SwitchBackground(1);
    auto second = shown();
    EXPECT_EQ(second, switcher->sprites.at(1));
    Level().SwitchBackground(7);
    EXPECT_EQ(shown(), second);
    EXPECT_TRUE(switcher->GetObject().IsActive());
    switcher->sprites[0] = nullptr;
    Level().SwitchBackground(0);
    EXPECT_FALSE(switcher->GetObject().IsActive());
}

TEST_F(Scenery, ItFillsAWideScreen) {
    constexpr float WIDEST = 3.0f / 4, ZOOM_OF_BLACK_HOLE = 1;
    LevelManager::Instance()->SwitchTemplate(3, 0);  // no bar covers the top of the screen there
    const auto* cameras = CameraManager::Instance();
    const float height = cameras->GetMainSize();
    auto pictures = Level().GetObject().GetInChildren<BackgroundSwitcher>()->GetObject().GetAllInChildren<engine::SpriteRenderer>();
    for (float side : {-1.0f, 1.0f}) {
        engine::Vector2 corner = cameras->mainCamera->GetTransform().Position().XY() + engine::Vector2(side * height * WIDEST, height);
        auto isThere = [corner](const engine::SpriteRenderer* picture) {
            engine::Vector2 away = picture->GetTransform().Position().XY() - corner, size = picture->sprite->UnitSize();
            return std::abs(away.x) <= size.x / 2 && std::abs(away.y) <= size.y / 2;
        };
        EXPECT_TRUE(std::ranges::any_of(pictures, isThere)) << corner.x << ", " << corner.y;
    }
    const auto* shelf = engine::FindObject("Shelf")->Get<engine::SpriteRenderer>();
    EXPECT_GT(shelf->sprite->UnitSize().x * shelf->GetTransform().Scale().x, 2 * (height + ZOOM_OF_BLACK_HOLE) * WIDEST);
}
