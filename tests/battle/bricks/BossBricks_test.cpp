// Bosses, the thief (`VictoryBrick`) and elites: where they stand, what they do between shots, and what their death causes. Viruses and walls, too.

#include "battle/bricks/BossBricks.h"

#include <set>

#include "archive/SceneController.h"
#include "battle/bricks/PlainBricks.h"
#include "battle/levels/BaseLevel.h"
#include "battle/levels/SubLevelConfig.h"
#include "core/EventConst.h"
#include "support/battle/BattleTest.h"

using namespace Vantorel;
using engine::Vector2, engine::Vector2Int;

namespace {

class BossTest : public test::BattleTest {
protected:
    BossTest() {
        EventCenter::AddEventListener(GAME_VICTORY, engine::Callback<>([this] { ++victories; }));
        Run_().critRate = 0;
    }
    BaseBrick& Boss(BrickType type, int row, int col, Vector2 cells = {1, 1}, bool isFinal = false, bool clears = false) {
        BrickInfo info(type, row, col, 100);
        info.scale = {cells.x, cells.y, 1};
        info.isFinalBoss = isFinal;
        info.clearOnNoBoss = clears;
        return Put(info);
    }
    void Kill(BaseBrick& brick) {
        auto hit = Hit(brick);
        brick.SetDamage(1e6f, hit, 1);
    }
    /// Lets a brick act as in the state `BossAction`, and waits until the action is over.
    void Act(BaseBrick& brick) {
        brick.DoAction();
        UntilTrue([&] { return Field().remainEvent.n() == 0; });
    }
    static Vector2Int CellOf(const BaseBrick& brick) { return {brick.currRow(), brick.currCol()}; }
    int victories = 0;
};

}  // namespace

TEST_F(BossTest, EntersWhereAllOfItFits) {
    for (int row = 1; row <= 3; ++row) Field().ForbidBrickGenerate(row, 6);
    BaseBrick& boss = Boss(BrickType::TreeBossBrick, 2, 5, {3, 3});
    EXPECT_EQ(CellOf(boss), (Vector2Int{3, 2})) << "to the right, then from the left of the rows below";
    EXPECT_EQ(Field().GetBrickByCoordinate(3, 2), &boss);
    EXPECT_FALSE(Field().HasBrick(2, 5));

    BaseBrick& wide = Boss(BrickType::TreeBossBrick, 9, 5, {2, 1});
    EXPECT_EQ(CellOf(wide), (Vector2Int{9, 5}));
    EXPECT_FALSE(Field().CanEnter(9, 4) || Field().CanEnter(9, 6));
    EXPECT_TRUE(Field().CanEnter(8, 5));
    EXPECT_EQ(CellOf(Boss(BrickType::TreeBossBrick, 10, 1, {5, 5})), (Vector2Int{10, 1})) << "with no room at all it stays";
}

TEST_F(BossTest, BreaksWhatItLandsOn) {
    Field().ForbidBrickGenerate(1, 4);  // closed for bricks, as a cell with a lamp (`FieldSwitch`) is
    for (int row = 2; row <= 5; ++row)
        for (int col = 1; col <= 7; ++col) Put(BrickType::SimpleBrick, row, col);
    BrickInfo info(BrickType::TreeBossBrick, 2, 4, 100);
    info.scale = {3, 3, 1};
    info.destroyOtherBrick = true;
    BaseBrick& boss = *Field().GenerateBrick(info, true);
    Run(2);
    EXPECT_EQ(CellOf(boss), (Vector2Int{2, 6}));
    for (const BaseBrick* brick : Field().Bricks())
        EXPECT_TRUE(brick == &boss || std::abs(brick->currRow() - boss.currRow()) > 1 || std::abs(brick->currCol() - boss.currCol()) > 1);
    EXPECT_EQ(Field().Bricks().size(), 1 + 28u - 6 - 1) << "and nothing else, but for what stood where it came from";
}

