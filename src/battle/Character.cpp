#include "battle/Character.h"

#include <algorithm>

#include "archive/CharacterManager.h"
#include "archive/SaveUtil.h"
#include "archive/SoundManager.h"
#include "archive/UnlockArchive.h"
#include "battle/BallManager.h"
#include "battle/GameData.h"
#include "battle/GameManager.h"
#include "battle/StatisticsManager.h"
#include "battle/bricks/BaseBrick.h"
#include "battle/combat/CameraManager.h"
#include "battle/combat/DamageCalculator.h"
#include "battle/combat/ElementManager.h"
#include "battle/combat/NormalView.h"
#include "battle/levels/LevelManager.h"
#include "core/PanelPort.h"
#include "core/data/DataManager.h"
#include "core/data/ElementTable.h"
#include "core/data/ResourceConfig.h"
#include "engine/scene/Tween.h"

namespace Vantorel {

REGISTER_COMPONENT(Character)

using engine::Vector2, engine::Vector3;

void Character::OnFirstFrame() {
    auto* statistics = StatisticsManager::Instance();
    statistics->OnComboAdd.Add(this, &Character::AddEnergyByCombo);
    statistics->OnBrickKill.Add(this, &Character::AddEnergyByKill);
    statistics->OnCollectProps.Add(this, &Character::AddEnergyByCollectProps);
}

void Character::Init(const GameData* saved) {
    StopRoutines();
    GetObject().SetActive(true);
    GetTransform().SetPosition(initialPosition);
    maxPlayerHealth = initialPlayerHealth = engine::ToInt(DataManager::buffRT->hp);
    if (HpTransform) HpTransform->SetActive(maxPlayerHealth != 1);
    SetPlayerHealth(initialPlayerHealth);
    energy_ = 0;
    evolutionLastRound_ = 0;
    maxEnergy_ = DataManager::props().maxEnergy;
    if (SaveUtil::HasKey(SaveConst::keySkillQuickFull) && SaveUtil::GetBool(SaveConst::keySkillQuickFull)) QuickFull();
    SetCurSkinType(CharacterManager::currSkin());
    SetElement(ElementType::None);
    if (!saved) return;
    GetTransform().SetPosition(initialPosition + Vector2(saved->place, 0));
    energy_ = saved->energy;  // set directly: `SetEvolutionEnergy` would announce full energy once more
    SetElement(saved->characterElement);
    evolutionLastRound_ = saved->evolutionLastRound;
    // Chips and upgrades may have changed the full health since the battle was left. The character still lacks as many points as then: otherwise an
    // unhurt character would count as hurt.
    int change = saved->fullHealth > 0 ? maxPlayerHealth - saved->fullHealth : 0;
    SetPlayerHealth(std::max(saved->health + change, 1));
}

void Character::RestoreEvolution() {
    const BaseElementConfig* config = DataManager::elementTable().GetConfig(element_);
    if (!IsEvolutionState() || !config) return;
    ElementManager::Instance()->usedElement = element_;
    CameraManager::Instance()->BindEffect(config->weatherLoop);
}

void Character::SetPlayerHealth(int health) {
    playerHealth_ = health;
    float share = maxPlayerHealth > 0 ? static_cast<float>(health) / static_cast<float>(maxPlayerHealth) : 0;
    if (HpSlider) HpSlider->GetTransform().SetLocalScale({engine::Clamp01(share), 1, 1});
    if (HpText) HpText->SetText(std::to_string(std::max(health, 0)));
}

void Character::AddPercentHealth(float mul) {
    int heal = engine::ToInt(static_cast<float>(playerHealth_) * mul);
    if (heal < 2) heal = 1;
    heal = std::min(heal, maxPlayerHealth - playerHealth_);
    if (heal <= 0) return;
    SetPlayerHealth(playerHealth_ + heal);
    Vector2 center = curSkin_ ? curSkin_->Center() : GetTransform().Position().XY();
    DataManager::global().clockHealing.Play(center, {0, 1}, {2.5f, 2.5f});
    DamageCalculator::CreatHealNumber(static_cast<float>(heal), 1.15f, center + Vector2(0, 1.2f), false);
}

void Character::Revive() {
    // After a defeat by a thief the player may still have more than half of the health, and keeps it.
    initialPlayerHealth = std::max({maxPlayerHealth / 2, 1, playerHealth_});
    SetPlayerHealth(initialPlayerHealth);
}

void Character::SetCurSkinType(CharacterSkin type) {
    if (curSkin_) engine::Destroy(&curSkin_->GetObject());
    curSkin_ = nullptr;
    const SkinConfig* skin = DataManager::resource().GetConfig(type);
    if (!skin || !skin->prefab) return;
    engine::Object& body = engine::Copy(*skin->prefab, &GetObject());
    body.GetTransform().SetLocalPosition({});
    DrawOnLayer(body, engine::Layer::Character);
    curSkin_ = body.Get<CharacterBaseSkin>();
    if (curSkin_) curSkin_->Init();
}

void Character::MoveCharacter() { WalkTo(curSkin_ ? curSkin_->MemoPos() : 0); }

void Character::WalkTo(float x) {
    constexpr float SPEED = 6;
    if (curSkin_) curSkin_->StartMove();
    float target = engine::Clamp(x, -CharacterBaseSkin::FARTHEST, CharacterBaseSkin::FARTHEST);
    float way = std::abs(GetTransform().Position().x - target);
    engine::MoveAxisTo(GetTransform(), engine::Axis::X, target, way / SPEED)
        .SetEase(engine::Ease::InOutSine)
        .OnComplete([this, hold = LevelManager::Instance()->remainEvent.Take()] {
            if (curSkin_) curSkin_->EndMove();
            BallManager::Instance()->ReportBallsGone();
        });
}

// --- Energy ---

void Character::SetEvolutionEnergy(float energy) {
    if (energy_ < maxEnergy_ && energy >= maxEnergy_) StatisticsManager::Instance()->TriggerEnergyFull();
    energy_ = energy;
}

void Character::AddEvolutionEnergy(float energy) {
    if (evolutionLastRound_ == 0 && UnlockUtil::IsUnlock(ExternalSystem::CharacerSkill))
        SetEvolutionEnergy(energy_ + DataManager::buffRT->energyRate * energy);
}

void Character::QuickFull() {
    SetEvolutionEnergy(std::max(maxEnergy_, energy_));
    evolutionLastRound_ = 0;
}

void Character::AddEnergyByCombo(HitContext& hit) { AddEvolutionEnergy(DataManager::props().energyByCombo * static_cast<float>(hit.comboAdd)); }
void Character::AddEnergyByKill(HitContext& hit, bool) {
    if (hit.brick) AddEvolutionEnergy(DataManager::props().energyByKill * hit.brick->energyDrop);
}
void Character::AddEnergyByCollectProps(BaseBrick& prop) { AddEvolutionEnergy(DataManager::props().energyByProps * prop.energyDrop); }
void Character::AddEnergyByRound() {
    float gain = DataManager::props().energyByRound;
    AddEvolutionEnergy(gain);
    if (maxEnergy_ - energy_ < gain) AddEvolutionEnergy(gain);  // if less than another gain is missing, it is filled up
}

// --- Evolution ---

void Character::SetElement(ElementType element) {
    element_ = element;
    if (curSkin_) curSkin_->SetElement(element);
}

void Character::Evolution(ElementType element) {
    SetEvolutionEnergy(0);
    evolutionLastRound_ = DataManager::props().evolutionLastTime;
    if (element == ElementType::None) element = ElementType::Thunder;
    ElementManager::Instance()->usedElement = element;
    StatisticsManager::Instance()->TriggerCharacterEvolution(element);
    PanelPort::Get().Tell(PanelIds::GAME_PANEL, PanelRequest::Refresh);
    Start(EvolutionShow(element));
}

engine::Routine Character::EvolutionShow(ElementType element) {
    constexpr float SHAKE = 0.5f, BACK = 0.5f;
    auto hold = LevelManager::Instance()->remainEvent.Take();
    auto* effects = EffectManager::Instance();
    auto* cameras = CameraManager::Instance();
    NormalView normal;
    const Vector3 VIEW{0, 0.7f};  // from the character to the middle of the view: the whole figure and the light above it are seen
    constexpr engine::Color CLEAR{0, 0, 0, 0}, DARK{0, 0, 0, 0.7f}, FLASH{1, 1, 1, 0.3f}, WHITE{1, 1, 1, 0};
    auto cover = [effects](const SpriteAniEffectData& animation, engine::Color start) {  // everything but the character
        effects->ScreenMaskEffect(animation, start, 4000, engine::SortingLayer::BackUI);
    };

    // The view closes in on the character.
    if (curSkin_) curSkin_->PrepareReleaseSkill();
    PanelPort::Get().Tell(PanelIds::GAME_PANEL, PanelRequest::HideAll);
    ZoomTo(normal.size() - 4.5f, 1.2f).SetEase(engine::Ease::OutExpo).SetClock(engine::TweenClock::Unscaled);
    engine::MoveTo(cameras->Move->GetTransform(), GetTransform().Position() + VIEW, 1.2f)
        .SetEase(engine::Ease::OutExpo)
        .SetClock(engine::TweenClock::Unscaled);
    cover({.finalColor = DARK, .time = 1.08f, .realTime = true, .ease = engine::Ease::OutExpo}, CLEAR);
    if (const engine::SoundPath* sound = DataManager::global().evolveSound.Find(element)) SoundManager::Play(*sound);
    co_await WaitForSecondsRealtimeWithPaused(1.2f);

    // The character takes on the element.
    if (curSkin_) curSkin_->ReleaseSkillStart();
    SetElement(element);
    DataManager::global().evolutionEffect.GetValue(element).Play(GetTransform().Position().XY());
    effects->ShakeCamera(SHAKE, 1, 20, true, false);
    effects->WaveCamera(GetTransform().Position().XY(), 0.5f);
    co_await WaitForSecondsRealtimeWithPaused(2 * SHAKE);

    // The view goes back to the field. The buttons return and the turn goes on only when it has arrived, because a tap during the move would shoot
    // or buy a power-up.
    normal.Restore(0, BACK, engine::Ease::Unset);
    cover({.finalColor = FLASH, .time = BACK / 4, .realTime = true}, DARK);
    cameras->BindEffect(DataManager::elementTable().GetConfig(element)->weatherLoop);
    if (curSkin_) curSkin_->ReleaseSkillEnd();
    co_await WaitForSecondsRealtimeWithPaused(BACK / 4);
    cover({.finalColor = WHITE, .time = BACK, .realTime = true}, FLASH);
    co_await WaitForSecondsRealtimeWithPaused(BACK * 3 / 4);
    PanelPort::Get().Tell(PanelIds::GAME_PANEL, PanelRequest::Idle);
}

void Character::ExitShooting() {
    AddEnergyByRound();
    if (evolutionLastRound_ > 0 && --evolutionLastRound_ > 0) return;
    SetElement(ElementType::None);
    EndEvolution();
}

void Character::EndEvolution() {
    auto* elements = ElementManager::Instance();
    ElementType ended = std::exchange(elements->usedElement, ElementType::None);
    const BaseElementConfig* config = DataManager::elementTable().GetConfig(ended);
    if (!config) return;
    CameraManager::Instance()->UnBindEffect(config->weatherLoop.Effect.Get());
    CameraManager::Instance()->ShowEffect(config->weatherEnd, 5);
}

}  // namespace Vantorel
