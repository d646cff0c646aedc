// The first chapter: its portals, its pipe, and the two valves that are its boss.

#include "archive/SceneController.h"
#include "battle/MessageControl.h"
#include "battle/SightingLine.h"
#include "battle/UniversalGuide.h"
#include "battle/combat/CameraManager.h"
#include "battle/levels/Level1.h"
#include "battle/levels/SubLevelConfig.h"
#include "core/EventConst.h"
#include "core/GeometryUtil.h"
#include "core/PanelPort.h"
#include "support/battle/BattleTest.h"

using namespace Vantorel;
using engine::Vector2;
using SubLevel::BossSkill, SubLevel::ColorGroup, SubLevel::PipePortalRTGroup, SubLevel::PortalPosition, SubLevel::PortalType;

namespace {

class Chapter1 : public test::BattleTest {
protected:
    Level1& Level() { return *LevelManager::Instance()->GetLevel<Level1>(); }
    SubLevel::SpecialEventInfo& Event(int later = 0) { return Layout().allSpecialRT.at(static_cast<size_t>(Game().CurrentRounds() + later)); }
    int Pending() { return LevelManager::Instance()->remainEvent.n() + Field().remainEvent.n(); }

    /// Returns an arrangement in which the two uppermost portals lead to each other.
    static PipePortalRTGroup Pair(float offset = 0.5f) {
        PipePortalRTGroup pair;
        pair.update = true;
        pair.left1 = {PortalType::InAndOut, offset, PortalPosition::Right_1, ColorGroup::Group_1};
        pair.right1 = {PortalType::InAndOut, -offset, PortalPosition::Left_1, ColorGroup::Group_1};
        return pair;
    }
    using Line = std::vector<std::pair<Vector2, Vector2>>;
    /// Aims at this angle, and returns the start and the end of each stretch of the aiming line.
    Line Aim(float angle) {
        InputManager::Instance()->FakeShootRay(angle);
        EventCenter::EventTrigger(START_AIM);
        Step();
        Line shown;
        for (auto& line : SightingLine::Instance()->m_Lines)
            if (line->points.size() == 2) shown.emplace_back(line->points[0].XY(), line->points[1].XY());
        EventCenter::EventTrigger(END_AIM);
        return shown;
    }
    void Arrange(const PipePortalRTGroup& portals) {
        Event().pipePortal = portals;
        Level().OnRoundEnd();
        UntilTrue([&] { return Pending() == 0; }, 5);
    }
    void BringBoss() {
        Level().stageSwitchRound = 1;
        Level().CheckBossGenerate(1);
        UntilTrue([&] { return Pending() == 0; }, 5);
    }
    void Wait(float seconds) {
        for (float time = 0; time < seconds; time += 1.0f / 60) Step();
    }
};

float DistanceTo(const std::vector<std::pair<Vector2, Vector2>>& pieces, Vector2 point) {
    float best = 1000;
    for (auto [start, end] : pieces) {
        Vector2 way = end - start;
        float share = way.SquaredLength() > 0 ? engine::Clamp(engine::Dot(point - start, way) / way.SquaredLength(), 0.0f, 1.0f) : 0;
        best = std::min(best, (start + way * share - point).Length());
    }
    return best;
}

}  // namespace

TEST_F(Chapter1, ABallFliesThroughPortalsAsTheAimingLineShows) {
    Arrange(Pair());
    Line shown = Aim(-19.6f);
    ASSERT_EQ(shown.size(), 2u) << "a portal counts as one of two rebounds";
    EXPECT_GT(shown[1].first.x, 2.5f) << "out at the other side";

    Shoot(1, -19.6f);
    UntilTrue([&] { return !Balls().Balls().empty(); }, 5);
    engine::Ref<BaseBall> ball = Balls().Balls().front();
    bool hasCrossed = false;
    for (Vector2 last = ball->GetTransform().Position().XY(); ball && last.y < 5; Step()) {
        Vector2 place = ball->GetTransform().Position().XY();
        hasCrossed |= place.x - last.x > 5;
        if (!hasCrossed || place.y < shown[1].second.y) EXPECT_LT(DistanceTo(shown, place), 0.2f) << place.x << ", " << place.y;
        if (hasCrossed && place.y > shown[1].second.y) break;
        last = place;
    }
    EXPECT_TRUE(hasCrossed);
}

