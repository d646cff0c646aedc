#include "battle/levels/BaseLevel.h"

#include <algorithm>

#include "archive/PanelInfos.h"
#include "archive/SoundManager.h"
#include "battle/GameManager.h"
#include "battle/bricks/LevelBrick.h"
#include "battle/combat/CameraManager.h"
#include "battle/levels/LevelManager.h"
#include "battle/levels/SwitchBlocks.h"
#include "core/PanelPort.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"

namespace Vantorel {

REGISTER_COMPONENT(BaseLevel)
REGISTER_COMPONENT(BackgroundSwitcher)
REGISTER_COMPONENT(ImageLoop)

void BaseLevel::OnFrame() {
    if (!warningSprite) return;
    warningSprite->GetObject().SetActive(isShowWarning_);
    if (!isShowWarning_) return;
    untilSound_ -= engine::Time::Delta();
    if (untilSound_ <= 0 && !PanelPort::Get().HasUIIns(PanelIds::ACCOUNT_PANEL)) {  // no sound over a result or the offer to revive
        untilSound_ = 1;
        SoundManager::Play(DataManager::global().warning);
    }
    float faded = warningSprite->color.a - 2 * engine::Time::Delta();
    warningSprite->color.a = faded > 0 ? faded : 1;
}

void BaseLevel::SetShowWarning(bool show) {
    if (std::exchange(isShowWarning_, show) == show) return;
    auto* cameras = CameraManager::Instance();
    const EffectPair& hint = DataManager::global().dangerHintEffect;
    if (cameras) show ? cameras->BindEffect(hint) : cameras->UnBindEffect(hint.Effect.Get());
}

void BaseLevel::AnnounceBoss() const {
    LevelManager::Instance()->SetBossMusic(true);
    auto banner = std::make_shared<GameTishiInfo>(TishiType::Boss, 2.0f, bossFace.Get());
    static_cast<void>(PanelPort::Get().OpenUI(PanelIds::GAME_TISHI_PANEL, std::move(banner)));  // a banner may be missing
}

// --- A battle that was left ---

LevelRecord BaseLevel::Save() const {
    LevelRecord record;
    record.hasStageSwitched = hasStageSwitched_;
    if (hasStageSwitched_)
        for (const LevelBrick* brick : GetObject().GetAllInChildren<LevelBrick>())
            if (!brick->isDestroyed) record.bosses.Set(brick->GetObject().Name(), brick->Record());
    for (const FieldSwitch* lamp : GetObject().GetAllInChildren<FieldSwitch>()) record.switches.push_back(lamp->pressedIn);
    return record;
}

void BaseLevel::Restore(const LevelRecord& record) {
    auto lamps = GetObject().GetAllInChildren<FieldSwitch>();
    for (size_t i = 0; i < std::min(lamps.size(), record.switches.size()); ++i) lamps[i]->pressedIn = record.switches[i];
    if (record.hasStageSwitched) CheckBossGenerate(GameManager::Instance()->CurrentRounds());
}

std::optional<LevelBrickRecord> BaseLevel::SavedBrick(const std::string& brick) const {
    if (!saved || !saved->hasStageSwitched) return std::nullopt;
    return saved->bosses.Get(brick, {});
}

void BaseLevel::SwitchBackground(int index) {
    for (auto* switcher : GetObject().GetAllInChildren<BackgroundSwitcher>()) switcher->SwitchBackground(index);
}

void BackgroundSwitcher::SwitchBackground(int index) {
    if (index < 0 || index >= static_cast<int>(sprites.size())) return;
    const auto& picture = sprites[static_cast<size_t>(index)];
    if (picture)
        for (auto* part : GetObject().GetAllInChildren<engine::SpriteRenderer>()) part->sprite = picture;
    GetObject().SetActive(picture != nullptr);
}

void ImageLoop::OnFrame() {
    const auto& sprite = GetObject().Get<engine::SpriteRenderer>()->sprite;
    if (!sprite) return;
    float half = sprite->UnitSize().x * GetTransform().Scale().x / 2;
    engine::Vector3 place = GetTransform().Position();
    place.x += speedX * engine::Time::Delta();
    if (place.x >= half / 2) place.x -= half;
    GetTransform().SetPosition(place);
}

}  // namespace Vantorel