TEST_F(BossTest, MarblesTurnBackAtWhatIsDrawnOfIt) {
    BaseBrick& mask = Boss(BrickType::VexarBossBrick, 4, 4, {3, 3});
    EXPECT_TRUE(mask.Covers(mask.Center() + Vector2(0, -1.3f))) << "its chin";
    Vector2 beside = mask.Center() + Vector2(1.1f, -1.1f);
    EXPECT_FALSE(mask.Covers(beside)) << "the air beside it";
    mask.AttachDebuff(DebuffType::Freezing, 1);
    Step(2);
    EXPECT_TRUE(mask.Covers(beside)) << "is ice now";
    mask.AttachDebuff(DebuffType::None, 1);
    Step(2);
    EXPECT_FALSE(mask.Covers(beside));
    mask.AttachDebuff(DebuffType::Freezing, 1);
    Kill(mask);
    EXPECT_EQ(mask.AttachedDebuff(), DebuffType::None) << "the show of its end is its own";
}

TEST_F(BossTest, TheLastOneDecides) {
    struct Case {
        const char* what;
        bool isFinal, clears, hasOther;
        int victories, bricksLeft;
    };
    for (Case c : {Case{"a final one beside another", true, false, true, 0, 2},
                   {"one of many", false, false, false, 0, 1},
                   {"the last one, which clears", false, true, false, 0, 0},
                   {"the last one, final", true, false, false, 1, 0}}) {
        Field().ClearBricksAni();
        Game().SetCurBossEnter(false);
        Game().SetChooseSkillCount(0);
        BaseBrick& boss = Boss(BrickType::TreeBossBrick, 4, 2, {1, 1}, c.isFinal, c.clears);
        if (c.hasOther) Boss(BrickType::CactusBossBrick, 4, 6);
        Put(BrickType::SimpleBrick, 7, 7);
        Kill(boss);
        Run(3);
        EXPECT_EQ(victories, c.victories) << c.what;
        EXPECT_EQ(static_cast<int>(Field().Bricks().size()), c.bricksLeft) << c.what;
        EXPECT_EQ(Game().CurBossEnter(), c.hasOther || c.isFinal) << c.what;
        EXPECT_EQ(Game().ChooseSkillCount(), c.victories == 0) << c.what;
    }
}

TEST_F(BossTest, WhoIsLeftBehindTheFinalOneDecides) {
    BaseBrick &last = Boss(BrickType::TreeBossBrick, 4, 2, {1, 1}, true), &other = Boss(BrickType::PumpkinBossBrick, 4, 6);
    Kill(last);
    Run(4);
    EXPECT_EQ(victories, 0);
    Kill(other);
    Run(4);
    EXPECT_EQ(victories, 1);
}

TEST_F(BossTest, WhoDiesBesideTheFinalOneDoesNotHoldTheVictoryUp) {
    BaseBrick &last = Boss(BrickType::TreeBossBrick, 4, 2, {1, 1}, true), &other = Boss(BrickType::CactusBossBrick, 4, 6);
    Kill(last);
    Run(0.2f);
    Kill(other);
    Run(4);
    EXPECT_EQ(victories, 1);
}

TEST_F(BossTest, ADeathThatTheClearedFieldOvertakesEndsOnce) {
    BaseBrick& elite = Put(BrickType::EliteBrick, 4, 4);
    Kill(elite);
    Run(0.2f);
    EXPECT_FALSE(elite.HpTMP->GetObject().IsActive()) << "a 0 on the face of a dying brick";
    EXPECT_FLOAT_EQ(engine::Time::Scale(), 1) << "only the death of a boss or a thief slows the battle down";
    Field().ClearBricksAni();
    BaseBrick& next = Put(BrickType::EliteBrick, 5, 5);
    ASSERT_EQ(&next, &elite);
    EXPECT_TRUE(next.HpTMP->GetObject().IsActive());
    Run(2);
    EXPECT_EQ(Field().Bricks().size(), 1u) << "the new life is not the old one's to end";
    EXPECT_EQ(Game().ChooseSkillCount(), 1) << "it was beaten all the same";
    EXPECT_EQ(victories, 0);
}

