#include "panels/battle/StartGameBossHint.h"

#include <cmath>

#include "archive/SoundManager.h"
#include "battle/BallCount.h"
#include "battle/BallManager.h"
#include "battle/Character.h"
#include "battle/StateMachine.h"
#include "battle/combat/EffectManager.h"
#include "battle/levels/LevelManager.h"
#include "core/LogAf.h"
#include "core/data/BrickConfig.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"
#include "engine/scene/Tween.h"

namespace Vantorel {

REGISTER_COMPONENT(StartGameBossHint)

using engine::Ease;

static constexpr float MOVE = 0.7f;

void StartGameBossHint::Init(const HintSetting& setting) {
    BaseHint::Init(setting);
    sprite->sprite = DataManager::brickTable().GetConfig(BrickType::TreeBossBrick)->picture.Value().Value();
    Start(Show());
}

engine::Routine StartGameBossHint::Show() {
    auto hold = LevelManager::Instance()->remainEvent.Take();
    auto countHold = Character::Instance()->GetObject().Get<BallCount>()->pendingChanges.Take();  // the player sees how many balls he loses
    sprite->GetObject().SetActive(false);
    LogAfCommon("loseability");
    co_await engine::Seconds(0.7f);

    SoundManager::Play(DataManager::global().bossFire);
    engine::Transform& place = sprite->GetTransform();
    place.SetPosition(startPos->Position());
    sprite->GetObject().SetActive(true);
    engine::MoveTo(place, playPos->Position(), MOVE).SetEase(Ease::OutElastic);
    co_await engine::Seconds(0.2f);
    EffectManager::Instance()->ShakeCamera(0.3f, 0.5f, 20, true, false);
    co_await engine::Seconds(1);

    co_await Growl();
    co_await Steal();

    bomb->SetActive(false);
    engine::MoveTo(sprite->GetTransform(), endPos->Position(), MOVE).SetEase(Ease::InExpo);
    co_await engine::Seconds(1);
    hold.reset();
    LogAfCommon("guidfinish");
    StateMachine::Instance()->ChangeState(StateName::MoveSettlement);
}

engine::Routine StartGameBossHint::Growl() {
    constexpr int PULSES = 15;
    constexpr engine::Color GONE{1, 1, 1, 0};
    engine::Transform& thrown = ball->GetTransform();
    thrown.SetPosition(playPos->Position());
    engine::Vector2 way = (Character::Instance()->GetTransform().Position() - thrown.Position()).XY();
    thrown.SetAngle(std::atan2(-way.x, way.y) * engine::RADIANS_TO_DEGREES);  // the top of the ball's sprite points forwards
    ball->SetActive(true);
    for (int i = 0; i < PULSES; ++i) {
        if (i % 5 == 0) SoundManager::Play(DataManager::brickTable().treeBoss.skillSound);  // the growl lasts as long as 5 pulses
        EffectManager::Instance()->GenerateSpriteEffect(*sprite, {.zoom = {3, 3, 1}, .finalColor = GONE, .time = 1, .ease = Ease::OutExpo});
        EffectManager::Instance()->ShakeCamera(0.09f, static_cast<float>(i) * 0.03f, 200, false, false);
        co_await engine::Seconds(0.1f);
    }
}

engine::Routine StartGameBossHint::Steal() {
    constexpr engine::Color RED{1, 0, 0, 0.5f};
    engine::Vector3 character = Character::Instance()->GetTransform().Position();
    engine::MoveTo(ball->GetTransform(), character, MOVE).SetEase(Ease::InExpo);
    co_await engine::Seconds(MOVE);
    ball->SetActive(false);
    SoundManager::Play(DataManager::global().hurtSound);
    bomb->GetTransform().SetPosition(character);
    bomb->SetActive(true);
    auto* effects = EffectManager::Instance();
    effects->ShakeCamera(0.8f, 1.2f, 20, true, false);
    effects->ScreenMaskEffect({.finalColor = RED.WithAlpha(0), .time = MOVE}, RED, 0, engine::SortingLayer::FrontUI);
    auto* balls = BallManager::Instance();
    balls->OnAddBallCount(ballsLeft - balls->CurrentBallCount());
    co_await engine::Seconds(1.5f);
}

}  // namespace Vantorel
