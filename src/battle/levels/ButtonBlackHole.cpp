#include "battle/levels/ButtonBlackHole.h"

#include "battle/BaseBall.h"
#include "battle/combat/CameraManager.h"
#include "battle/combat/NormalView.h"
#include "engine/base/Random.h"
#include "engine/scene/Tween.h"

namespace Vantorel {

REGISTER_COMPONENT(ButtonBlackHole)

using engine::Vector3;

void ButtonBlackHole::OnButtonDown(int) {
    if (!std::exchange(isPlaying_, true)) Start(Play());
}

void ButtonBlackHole::OnTriggerContact(const engine::Contact& contact) {
    if (auto* ball = contact.otherObject.Get<BaseBall>(); ball && isGetting_) balls_.Add(*ball);
}

void ButtonBlackHole::OnStep() {
    if (!isGetting_ && !isOuting_) return;
    for (BaseBall* ball : balls_.StillInFlight())
        ball->SetVelocity(isGetting_ ? ball->Velocity() * engine::GameRandom().Range(0.9f, 0.95f)
                                     : ball->Velocity().Normalized() * ball->LaunchVelocity());
}

engine::Routine ButtonBlackHole::Play() {
    constexpr float SMALLEST = 0.1f;
    engine::Transform &hole = GetTransform(), &exit = outPos->GetTransform();
    auto grow = [](engine::Transform& grown, float size, float seconds) { engine::ScaleTo(grown, {size, size, 1}, seconds); };
    auto shake = [this](engine::Transform& shaken, float seconds, float strength, bool fadesOut) {
        engine::ShakePosition(shaken,
                              {.duration = seconds, .strength = Vector3(1, 1, 0) * (strength * shakeStrength), .vibrato = 50, .fadeOut = fadesOut});
    };

    balls_.Clear();
    isGetting_ = true;
    collider->SetEnabled(true);
    hole.SetLocalScale({SMALLEST, SMALLEST, 1});
    grow(hole, maxSize * 0.75f, inTime);
    shake(hole, inTime + waitTime, 1, false);
    co_await engine::Seconds(inTime + waitTime);

    shake(hole, smallTime, 1, true);
    grow(hole, maxSize, smallTime / 2);
    co_await engine::Seconds(smallTime / 2);
    isGetting_ = false;
    collider->SetEnabled(false);
    for (BaseBall* ball : balls_.StillInFlight()) ball->GetObject().SetActive(false);
    grow(hole, SMALLEST, smallTime / 2);
    co_await engine::Seconds(smallTime / 2);

    shake(exit, waitOutTime, 0.5f, false);
    co_await engine::Seconds(waitOutTime);

    NormalView normal;
    shake(exit, outTime0 + outTime1, 1, true);
    grow(exit, 0.5f, outTime0);
    engine::MoveTo(CameraManager::Instance()->Move->GetTransform(), exit.Position() * 0.2f, outTime0);
    ZoomTo(normal.size() - 2, outTime0);
    co_await engine::Seconds(outTime0);

    isOuting_ = true;
    balls_.ThrowOut(exit.Position().XY());
    grow(exit, SMALLEST, outTime1 / 2);
    ZoomTo(normal.size() + 0.8f, outTime1 / 2);
    co_await engine::Seconds(outTime1 / 2);
    normal.Restore(0, outTime1 / 2);
    co_await engine::Seconds(outTime1 / 2);
    isOuting_ = isPlaying_ = false;
}

}  // namespace Vantorel