TEST_F(Chapter1, AFingerPointsAtTheFirstPortal) {
    const engine::Object& spot = *UniversalGuide::Instance()->guide;
    Arrange(Pair());
    UntilTrue([&] { return spot.IsActive(); }, 1);
    Wait(0.5f);
    engine::Vector3 finger = spot.FindChild("Finger")->GetTransform().Position();
    EXPECT_LT((finger - spot.GetTransform().Position()).Length(), 1.5f) << finger.x << ", " << finger.y;

    Game().InitAllInstance();
    Until(StateName::Idle);
    EXPECT_FALSE(spot.IsActive()) << "the portal is closed again";
}

TEST_F(Chapter1, ABallLeavesAPortalAsItWentIn) {
    Arrange(Pair());
    Shoot(1);
    UntilTrue([&] { return !Balls().Balls().empty(); }, 5);
    BaseBall& ball = *Balls().Balls().front();
    for (int i = 0; i < 100; ++i) {
        // The ball flies into the lower edge of the portal's mouth. At some angles it meets the wall, too, in the same physics step.
        ball.Init(false, ElementType::None, nullptr);
        ball.SetVelocity(GeometryUtil::RotateDirection({0, 12}, -10 - static_cast<float>(i) / 2));
        ball.GetTransform().SetPosition(Vector2{-3.3f, 2.5f} - ball.Velocity().Normalized() * 0.5f);
        Vector2 before;
        UntilTrue(
            [&] {
                if (ball.Position().x > 1) return true;
                before = ball.Velocity();
                return false;
            },
            0.5f);
        ASSERT_GT(engine::Dot(ball.Velocity().Normalized(), before.Normalized()), 0.999f) << i;
        Wait(0.12f);  // after a passage, portals ignore the ball for a moment
    }
}

TEST_F(Chapter1, ABallThatFliesLevelThroughTwoPortalsComesHome) {
    Arrange(Pair());
    Shoot(1);
    UntilTrue([&] { return !Balls().Balls().empty(); }, 5);
    BaseBall& ball = *Balls().Balls().front();
    ball.GetTransform().SetPosition({0, 3});
    ball.SetVelocity({-12, 0});
    UntilTrue([&] { return Balls().Balls().empty(); }, 60);
}

TEST_F(Chapter1, PortalsLetABallGoThatMeetsNothingElse) {
    PipePortalRTGroup circle;  // a loop: into an upper portal, out of the lower one on the other side, and up again
    circle.update = true;
    circle.left1 = {PortalType::In, 0.5f, PortalPosition::Right_3, ColorGroup::Group_1};
    circle.right1 = {PortalType::In, -0.5f, PortalPosition::Left_3, ColorGroup::Group_2};
    circle.left3.offset = 0.5f;
    circle.right3.offset = -0.5f;
    Arrange(circle);
    Shoot(1, 60);
    UntilTrue([&] { return !Balls().Balls().empty(); }, 5);
    BaseBall& ball = *Balls().Balls().front();
    ball.GetTransform().SetPosition({0, 0});
    ball.SetVelocity(GeometryUtil::RotateDirection({0, 12}, -51));
    int passages = 0;
    Vector2 last = ball.Position();
    UntilTrue(
        [&] {
            passages += (ball.Position() - last).Length() > 3;
            last = ball.Position();
            return Balls().Balls().empty();
        },
        20);
    EXPECT_GT(passages, 2);
    EXPECT_LE(passages, 6);
}

