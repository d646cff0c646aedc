#include "battle/levels/ClockBoss.h"

#include <algorithm>

#include "archive/SoundManager.h"
#include "battle/GameManager.h"
#include "battle/StateMachine.h"
#include "battle/bricks/BrickManager.h"
#include "battle/levels/Level2.h"
#include "battle/levels/LevelManager.h"
#include "core/EventConst.h"
#include "core/data/DataManager.h"
#include "engine/scene/Tween.h"

namespace Vantorel {

REGISTER_COMPONENT(ClockBoss)

using engine::Vector2Int;

namespace {

/// How far each piece moves when the pieces are pulled apart, as rows and columns.
struct WayOut {
    engine::Ref<ClockBossBrick> ClockBoss::* body;
    Vector2Int step;
};
const WayOut WAYS[] = {{&ClockBoss::left, {-1, -1}}, {&ClockBoss::up, {-1, 1}}, {&ClockBoss::right, {1, 1}}, {&ClockBoss::down, {1, -1}}};

const BrickManager::Offsets AROUND{{-1, -1}, {-1, 0}, {-1, 1}, {0, -1}, {0, 0}, {0, 1}, {1, -1}, {1, 0}, {1, 1}};

void SetColliders(const engine::Object& tree, bool areOn) {
    for (auto* collider : tree.GetAllInChildren<engine::Collider>()) collider->SetEnabled(areOn);
}

}  // namespace

void ClockBoss::OnCreated() {
    constexpr float SKY = 13;
    GetTransform().SetPosition({BrickManager::GetPositionByCoordinates(generateCol, generateRow).x, SKY});
    EventCenter::AddEventListener(SPLIT_BOSS_BODY, this, &ClockBoss::BodySplit);
    EventCenter::AddEventListener(GATHER_BOSS_BODY, this, &ClockBoss::BodyGather);
}

void ClockBoss::OnDestroyed() {
    auto* field = BrickManager::Instance();
    if (!field || !hasArrived_) return;
    field->RemoveObstacle(generateRow, generateCol, nullptr);
    field->PermitBrickGenerate(generateRow, generateCol, AROUND);
}

void ClockBoss::OnFirstFrame() { Start(Arrive()); }

void ClockBoss::OnSolidContact(const engine::Contact& contact) {
    if (contact.otherObject.LayerNumber() == static_cast<int>(engine::Layer::Ball))
        SoundManager::Play(DataManager::brickTable().clockBossBrick.invalidHitAudio.Value());
}

static constexpr float ARRIVAL = 0.5f;  ///< seconds of the boss's fall into the field

/// It drops into the middle of the field, and crushes what stands there.
engine::Routine ClockBoss::Arrive() {
    RemainEvent::Hold hold = std::move(entrance);
    engine::Vector2 place = BrickManager::GetPositionByCoordinates(generateCol, generateRow);
    co_await engine::NextFrame();  // by then the pieces have their hit points, and all colliders are on
    for (const WayOut& way : WAYS)
        if ((this->*way.body)->isSplit()) (this->*way.body)->ArriveOutside(way.step);
    SetPace();
    SetColliders(GetObject(), false);
    engine::MoveTo(GetTransform(), place, ARRIVAL).SetEase(engine::Ease::InQuad);
    TakePointer(place);
    co_await engine::Seconds(ARRIVAL);

    GetTransform().SetPosition(place);
    EffectManager::Instance()->ShakeCamera(1, 1.5f, 20, true, false);
    auto* field = BrickManager::Instance();
    field->DestroyBrick(field->GetBrickByCoordinate(generateRow, generateCol));
    field->AddObstacle(generateRow, generateCol, nullptr);
    field->ForbidBrickGenerate(generateRow, generateCol, AROUND);
    hasArrived_ = true;
    for (const WayOut& way : WAYS) (this->*way.body)->Stand({generateRow, generateCol});
    SetColliders(GetObject(), true);
}

/// Moves the clock's hand from the wall to the boss, in front of its pieces. The wall breaks.
void ClockBoss::TakePointer(engine::Vector2 place) {
    constexpr int TO_THE_FRONT = 11;
    if (!clock) return;
    clock->beenTaken = true;
    engine::ScaleTo(clock->GetTransform(), {1, 1, 1}, ARRIVAL);
    engine::MoveTo(clock->GetTransform(), place, ARRIVAL).OnComplete([this] {
        for (auto* part : clock->GetObject().GetAllInChildren<engine::SpriteRenderer>()) {
            part->color = {1, 1, 1, 1};
            part->order += TO_THE_FRONT;
        }
        if (auto* level = LevelManager::Instance()->GetLevel<Level2>()) level->LevelExplore();
    });
}

// --- Its pieces ---

void ClockBoss::BodySplit() {
    if (!hasArrived_) return;
    SoundManager::Play(DataManager::global().bossClockOpen);
    for (const WayOut& way : WAYS) (this->*way.body)->Shift({generateRow, generateCol}, way.step, true, nullptr);
}

void ClockBoss::BodyGather(RemainEvent* turn) {
    if (!hasArrived_) return;
    if (std::ranges::any_of(WAYS, [this](const WayOut& way) { return !(this->*way.body)->isDestroyed && (this->*way.body)->isSplit(); }))
        SoundManager::Play(DataManager::global().bossClockClose);
    for (const WayOut& way : WAYS) (this->*way.body)->Shift({generateRow, generateCol}, {-way.step.x, -way.step.y}, false, turn->Take());
}

float ClockBoss::GetBossHealth() const {
    float health = 0;
    for (const WayOut& way : WAYS) health += (this->*way.body)->isDestroyed ? 0 : (this->*way.body)->Hp();
    return health;
}

/// Makes the pendulum, the gears and the hand run faster for each piece that the boss has lost.
void ClockBoss::SetPace() {
    constexpr float FASTER = 0.3f;
    auto lost = std::ranges::count_if(WAYS, [this](const WayOut& way) { return (this->*way.body)->isDestroyed; });
    if (auto* level = LevelManager::Instance()->GetLevel<Level2>()) level->bossBreakTimeAdd = FASTER * static_cast<float>(lost);
}

void ClockBoss::OnBodyDestroy() {
    SetPace();
    auto* level = LevelManager::Instance()->GetLevel<Level2>();
    bool isLast = std::ranges::all_of(WAYS, [this](const WayOut& way) { return (this->*way.body)->isDestroyed; });
    if (!isLast || GameManager::Instance()->isVictory()) return;
    SoundManager::Play(DataManager::global().bossClockDie);
    if (face) face->sprite = asleep;
    if (level) level->TweenSpeed(0, 0.5f);
    EventCenter::EventTrigger(GAME_VICTORY);
}

// --- Its skills ---

struct ClockBoss::Skill {
    engine::Color light;
    float warning;  ///< seconds in which the light announces the skill
    void (ClockBoss::*act)();
};

const ClockBoss::Skill* ClockBoss::ChooseSkill() const {
    static const Skill SUMMON{{1, 0.44f, 0.35f}, 2, &ClockBoss::Summon}, HEAL{{1, 0.77f, 0.19f}, 1, &ClockBoss::Heal},
        FALL{{0.44f, 0.88f, 1}, 1, &ClockBoss::Fall};
    auto* field = BrickManager::Instance();
    if (static_cast<int>(field->Bricks().size()) < summonThreshold) return since.summon >= summonRoundsCount ? &SUMMON : nullptr;
    if (since.healing < healingRoundsCount) {
        if (static_cast<int>(field->GetEmptyCoordinates(7).size()) >= summonBricksCount) return &SUMMON;
    } else if (field->HasUnhealthyBrick()) {
        return &HEAL;
    }
    // After a revive nothing hurts the player until his second shot, so the boss doesn't push the bricks before that.
    return since.fall >= fallRoundCount && !StateMachine::Instance()->isFirstAfterRevive ? &FALL : nullptr;
}

void ClockBoss::DoBossAction() {
    if (!hasArrived_ || GameManager::Instance()->isVictory()) return;
    SoundManager::Play(DataManager::global().bossClockOpen);
    ++since.summon, ++since.healing, ++since.fall;
    if (const Skill* skill = ChooseSkill()) Start(Release(*skill));
}

engine::Routine ClockBoss::Release(const Skill& skill) {
    auto hold = LevelManager::Instance()->remainEvent.Take();
    Start(RotatePointer());
    if (light) light->color = skill.light.WithAlpha(0);
    FadeLight(1);
    co_await engine::Seconds(skill.warning);
    (this->*skill.act)();
    FadeLight(0);
}

void ClockBoss::FadeLight(float alpha) {
    constexpr float SECONDS = 0.2f;
    if (light) engine::TweenTo([this] { return light->color.a; }, [this](float now) { light->color.a = now; }, alpha, SECONDS).SetOwner(light.Get());
}

/// Lets pendulum, gears and hand run faster for a moment.
engine::Routine ClockBoss::RotatePointer() {
    auto* level = LevelManager::Instance()->GetLevel<Level2>();
    if (!level) co_return;
    level->TweenSpeed(2, 1);
    co_await engine::Seconds(0.7f);
    EffectManager::Instance()->WaveCamera(GetTransform().Position().XY(), 0.5f);
    level->TweenSpeed(1, 1);
}

void ClockBoss::Summon() {
    since.summon = 0;
    for (int i = 0; i < summonBricksCount; ++i) {
        auto cell = BrickManager::Instance()->GetSummonCoordinate();
        if (!cell) return;
        BrickManager::Instance()->GenerateBrick(
            {BrickType::SimpleBrick, cell->x, cell->y, static_cast<float>(GameManager::Instance()->CurrentRounds())}, true);
    }
}

void ClockBoss::Heal() {
    since.healing = 0;
    BrickManager::Instance()->HealingAllBricks(static_cast<float>(healingPower), 0);
}

void ClockBoss::Fall() {
    since.fall = 0;
    BrickManager::Instance()->BrickNextLine();
}

}  // namespace Vantorel
