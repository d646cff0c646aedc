#include "app/ComboCounter.h"

#include "archive/SoundManager.h"
#include "battle/GameManager.h"
#include "battle/StateMachine.h"
#include "combat/CameraManager.h"
#include "combat/EffectManager.h"
#include "core/EventConst.h"
#include "core/data/DataManager.h"

namespace Vantorel {

REGISTER_COMPONENT(ComboCounter)

void ComboCounter::OnFirstFrame() {
    StateMachine::Instance()->OnExit[static_cast<size_t>(StateName::Shooting)].Add(this, &ComboCounter::OnShootingEnd);
    EventCenter::AddEventListener(ON_GAME_INIT, this, &ComboCounter::OnBattleStart);
}
void ComboCounter::OnDestroyed() { EventCenter::RemoveEventListener(ON_GAME_INIT, this, &ComboCounter::OnBattleStart); }

const ComboNumberConfig& ComboCounter::Config() const { return DataManager::global().comboNumberConfigs[static_cast<size_t>(level_)]; }

void ComboCounter::Refresh() {
    constexpr float STAYS = 1.5f, BUMP = 1.15f, LEAP = 1.8f;
    const GameManager& game = *GameManager::Instance();
    bool isNewHundred = game.CurrentCombo() / 100 != combo_ / 100;
    combo_ = game.CurrentCombo();
    stays_ = STAYS;
    number->GetObject().SetActive(true);

    if (game.CurrentComboLevel() > level_) {
        Rise(game.CurrentComboLevel());
        Pop(LEAP, 0.35f);
    } else if (isNewHundred) {
        SoundManager::Play(DataManager::global().comboNumberConfigs[1].comboEffectLoop.Audio);
        Pop(LEAP, 0.35f);
    } else if (!pop_.IsAlive()) {
        Pop(BUMP, 0.1f);
    }
    number->SetText(std::to_string(combo_));
    number->SetColor(levels.at(static_cast<size_t>(level_)).color);
}

void ComboCounter::Rise(int level) {
    CameraManager& camera = *CameraManager::Instance();
    camera.UnBindEffect(Config().comboEffectLoop.Effect.Get());
    level_ = level;
    camera.BindEffect(Config().comboEffectLoop);
    if (level > 1) EffectManager::Instance()->ShakeCameraSize(0.15f, -0.7f, false);
}

void ComboCounter::Pop(float from, float seconds) {
    engine::Transform& place = number->GetTransform();
    float size = levels.at(static_cast<size_t>(level_)).size;
    pop_.Kill();
    place.SetLocalScale({size * from, size * from, 1});
    pop_ = engine::ScaleTo(place, {size, size, 1}, seconds).SetEase(engine::Ease::OutQuad);
}

void ComboCounter::OnFrame() {
    if (stays_ <= 0) return;
    stays_ -= engine::Time::Delta();
    if (stays_ > 0) return;
    pop_.Kill();
    pop_ = engine::ScaleTo(number->GetTransform(), {0, 0, 1}, 0.3f).SetEase(engine::Ease::InBack).OnComplete([this] {
        number->GetObject().SetActive(false);
    });
}

void ComboCounter::OnShootingEnd() {
    if (auto* camera = CameraManager::Instance()) {
        camera->UnBindEffect(Config().comboEffectLoop.Effect.Get());
        SoundManager::Play(Config().comboEffectEnd.Audio);
    }
    level_ = combo_ = 0;
}

/// It may come in the middle of a shot, which then has no end.
void ComboCounter::OnBattleStart() {
    pop_.Kill();
    number->GetObject().SetActive(false);
    level_ = combo_ = 0;
    stays_ = 0;
}

}  // namespace Vantorel