TEST_F(Chapter1, TheAimingLineFliesPastSuctionAsBallsDo) {
    PipePortalRTGroup pair = Pair();
    pair.inhale = true;
    Arrange(pair);
    for (int i = 0; i < 100; ++i) {
        float angle = static_cast<float>(i) * 0.9f - 45;
        Line shown = Aim(angle);
        Shoot(1, angle);
        UntilTrue([&] { return !Balls().Balls().empty(); }, 5);
        engine::Ref<BaseBall> ball = Balls().Balls().front();
        // Follows the ball only until its second bounce. Shots at other angles test the stretches after it.
        Vector2 end = shown[std::min<size_t>(1, shown.size() - 1)].second;
        for (float time = 0; ball && engine::Distance(ball->Position(), end) > 0.3f && time < 3; time += 1.0f / 60, Step())
            ASSERT_LT(DistanceTo(shown, ball->Position()), 0.2f) << angle << " degrees: " << ball->Position().x << ", " << ball->Position().y;
        Balls().CollectAllBalls();
        Until(StateName::Idle);
    }
}

TEST_F(Chapter1, TheAimingLineSeesPortalsCloseDuringTheAim) {
    Arrange(Pair());
    InputManager::Instance()->FakeShootRay(-19.6f);
    EventCenter::EventTrigger(START_AIM);
    Step();
    auto second = [] { return SightingLine::Instance()->m_Lines[1]->points.at(0).x; };
    EXPECT_GT(second(), 2);
    Arrange(Pair(0));
    PipePortalRTGroup closed;
    closed.update = true;
    Arrange(closed);
    EXPECT_LT(second(), 0) << "it rebounds";
    EventCenter::EventTrigger(END_AIM);
}

TEST_F(Chapter1, TheAimingLineSeesTerrainThatHasTurned) {
    auto& bar = Make(R"({ "layer": "Wall", "position": [0, 0, 0], "components": { "BoxCollider": { "size": [3, 0.2], "restitution": 1 } } })");
    bar.SetParent(&Level().GetObject());
    const auto lying = Aim(0);
    ASSERT_GT(lying.size(), 0u);
    bar.GetTransform().SetLocalAngle(90);
    EXPECT_NE(Aim(0).front().second.y, lying.front().second.y);
}

TEST_F(Chapter1, APortalLeavesTheCellsOfABigBrickTaken) {
    BrickInfo info(BrickType::TreeBossBrick, 4, 2, 99);
    info.scale = {3, 3, 1};
    Put(info);
    Arrange(Pair(0));
    for (int col = 1; col <= 3; ++col) EXPECT_FALSE(Field().CanEnter(4, col)) << col;
}

TEST_F(Chapter1, ItsBossComesInGeneratedLevelsToo) {
    LevelManager::Instance()->subLevelMode = false;
    Game().InitAllInstance();
    Until(StateName::Idle);
    Game().SetCurrentRounds(19);
    SettleOnce();
    EXPECT_FALSE(Level().HasStageSwitched());
    Game().SetCurrentRounds(20);
    SettleOnce();
    EXPECT_TRUE(Level().HasStageSwitched());
    Level().valveBrick1->OnDie();
    EXPECT_FALSE(Level().CanInteractiveUse() && Field().remainEvent.n() == 0) << "the other one answers with a skill";
}

TEST_F(Chapter1, ThePlayerShootsWhenItsBossHasArrived) {
    BringBoss();
    float arrived = Level().valveBrick1->Center().y;
    Wait(1);
    EXPECT_FLOAT_EQ(Level().valveBrick1->Center().y, arrived);
}

TEST_F(Chapter1, ItsBossActsWhereThePlayerSeesIt) {
    auto size = [] { return CameraManager::Instance()->GetMainSize(); };
    float normal = size();
    Event().pipeBoss.useSkill = BossSkill::Skill_1;  // as in a battle that is continued in such a round
    Level().stageSwitchRound = 1;
    Level().CheckBossGenerate(1);
    UntilTrue([&] { return size() < normal; }, 10);
    EXPECT_LT(Level().valveBrick1->Center().y, normal);
}

