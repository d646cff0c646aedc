#include "panels/battle/ComboComponent.h"

#include "archive/SoundManager.h"
#include "battle/GameManager.h"
#include "battle/StateMachine.h"
#include "battle/bricks/BrickManager.h"
#include "battle/combat/CameraManager.h"
#include "battle/combat/EffectManager.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"

namespace Vantorel {

REGISTER_COMPONENT(ComboComponent)

namespace {

struct Look {
    const char* clip;
    int page;  ///< of the `FController` "comboLevel"
};
constexpr Look COMBO_LOOKS[] = {{"UIComboTempAnim1", 0}, {"UIComboTempAnim2", 1}, {"UIComboTempAnim2", 1}, {"UIComboTempAnim3", 2}};

const Look& LookOf(int level) { return COMBO_LOOKS[std::min(static_cast<size_t>(level), std::size(COMBO_LOOKS) - 1)]; }
const ComboNumberConfig& ConfigOf(int level) { return DataManager::global().comboNumberConfigs[static_cast<size_t>(level)]; }

}  // namespace

void ComboComponent::OnCreated() {
    BasePanel::OnCreated();
    Bind(comboText, "control/CommboValue");
    animation = GetObject().Get<engine::ClipPlayer>();
}

void ComboComponent::Init(std::shared_ptr<BaseInfo> baseInfo) {
    BasePanel::Init(std::move(baseInfo));
    root->SetVisibility(Lumora::EVisibility::Hidden);
}

void ComboComponent::OnFirstFrame() {
    StateMachine::Instance()->OnExit[static_cast<size_t>(StateName::Shooting)].Add(this, &ComboComponent::OnShootingEnd);
}

void ComboComponent::OnRequest(PanelRequest request) {
    if (request == PanelRequest::Refresh) Refresh();
}

void ComboComponent::Refresh() {
    if (StateMachine::Instance()->CurrentState() != StateName::Shooting) return;
    const GameManager& game = *GameManager::Instance();
    int combo = game.CurrentCombo();
    if (lastCombo_ == 0) ChooseSide();
    root->TryChangePage("comboLevel", LookOf(game.CurrentComboLevel()).page, true);
    if (game.CurrentComboLevel() > curLevel_) {
        Rise(game.CurrentComboLevel());
    } else if (combo / 100 != lastCombo_ / 100) {
        SoundManager::Play(ConfigOf(1).comboEffectLoop.Audio);
        Play(LookOf(curLevel_).clip);
        changesLevel_ = true;
    } else if (!changesLevel_ || !animation->IsPlaying()) {
        changesLevel_ = false;
        Play("UIComboTempAnim");
    }
    lastCombo_ = combo;
    comboText->SetText(std::to_string(combo));
    root->SetVisibility(Lumora::EVisibility::SelfHitTestInvisible);
    hiding_.Stop();
    hiding_ = Start(HideLater());
}

void ComboComponent::ChooseSide() {
    constexpr int HIGHEST = 8, COLUMNS = 3;  // of the cells that the counter covers on either side
    const BrickManager& field = *BrickManager::Instance();
    int left = 0, right = 0;
    for (int row = HIGHEST; row <= BrickManager::ROWS; ++row)
        for (int col = 1; col <= COLUMNS; ++col) {
            left += field.WhoStandsOn(row, col) != nullptr;  // a boss counts in each of its cells
            right += field.WhoStandsOn(row, BrickManager::COLUMNS + 1 - col) != nullptr;
        }
    engine::Vector2 place = root->OriginAnchoredPos();
    if (left > right) place.x = -place.x;
    root->SetAnchoredPosition(place);
}

void ComboComponent::Rise(int level) {
    CameraManager& camera = *CameraManager::Instance();
    camera.UnBindEffect(ConfigOf(curLevel_).comboEffectLoop.Effect.Get());
    curLevel_ = level;
    camera.BindEffect(ConfigOf(level).comboEffectLoop);
    if (level > 1) EffectManager::Instance()->ShakeCameraSize(0.15f, -0.7f, false);
    Play(LookOf(level).clip);
    changesLevel_ = true;
}

void ComboComponent::Play(const char* clip) {
    animation->Stop();
    animation->Play(clip);
}

/// Hides the counter after some game time: a pause of the battle delays it.
engine::Routine ComboComponent::HideLater() {
    co_await engine::Seconds(1.5f);
    Play("UIComboStop");
    co_await engine::Seconds(0.5f);
    root->SetVisibility(Lumora::EVisibility::Hidden);
    changesLevel_ = false;
}

void ComboComponent::OnShootingEnd() {
    if (auto* camera = CameraManager::Instance()) {
        camera->UnBindEffect(ConfigOf(curLevel_).comboEffectLoop.Effect.Get());
        camera->BindEffect(ConfigOf(curLevel_).comboEffectEnd);
    }
    changesLevel_ = false;
    curLevel_ = lastCombo_ = 0;
}

}  // namespace Vantorel
