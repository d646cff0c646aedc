#include "battle/CharacterSkins.h"

#include <cmath>

#include "battle/InputManager.h"
#include "battle/StateMachine.h"
#include "battle/combat/CameraPasses.h"
#include "core/EventConst.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"
#include "engine/scene/Time.h"

namespace Vantorel {

REGISTER_COMPONENT(DeathSkin)
REGISTER_COMPONENT(TovikSkin)

engine::Vector2 CharacterBaseSkin::Center() const { return GetTransform().Position().XY(); }

void CharacterBaseSkin::OnEnabled() {
    if (auto* turn = StateMachine::Instance()) turn->OnBeforeChangeState.Add(this, &CharacterBaseSkin::OnStateChange);
    EventCenter::AddEventListener(START_SHOOT, this, &CharacterBaseSkin::OnStartShoot);
    EventCenter::AddEventListener(BALL_FALL, this, &CharacterBaseSkin::OnBallFall);
}

void CharacterBaseSkin::OnDisabled() {
    if (auto* turn = StateMachine::Instance()) turn->OnBeforeChangeState.Remove(this, &CharacterBaseSkin::OnStateChange);
    EventCenter::RemoveEventListener(START_SHOOT, this, &CharacterBaseSkin::OnStartShoot);
    EventCenter::RemoveEventListener(BALL_FALL, this, &CharacterBaseSkin::OnBallFall);
}

void CharacterBaseSkin::Init() {
    canMove_ = false;
    pain_.Stop();
    ShowHurt(false);
}

void CharacterBaseSkin::OnHurt() {
    constexpr float SECONDS = 0.8f;
    pain_.Stop();
    ShowHurt(true);
    pain_ = After(SECONDS, [this] { ShowHurt(false); });
}

void CharacterBaseSkin::OnStartShoot() {
    canMove_ = true;
    memoPos_ = GetTransform().Position().x;
}

void CharacterBaseSkin::OnBallFall(float x) {
    if (std::exchange(canMove_, false)) memoPos_ = x;
}

void CharacterBaseSkin::SetElement(ElementType element) {
    for (size_t i = 0; i < elementEffects.size(); ++i)
        if (elementEffects[i]) elementEffects[i]->SetActive(i == static_cast<size_t>(element));
}

void CharacterBaseSkin::ChangeLayerRecursively(engine::Layer layer) { DrawOnLayer(GetObject(), layer); }

void CharacterBaseSkin::ChangeSoringLayer(engine::SortingLayer layer, int order) {
    for (auto* picture : GetObject().GetAllInChildren<engine::Renderer>(engine::Inactive::Included)) {
        picture->sortingLayer = layer;
        picture->order += order;
    }
}

// --- DeathSkin: on bones ---

void DeathSkin::Trigger(std::string_view name) {
    for (const char* trigger : {"Idle", "Aim", "Shoot", "MoveBack", "MoveForward", "MoveEnd", "ShootEnd"}) body->ResetTrigger(trigger);
    body->SetTrigger(name);
}

void DeathSkin::SetFaceRight(bool right) {
    if (std::exchange(faceRight_, right) != right) figure->SetScaleX(right ? 1 : -1);
}

void DeathSkin::Init() {
    CharacterBaseSkin::Init();
    SetFaceRight(true);
    for (const char* state : {"Collecting", "Acting", "Preparing"}) body->SetBool(state, false);
    SetElement(ElementType::None);
}

void DeathSkin::SetElement(ElementType element) {
    CharacterBaseSkin::SetElement(element);
    if (element != ElementType::Thunder && element != ElementType::None) return;  // with the other elements the clothes stay as they are
    figure->ResetSlots();
    static_cast<void>(figure->SetSkin(element == ElementType::Thunder ? "powerUp" : "normal"));
}

void DeathSkin::PrepareReleaseSkill() { body->SetBool("Preparing", true); }
void DeathSkin::ReleaseSkillStart() {
    body->SetBool("Acting", true);
    body->SetBool("Preparing", false);
}
void DeathSkin::ReleaseSkillEnd() { body->SetBool("Acting", false); }
void DeathSkin::SetCollecting(bool flag) { body->SetBool("Collecting", flag); }

void DeathSkin::OnStateChange(StateName, StateName to) {
    if (to == StateName::Aiming) {
        Trigger("Aim");
        RefreshAimState();
    } else if (to == StateName::Shooting || to == StateName::Idle || to == StateName::Cancel) {
        Trigger(to == StateName::Shooting ? "Shoot" : "Idle");
        figure->ReleaseBone();
    }
}

void DeathSkin::StartMove() {
    bool isToTheRight = engine::Clamp(MemoPos(), -FARTHEST, FARTHEST) >= GetTransform().Position().x;
    Trigger(isToTheRight == faceRight_ ? "MoveForward" : "MoveBack");
}

void DeathSkin::RefreshAimState() {
    constexpr float FAR = 15;
    const auto* input = InputManager::Instance();
    if (!input) return;
    const ShootingInfo& ray = input->ShootRay();
    SetFaceRight(ray.direction.x >= 0);
    figure->HoldBone(aimPoint, ray.position + ray.direction * FAR);
    body->SetBool("IsFoco", input->isFoco);
}

void DeathSkin::OnFrame() {
    if (auto* turn = StateMachine::Instance(); turn && turn->CurrentState() == StateName::Aiming) RefreshAimState();
}

// --- TovikSkin: moved by code ---

void TovikSkin::Init() {
    CharacterBaseSkin::Init();
    isWalking_ = isCollecting_ = false;
    kick_ = lean_ = crouch_ = 0;
    Act(Acting::No);
}

void TovikSkin::Act(Acting acting) {
    acting_ = acting;
    ShowMood();
}

void TovikSkin::ShowMood() {
    if (!figure) return;
    figure->sprite = isHurt_ && hurt ? hurt : acting_ == Acting::Gathers ? effort : acting_ == Acting::Cheers ? joy : calm;
}

void TovikSkin::ShowHurt(bool isHurt) {
    isHurt_ = isHurt;
    ShowMood();
}

void TovikSkin::SetElement(ElementType element) {
    CharacterBaseSkin::SetElement(element);
    engine::Color color = DataManager::global().sightingLineColor.GetValue(element);
    if (lamp) lamp->color = color;
    if (glow) glow->color = color.WithAlpha(glow->color.a);
}

void TovikSkin::OnFrame() {
    constexpr float LEANS = 0.35f, KICK_ANGLE = 8, KICK_TIME = 0.12f, LOW = 0.16f, FEET = -1.32f;
    float passed = engine::Time::Delta(), now = engine::Time::Now();
    auto* turn = StateMachine::Instance();
    bool isAiming = turn && (turn->CurrentState() == StateName::Aiming || turn->CurrentState() == StateName::Shooting);
    float aim = isAiming && InputManager::Instance() ? engine::SignedAngle({0, 1}, InputManager::Instance()->ShootRay().direction) : 0;
    lean_ += (aim * LEANS - lean_) * std::min(passed * 12, 1.0f);
    kick_ = std::max(kick_ - passed / KICK_TIME, 0.0f);
    if (cap) {
        float side = lean_ > 0 ? -1.0f : 1.0f;
        cap->GetTransform().SetLocalAngle(lean_ + side * KICK_ANGLE * kick_);
        cap->GetTransform().SetLocalScale({1 + 0.06f * kick_, 1 - 0.1f * kick_, 1});
    }
    if (!body) return;
    bool gathers = acting_ == Acting::Gathers;
    crouch_ += ((gathers ? LOW : 0) - crouch_) * std::min(passed * 8, 1.0f);
    float height = 1 + 0.02f * std::sin(now * engine::PI) - crouch_;
    float hop = isWalking_ ? std::abs(std::sin(now * 16)) * 0.12f : acting_ == Acting::Cheers ? std::abs(std::sin(now * 9)) * 0.2f : 0;
    body->GetTransform().SetLocalScale({2 - height, height, 1});
    body->GetTransform().SetLocalPosition({0, hop + FEET * crouch_});
    body->GetTransform().SetLocalAngle(isWalking_ ? 5 * std::sin(now * 16) : isCollecting_ || gathers ? 2 * std::sin(now * 30) : 0);
}

}  // namespace Vantorel