TEST_F(Chapter1, APortalThatComesOutBreaksBricksAndKeepsItsCell) {
    Put(BrickType::SimpleBrick, 4, 1);
    BaseBrick& neighbour = Put(BrickType::SimpleBrick, 4, 2);
    Arrange(Pair(0));
    EXPECT_EQ(Field().Bricks().size(), 2u) << "in the wall it touches nothing";
    Arrange(Pair(1));
    Wait(0.5f);
    ASSERT_EQ(Field().Bricks().size(), 1u);
    EXPECT_EQ(Field().Bricks()[0], &neighbour);
    EXPECT_FALSE(Field().CanEnter(4, 1));
    Arrange(Pair(0));
    EXPECT_TRUE(Field().CanEnter(4, 1));
}

TEST_F(Chapter1, PortalsAndPipeMoveBigOnesAside) {
    BrickInfo boss(BrickType::TreeBossBrick, 4, 2, 99);
    boss.scale = {3, 3, 1};
    Put(boss);
    Put(BrickType::VictoryBrick, 4, 7, 99);
    Put(BrickType::VictoryBrick, 7, 4, 99);
    auto expectUnhurtOnOpenGround = [&](const char* beside) {
        ASSERT_EQ(Field().Bricks().size(), 3u) << beside;
        for (BaseBrick* brick : Field().Bricks()) {
            EXPECT_EQ(brick->Hp(), 99) << beside;
            int reach = brick->isBoss();
            for (int row = -reach; row <= reach; ++row)
                for (int col = -reach; col <= reach; ++col) EXPECT_FALSE(Field().IsClosed(brick->currRow() + row, brick->currCol() + col)) << beside;
            EXPECT_LT((brick->Center() - BrickManager::GetPositionByCoordinates(brick->currCol(), brick->currRow())).Length(), 0.01f) << beside;
        }
    };
    Arrange(Pair(1));
    Wait(1);
    expectUnhurtOnOpenGround("portals");
    EventCenter::EventTrigger(PIPE_MOVEDOWN, 3.0f);
    Wait(2);
    expectUnhurtOnOpenGround("the pipe");
    EXPECT_FALSE(Game().isVictory());
}

TEST_F(Chapter1, SuctionDrawsInWhatWouldFlyPast) {
    for (bool inhales : {false, true}) {
        PipePortalRTGroup pair = Pair();
        pair.inhale = inhales;
        Arrange(pair);
        Shoot(1);
        UntilTrue([&] { return !Balls().Balls().empty(); }, 5);
        BaseBall& ball = *Balls().Balls().front();
        ball.GetTransform().SetPosition({0, 3.7f});
        ball.GetObject().Get<engine::Body>()->SetVelocity({-12, 0});
        Wait(0.35f);
        EXPECT_EQ(ball.GetTransform().Position().x > 0, inhales);
        Until(StateName::Idle);
    }
}

TEST_F(Chapter1, TheAimingLineReboundsBesideClosedPortalsAndBendsIntoSuction) {
    Line closed = Aim(-22.7f);
    ASSERT_GE(closed.size(), 2u);
    EXPECT_GT(closed[1].second.y, 6) << "the portal there is no rebound of its own";

    PipePortalRTGroup pair = Pair();
    std::swap(pair.left1, pair.left3);
    pair.left3.link = PortalPosition::Right_1;
    pair.right1.link = PortalPosition::Left_3;
    pair.inhale = true;
    Arrange(pair);
    Line shown = Aim(-31.3f);
    ASSERT_GE(shown.size(), 3u);
    EXPECT_GT(shown[2].first.x, 2) << "out at the other side";
    Shoot(1, -31.3f);
    UntilTrue([&] { return !Balls().Balls().empty(); }, 5);
    const engine::Transform& ball = Balls().Balls().front()->GetTransform();
    for (; ball.Position().x < 1; Step()) EXPECT_LT(DistanceTo(shown, ball.Position().XY()), 0.3f) << ball.Position().x << ", " << ball.Position().y;
}