TEST_F(BossTest, ItsLastNumberDoesNotCoverItWhileItDies) {
    BaseBrick& boss = Boss(BrickType::TreeBossBrick, 4, 4, {3, 3}, true);
    Kill(boss);
    EXPECT_TRUE(engine::FindComponent<engine::FloatingNumber>());
    Run(0.6f);
    EXPECT_FALSE(engine::FindComponent<engine::FloatingNumber>());
    EXPECT_FALSE(Field().Bricks().empty());
}

TEST_F(BossTest, WhoseGroundIsTakenMovesAsideAsSoonAsThereIsRoom) {
    BaseBrick& thief = Put(BrickType::VictoryBrick, 4, 4);
    Run_().iceRound = 9;
    thief.AttachDebuff(DebuffType::Freezing, 9);  // frozen, so that only the closed ground can make it move
    for (int row = 2; row <= 4; ++row)
        for (int col = 1; col <= 7; ++col) Field().ForbidBrickGenerate(row, col);
    Field().MoveBigBricksAside();
    EXPECT_EQ(CellOf(thief), (Vector2Int{4, 4}));
    Field().PermitBrickGenerate(4, 6);
    Field().PermitBrickGenerate(2, 4);
    SettleOnce();
    EXPECT_EQ(CellOf(thief), (Vector2Int{4, 6})) << "to the side rather than up";
}

TEST_F(BossTest, TheThiefKeepsItsCellsFromItsFirstMoveOn) {
    BrickInfo info(BrickType::VictoryBrick, 3, 4, 10);
    info.scale = {3, 1, 1};
    BaseBrick& thief = Put(info);
    EXPECT_TRUE(Field().CanEnter(3, 5));
    SettleOnce();
    EXPECT_EQ(thief.currRow(), 4);
    EXPECT_FALSE(Field().CanEnter(4, 3) || Field().CanEnter(4, 5));
    SettleOnce();
    EXPECT_TRUE(Field().CanEnter(4, 5));
    EXPECT_FALSE(Field().CanEnter(5, 5));
    Field().TakeBrickInPool(thief, false);
    EXPECT_TRUE(Field().CanEnter(5, 5));
}

TEST_F(BossTest, TheTreeArmoursSomeAndTheCactusHealsAll) {
    std::vector<BaseBrick*> small;
    for (int col = 1; col <= 5; ++col) small.push_back(&Put(BrickType::SimpleBrick, 6, col, 100));
    auto armoured = [&] { return std::ranges::count_if(small, &BaseBrick::HasShield); };
    BaseBrick& tree = Boss(BrickType::TreeBossBrick, 3, 3);
    tree.AttachDebuff(DebuffType::Freezing, 2);
    Act(tree);
    EXPECT_EQ(armoured(), 0) << "frozen";
    tree.AttachDebuff(DebuffType::None, 1);
    Act(tree);
    EXPECT_EQ(armoured(), DataManager::brickTable().treeBoss.toughNum);

    small[0]->SetHp(10);
    small[1]->SetHp(95);
    Act(Boss(BrickType::CactusBossBrick, 3, 6));
    EXPECT_FLOAT_EQ(small[0]->Hp(), 25);
    EXPECT_FLOAT_EQ(small[1]->Hp(), 100);
}

TEST_F(BossTest, TheCactusVanishesToTheFarthestPlace) {
    BaseBrick& cactus = Boss(BrickType::CactusBossBrick, 4, 4);
    SettleOnce();
    EXPECT_EQ(CellOf(cactus), (Vector2Int{7, 1}));
    EXPECT_EQ(cactus.Center(), BrickManager::GetPositionByCoordinates(1, 7));
}

