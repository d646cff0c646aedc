#include "levels/BaseLevel.h"

#include "archive/SoundManager.h"
#include "combat/CameraManager.h"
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
    if (untilSound_ <= 0) {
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