TEST_F(Chapter1, APortalThatIsCalledBackMidwayStandsRightAndBreaksBricks) {
    engine::Transform& scenery = Level().shakeBackGroundList.at(0)->GetTransform();
    engine::Vector3 rest = scenery.Position();
    Level().InteractiveSwitch();
    Wait(0.3f);
    Portal& portal = *Level().portalList[0];
    EXPECT_FALSE(portal.breaker->IsActive());
    portal.ShrinkPortal();
    Wait(0.6f);
    EXPECT_TRUE(portal.breaker->IsActive());
    EXPECT_NEAR(portal.GetTransform().Position().x, -3.86f, 0.001f);
    Wait(1);
    EXPECT_LT((scenery.Position() - rest).Length(), 0.001f) << "all portals shook it";
}

TEST_F(Chapter1, SkillDeathPropAndRoundEndLeaveNothingPending) {
    BringBoss();
    Event().pipeBoss.useSkill = BossSkill::Skill_1;
    Level().DoBossAction();
    Wait(0.3f);
    EXPECT_GT(Pending(), 0) << "the turn waits for the skill";
    Level().valveBrick1->OnDie();
    EXPECT_GE(Game().ChooseSkillCount(), 1);
    Wait(0.5f);
    Level().InteractiveSwitch();
    Event(1).pipePortal = Pair();
    UntilTrue([&] { return Pending() == 0; }, 10);
    Shoot(1);
    Until(StateName::BossAction);
    Until(StateName::Idle);
    EXPECT_EQ(Pending(), 0);
    EXPECT_TRUE(Level().CanInteractiveUse());
    for (size_t i = 0; i < Level().portalList.size(); ++i) EXPECT_EQ(Level().portalList[i]->mouth->exit != nullptr, i < 2) << "portal " << i;

    Level().valveBrick2->OnDie();
    EXPECT_TRUE(Game().isVictory());
}

TEST_F(Chapter1, TheViewGoesBackWhenTheLastValveDiesDuringASkill) {
    auto size = [] { return CameraManager::Instance()->GetMainSize(); };
    float normal = size();
    BringBoss();
    Event().pipeBoss.useSkill = BossSkill::Skill_1;
    Level().DoBossAction();
    Wait(0.3f);
    EXPECT_LT(size(), normal);
    const engine::Color& mask = EffectManager::Instance()->screenMask->color;
    const float darkness = mask.a;
    for (auto& valve : {Level().valveBrick1, Level().valveBrick2}) BrickManager::Instance()->DestroyBrick(valve.Get());
    Step();
    EXPECT_GE(mask.a, darkness) << "the skill has darkened the screen, which must not flash up";
    Wait(0.5f);
    ASSERT_TRUE(Level().valveBrick2) << "the last one dies in a close-up";
    EXPECT_EQ(Level().valveBrick2->mainSprite->sprite, engine::Load<engine::Sprite>("bosses/valve_hurt"));
    EXPECT_GT(mask.a, 0.1f) << "for which the screen is dark";
    Wait(2);
    EXPECT_EQ(mask.a, 0);
    EXPECT_FALSE(Level().valveBrick2);
    EXPECT_FLOAT_EQ(size(), normal);
}

TEST_F(Chapter1, TheBattleGoesOnWhenAGuardDiesDuringASkill) {
    BringBoss();
    BaseBrick& guard = Put(BrickType::VexarBossBrick, 5, 2);
    Event().pipeBoss.useSkill = BossSkill::Skill_1;
    Level().DoBossAction();
    Wait(0.3f);
    BrickManager::Instance()->DestroyBrick(&guard);
    Wait(0.5f);
    EXPECT_LT(engine::Time::Scale(), 0.1f) << "he dies in slow motion";
    Wait(1);
    EXPECT_EQ(engine::Time::Scale(), 1);
    for (int frame = 0; frame < 90; ++frame) {
        Step();
        ASSERT_LT(EffectManager::Instance()->Darkness(), 0.01f) << "his death has lit the screen before the skill ends";
    }
}