TEST_F(BossTest, TheMoleDigsOnlyInItsOwnTurnAndCallsSmallOnes) {
    BrickInfo info(BrickType::DishuBossBrick, 4, 4, 100);
    info.isFinalHpExact = true;
    BaseBrick& mole = *Field().GenerateBrick(info, true);
    UntilTrue([&] { return Field().remainEvent.n() == 0; });
    auto canBeHit = [&] { return mole.GetObject().GetInChildren<engine::Collider>()->IsEnabled(); };
    EXPECT_TRUE(canBeHit());
    StateMachine::Instance()->firstSettlement = true;
    StateMachine::Instance()->ChangeState(StateName::MoveSettlement);
    Until(StateName::Idle);
    EXPECT_EQ(CellOf(mole), (Vector2Int{4, 4}));

    Act(mole);
    EXPECT_FALSE(canBeHit());
    EXPECT_EQ(CellOf(mole), (Vector2Int{7, 1}));
    std::vector<BaseBrick*> called(Field().Bricks().begin() + 1, Field().Bricks().end());
    EXPECT_EQ(static_cast<int>(called.size()), DataManager::brickTable().dishuBoss.summonNum);
    for (BaseBrick* brick : called) EXPECT_FLOAT_EQ(brick->Hp(), 10);
    Act(mole);
    EXPECT_TRUE(canBeHit());
    EXPECT_EQ(CellOf(mole), (Vector2Int{7, 1}));
}

TEST_F(BossTest, ThePumpkinsShutterTurnsBallsAwayInFrontOnly) {
    BaseBrick& pumpkin = Boss(BrickType::PumpkinBossBrick, 4, 4, {3, 3});
    auto harm = [&](Vector2 side, DamageType type) {
        auto hit = Hit(pumpkin, type);
        hit.hitPoint = pumpkin.Center() + side;
        float before = pumpkin.Hp();
        pumpkin.OnHit(hit, 4);
        return before - pumpkin.Hp();
    };
    constexpr Vector2 FRONT{0.9f, -1.5f}, FLANK{1.5f, 0.2f};
    EXPECT_FLOAT_EQ(harm(FRONT, DamageType::BallHit), 4);
    Act(pumpkin);
    EXPECT_FLOAT_EQ(harm(FRONT, DamageType::BallHit), 0);
    EXPECT_FLOAT_EQ(harm(FRONT, DamageType::Bomb), 2) << "half, as armoured as it is";
    EXPECT_FLOAT_EQ(harm(FLANK, DamageType::BallHit), 2);
    Act(pumpkin);
    EXPECT_FLOAT_EQ(harm(FRONT, DamageType::BallHit), 4);
}

TEST_F(BossTest, VirusesSplitForTwoGenerationsAndSummonEveryThirdRound) {
    auto& virus = PutAs<VirusBrick>(BrickType::VirusBrick, 5, 4, 40);
    for (int round = 1; round <= 6; ++round) {
        Field().VirusSummon();
        EXPECT_EQ(static_cast<int>(Field().Bricks().size()), round < 3 ? 1 : round < 6 ? 2 : 4) << round;
    }
    Run(1);
    for (BaseBrick* brick : std::vector(Field().Bricks()))
        if (brick != &virus) Field().TakeBrickInPool(*brick, false);

    for (auto [count, hp] : {std::pair(2, 20.0f), {4, 10.0f}, {0, 0.0f}}) {
        for (BaseBrick* brick : std::vector(Field().Bricks())) Kill(*brick);
        Run(1);
        EXPECT_EQ(static_cast<int>(Field().Bricks().size()), count);
        for (BaseBrick* brick : Field().Bricks()) EXPECT_FLOAT_EQ(brick->Hp(), hp);
    }

    // A virus that can't split any more summons only viruses that can't split either.
    auto& last = PutAs<VirusBrick>(BrickType::VirusBrick, 5, 4, 40);
    last.SetSplitCount(2);
    for (int round = 1; round <= 3; ++round) Field().VirusSummon();
    Run(1);
    EXPECT_EQ(Field().Bricks().size(), 2u);
    for (BaseBrick* brick : std::vector(Field().Bricks())) Kill(*brick);
    Run(1);
    EXPECT_TRUE(Field().Bricks().empty());
    EXPECT_EQ(Field().remainEvent.n(), 0);
}

