#include "support/battle/BattleTest.h"

#include "archive/EventRecord.h"
#include "archive/SceneController.h"
#include "core/GeometryUtil.h"

namespace test {

using namespace Vantorel;

BattleTest::BattleTest(const engine::EngineSettings& settings) : GameTest(settings) {
    EventRecord::EndFirstTeach();
    SceneController::SelectLevel(LevelType::MainLine, 0);
    engine::MakeObject("Statistics").Add<StatisticsManager>();
    engine::Copy(*engine::Load<engine::Template>("battle/battle"));
    Step();
    auto& layout = Layout();
    layout.allBricksRT.clear();
    layout.allEventsRT.clear();
    layout.victoryBricksRT.clear();
    layout.initSkillCnt = 0;
    Until(StateName::Idle);
}

BattleTest::~BattleTest() { EndEngine(); }

BaseBrick& BattleTest::Put(BrickInfo info) {
    info.isFinalHpExact = true;
    BaseBrick* brick = Field().GenerateBrick(info, false);
    if (!brick) throw std::logic_error("there is no room for the brick");
    return *brick;
}
BaseBrick& BattleTest::Put(BrickType type, int row, int col, float hp) { return Put(BrickInfo(type, row, col, hp)); }

HitContext BattleTest::Hit(BaseBrick& brick, DamageType type) {
    HitContext hit;
    hit.brick = &brick;
    hit.damageType = type;
    hit.hitPoint = hit.gridPoint = brick.Center() - engine::Vector2(0, 0.5f);
    hit.hitDirection = {0, 1};
    return hit;
}

void BattleTest::Shoot(int balls, float angle) {
    Balls().OnAddBallCount(balls - Balls().CurrentBallCount());
    InputManager::Instance()->FakeShootRay(angle);
    StateMachine::Instance()->ChangeState(StateName::Shooting);
}

void BattleTest::UntilTrue(const std::function<bool()>& condition, float seconds) {
    for (float time = 0; time < seconds; time += 1.0f / 60) {
        if (condition()) return;
        Step();
    }
    ADD_FAILURE() << "waited " << seconds << " s in vain; the turn is in " << engine::NameOf(State());
}
void BattleTest::Until(StateName state, float seconds) {
    UntilTrue([&] { return State() == state; }, seconds);
}

void BattleTest::SettleOnce() {
    StateMachine::Instance()->firstSettlement = true;
    StateMachine::Instance()->ChangeState(StateName::BossAction);
    Until(StateName::Idle);
}

}  // namespace test