TEST_F(Chapter1, ThePlayersPortalsLastOneVolleyAndGiveWayToTheBoss) {
    Level().InteractiveSwitch();
    EXPECT_FALSE(Level().CanInteractiveUse()) << "they are open";
    UntilTrue([&] { return Pending() == 0; }, 5);
    Level().OnRoundEnd();
    Level().skillOnDie = BossSkill::Skill_2;
    BringBoss();
    Level().valveBrick1->OnDie();
    Run(2);
    EXPECT_EQ(Level().portalList[2]->mouth->exit, nullptr) << "the boss opens other ones";
    EXPECT_FALSE(Level().CanInteractiveUse()) << "as strong as the player's";
}

TEST_F(Chapter1, BricksLieOverAPortalThatClosesDuringASkill) {
    BringBoss();
    Shoot(1);
    UntilTrue([&] { return !Balls().Balls().empty() && Balls().Balls().front()->PreVelocity().y < 0; }, 5);  // it lands before the skill ends
    Level().skillHpThreshold = {1, BossSkill::Skill_1};
    auto hit = Hit(*Level().valveBrick1);
    Level().valveBrick1->SetDamage(1, hit, 1);
    const Portal& portal = *Level().portalList[0];
    UntilTrue([&] { return portal.ring->sortingLayer == engine::SortingLayer::UIEffect && portal.mouth->exit; }, 1);
    Until(StateName::Idle);
    EXPECT_FALSE(portal.mouth->exit);
    EXPECT_EQ(portal.ring->sortingLayer, engine::SortingLayer::Default);
}

TEST_F(Chapter1, ThePortalsOfTheBossStayWhileThePlayerAimsAndForHisShot) {
    BringBoss();
    Event().pipeBoss.useSkill = BossSkill::Skill_1;
    SettleOnce();
    Event().pipeBoss.useSkill = BossSkill::None;
    auto isOpen = [this] { return Level().portalList[0]->mouth->exit != nullptr; };
    ASSERT_TRUE(isOpen());
    Wait(SubLevelConfig::Get().pipeBossSkill[1].duration);
    EXPECT_TRUE(isOpen()) << "he may take his time";
    Shoot(1);
    UntilTrue([&] { return !Balls().Balls().empty(); }, 5);
    for (; !Balls().Balls().empty(); Step()) ASSERT_TRUE(isOpen());
    Until(StateName::Idle);
    EXPECT_FALSE(isOpen());
}

TEST_F(Chapter1, AWeakerSkillOfTheBossWaitsForTheTimeOfItsPortals) {
    BringBoss();
    Event().pipeBoss.useSkill = BossSkill::Skill_2;
    SettleOnce();
    auto showsWeakerSkill = [this] {
        Event(1).pipeBoss.useSkill = BossSkill::Skill_1;
        Shoot(1);
        Until(StateName::BossAction);
        Until(StateName::Idle);
        return Level().portalList[0]->mouth->exit == Level().portalList[1]->mouth;
    };
    EXPECT_FALSE(showsWeakerSkill());
    Wait(SubLevelConfig::Get().pipeBossSkill[2].duration);
    EXPECT_TRUE(showsWeakerSkill());
}

TEST_F(Chapter1, ThePortalsOfTheBossStayWhileThePlayerPicksABuff) {
    struct Menu final : PanelPort {
        bool isOpen = false;
        bool OpenUI(std::string_view id, std::shared_ptr<BaseInfo>) override { return id == PanelIds::CHOOSE_SKILL_PANEL && (isOpen = true); }
        bool IsActive(std::string_view id) override { return id == PanelIds::CHOOSE_SKILL_PANEL && isOpen; }
        void Tell(std::string_view, PanelRequest request) override { isOpen &= request != PanelRequest::Hide; }
        Menu() { Install(this); }
        ~Menu() override { Install(nullptr); }
    } menu;
    BringBoss();
    Level().skillOnDie = BossSkill::Skill_3;
    Shoot(1);
    Game().OfferBuff();
    UntilTrue([&] { return menu.isOpen; }, 10);
    Level().valveBrick1->OnDie();
    Wait(SubLevelConfig::Get().pipeBossSkill[3].duration + 1);
    MessageControl::Instance()->CloseChooseSkillMenu();
    Until(StateName::Idle);
    EXPECT_NE(Level().portalList[2]->mouth->exit, nullptr);
}