TEST_F(BossTest, AWallFiresItsSkillAndStands) {
    BrickInfo info(BrickType::WallBrick, 4, 4, 10);
    info.shape = BrickShape::Circle;
    info.skill = SkillType::BombSkill;
    info.canMove = false;
    BaseBrick &wall = Put(info), &neighbour = Put(BrickType::SimpleBrick, 5, 4, 10);
    auto hit = Hit(wall);
    wall.OnHit(hit, 100);
    EXPECT_FLOAT_EQ(wall.Hp(), 10);
    Run(0.5f);
    EXPECT_LT(neighbour.Hp(), 10);
}

TEST_F(BossTest, InEveryLevelTheyLandUnhurtAndMayGoInAnyOrder) {
    int battles = 0;
    for (LevelType type : {LevelType::MainLine, LevelType::Challenge})
        for (int level = 0; level < static_cast<int>(SceneController::GetLevels(type).size()); ++level) {
            SceneController::SelectLevel(type, level);
            std::vector<BrickInfo> big = Layout().victoryBricksRT;
            for (const auto& bricks : Layout().allEventsRT)
                std::ranges::copy_if(bricks, std::back_inserter(big), [](const BrickInfo& info) { return info.scale.x > 1; });
            for (size_t first = 0; first < big.size(); ++first) {
                SCOPED_TRACE(Layout().levelName + ", first " + std::string(engine::NameOf(big[first].brickType)));
                Game().InitAllInstance();
                Until(StateName::Idle);
                Field().EmptyField();
                std::vector<BaseBrick*> standing;
                for (BrickInfo info : big) {
                    info.col = standing.empty() ? 2 : 6;  // side by side, though the level may bring them in different rounds
                    standing.push_back(Field().GenerateBrick(info, true));
                }
                Run(3);
                std::ranges::rotate(standing, standing.begin() + static_cast<std::ptrdiff_t>(first));
                for (BaseBrick* brick : standing) EXPECT_EQ(brick->Hp(), brick->InitialHp());
                victories = 0;
                for (BaseBrick* brick : standing) {
                    Run(3);
                    EXPECT_EQ(victories, 0);
                    Kill(*brick);
                }
                if (Layout().hasBoss) {
                    Run(3);
                    EXPECT_EQ(victories, 0) << "only the chapter's own boss decides the battle";
                } else {
                    UntilTrue([this] { return victories > 0; }, 3);
                }
                ++battles;
            }
        }
    EXPECT_GT(battles, 40);
}