TEST_F(Chapter1, ValveDamageReleasesASkillAtEachThreshold) {
    BringBoss();
    Level().skillHpThreshold = {2, BossSkill::Skill_1};
    auto hit = Hit(*Level().valveBrick1);
    Level().valveBrick1->SetDamage(1, hit, 1);
    EXPECT_EQ(Field().remainEvent.n(), 0);
    Level().valveBrick1->SetDamage(1, hit, 1);
    EXPECT_EQ(Field().remainEvent.n(), 1) << "a skill runs";
}

TEST_F(Chapter1, AValveLosesFewHitPointsAndShowsHowMany) {
    BringBoss();
    ValveBrick& valve = *Level().valveBrick1;
    float before = valve.Hp();
    auto hit = Hit(valve);
    valve.SetDamage(100, hit, 1);
    Step(3);
    EXPECT_FLOAT_EQ(before - valve.Hp(), 3);
    std::string shown;
    for (engine::Object* root : engine::AllRoots())
        for (auto* number : root->GetAllInChildren<engine::TextRenderer>())
            if (number->GetObject().Name() == "Number") shown += number->text;
    EXPECT_EQ(shown, "30") << "3, shown ten times larger";
}

TEST_F(Chapter1, NoBrickStandsBehindTheValve) {
    EXPECT_FALSE(Field().CanEnter(1, 4));
    Put(BrickType::SimpleBrick, 2, 4);
    for (int hit = 0; hit < 10; ++hit) EventCenter::EventTrigger(PIPE_MOVEDOWN, 0.01f);
    Wait(0.5f);
    EXPECT_EQ(Field().Bricks().size(), 1u) << "it hangs above the field";
    for (int hit = 0; hit < 20; ++hit) EventCenter::EventTrigger(PIPE_MOVEDOWN, 0.01f);
    Wait(0.5f);
    EXPECT_TRUE(Field().Bricks().empty());
    EXPECT_FALSE(Field().CanEnter(2, 4));
    EXPECT_TRUE(Field().CanEnter(3, 4));
}

TEST_F(Chapter1, ThePipeWinsAtTheBottomAndKeepsItsColumnFree) {
    Put(BrickType::AddAbilityBrick, 2, 4);
    EventCenter::EventTrigger(PIPE_MOVEDOWN, 1.0f);
    Wait(0.5f);
    EXPECT_TRUE(Field().Bricks().empty()) << "the pipe spares nothing";
    EXPECT_FALSE(Game().isVictory());
    EXPECT_FALSE(Field().CanEnter(2, 4));
    EXPECT_TRUE(Field().CanEnter(2, 3));
    BringBoss();
    EXPECT_TRUE(Field().CanEnter(2, 4)) << "the boss has lifted the pipe";
    EventCenter::EventTrigger(PIPE_MOVEDOWN, 4.0f);
    Wait(0.5f);
    EXPECT_TRUE(Game().isVictory());
}

TEST_F(Chapter1, ThePipeWinsAChallengeButNoRun) {
    for (LevelType type : {LevelType::Endless, LevelType::Bonus, LevelType::Challenge}) {
        SceneController::SelectLevel(type, 0);
        EventCenter::EventTrigger(PIPE_MOVEDOWN, 4.0f);
        Wait(0.5f);
        EXPECT_EQ(Game().isVictory(), type == LevelType::Challenge) << engine::NameOf(type);
    }
}