namespace {

/// Checks that big bricks land on free cells. Nobody shoots, so all earlier bricks are still on the field, and a brick is destroyed only if a big one
/// lands on it.
class LandingTest : public BossTest {
protected:
    LandingTest() {
        StatisticsManager::Instance()->OnBrickDestroy.Add(engine::Callback<BrickType>([this](BrickType type) {
            // Gates disappear by themselves, and bricks with bars break when all their neighbours are of the same kind.
            if (type != BrickType::AddAbilityBrick && type != BrickType::AroundBreakBrick) crushed_.insert(type);
        }));
    }
    void Begin(LevelType type, int level) {
        SceneController::SelectLevel(type, level);
        Game().InitAllInstance();
        Until(StateName::Idle);
        Field().ClearBricksAni();
    }
    /// Plays the rounds up to `last`. Begins a few rounds before it, or earlier if an earlier round brings a brick that never moves.
    void PlayUpTo(int last) {
        constexpr int ROUNDS_BEFORE = 6;
        auto hasWall = [&](int round) { return !std::ranges::all_of(Layout().allEventsRT[static_cast<size_t>(round)], &BrickInfo::canMove); };
        int round = 1;
        while (round <= last - ROUNDS_BEFORE && !hasWall(round)) ++round;
        LevelManager::Instance()->curLayerCount = round - 1;
        for (; round <= last; ++round) {
            Game().SetCurrentRounds(round);
            Character::Instance()->SetPlayerHealth(1000000);
            SettleOnce();
        }
        ExpectFree(last);
    }
    /// Runs all mechanisms of the chapter for some rounds, but stops when a thief gets near the character. The mechanisms must not take hit points
    /// from big bricks.
    void PlayMechanisms() {
        constexpr int ROUNDS = 5, SWITCHES = 3, FAR_ENOUGH = 6;
        auto big = [this] {
            std::vector<BaseBrick*> found;
            std::ranges::copy_if(Field().Bricks(), std::back_inserter(found), [](BaseBrick* brick) { return dynamic_cast<BigBrick*>(brick); });
            return found;
        };
        const auto before = big();
        auto isLeaving = [](const BaseBrick* brick) { return !brick->isBoss() && brick->currRow() > FAR_ENOUGH; };
        for (int type = 0; type < SWITCHES; ++type) EventCenter::EventTrigger(ON_SWITCH_BUTTON_ACTIVE, type);  // starts the clock or the black hole
        EventCenter::EventTrigger(ENTER_INSIDE_WORLD, engine::Vector3());
        for (int round = 0; round < ROUNDS && std::ranges::none_of(before, isLeaving); ++round) {
            BaseLevel::Instance()->OnRoundEnd();
            if (round > 1) BaseLevel::Instance()->InteractiveSwitch();
            EventCenter::EventTrigger(PIPE_MOVEDOWN, 0.5f);
            Character::Instance()->SetPlayerHealth(1000000);
            SettleOnce();
            ASSERT_EQ(big(), before) << Layout().levelName;
            for (const BaseBrick* brick : before)
                EXPECT_EQ(brick->Hp(), brick->InitialHp()) << Layout().levelName << ": " << engine::NameOf(brick->brickType());
        }
        crushed_.clear();  // the mechanisms may destroy small bricks
    }
    void ExpectFree(int round) {
        for (BrickType toy : crushed_) ADD_FAILURE() << Layout().levelName << ", round " << round << ": on a " << engine::NameOf(toy);
        crushed_.clear();
    }

private:
    std::set<BrickType> crushed_;
};

}  // namespace

TEST_F(LandingTest, BigOnesFindFreeGroundInEveryLevel) {
    for (LevelType type : {LevelType::MainLine, LevelType::Challenge})
        for (int level = 0; level < static_cast<int>(SceneController::GetLevels(type).size()); ++level) {
            SceneController::SelectLevel(type, level);
            const SubLevel::SubLevelLayoutConfig layout = Layout();
            std::set<int> bosses, thieves;
            if (layout.hasBoss) bosses.insert(layout.stageSwitchRound);
            if (!layout.victoryBricksRT.empty()) thieves.insert(layout.levelLength);
            for (int round = 1; round <= layout.levelLength; ++round) {
                if (layout.allHintTextRT[static_cast<size_t>(round)] == TishiType::Boss) bosses.insert(round);
                if (layout.victoryQueryListRT.empty()) continue;
                // The thief comes when the goal is reached, which can be in any round. A frozen brick could then be in its way.
                for (const BrickInfo& brick : layout.allBricksRT[static_cast<size_t>(round)])
                    if (brick.debuffType == DebuffType::Freezing && brick.col == layout.victoryBricksRT[0].col) thieves.insert(round + 1);
            }
            for (int round : bosses) {
                Begin(type, level);
                PlayUpTo(round);
                PlayMechanisms();
            }
            for (int round : thieves) {
                Begin(type, level);
                Layout().victoryQueryListRT.clear();
                Layout().levelLength = round;
                PlayUpTo(round);
                PlayMechanisms();
            }
        }
}

TEST_F(LandingTest, BigOnesFindFreeGroundOnEveryEndlessMap) {
    Begin(LevelType::Endless, 0);
    for (int map = 0; map < static_cast<int>(SubLevelConfig::Get().allEndlessMap.size()); ++map)
        for (int group : {5 * map, 5 * map + 4}) {  // the first group changes the map, the last one brings the big bricks
            Layout().run.endlessGroupCntRT = std::max(group - 1, 0);
            Field().ClearBricksAni();
            SettleOnce();
            EXPECT_EQ(std::ranges::any_of(Field().Bricks(), &BaseBrick::isBoss), group % 5 == 4) << group;
            ExpectFree(group);
            if (group % 5 == 4) PlayMechanisms();
        }
}
