#include "panels/battle/SkillButton.h"

#include <utility>

#include "archive/ArchiveUtil.h"
#include "archive/SoundManager.h"
#include "archive/UnlockArchive.h"
#include "archive/tables/Tables.h"
#include "battle/Character.h"
#include "core/Language.h"
#include "core/LogAf.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"
#include "core/data/ResourceConfig.h"
#include "engine/animation/ClipPlayer.h"
#include "panels/GUIConst.h"
#include "panels/UIManager.h"
#include "panels/battle/GamePanel.h"

namespace Vantorel {

REGISTER_COMPONENT(SkillButton)

void SkillButton::OnCreated() { self = GetObject().Get<Lumora::UButton>(); }

void SkillButton::InitAsGameSkill() {
    InitIcon();
    SetLock(!UnlockUtil::IsUnlock(ExternalSystem::CharacerSkill));
    self->onClick.SetListener(this, &SkillButton::OnClickInGame);
    CheckGuide();
}

void SkillButton::InitIcon() {
    const CharacterSkillConfig* skill =
        DataManager::resource().characterSkillInfo.Find(static_cast<CharacterSkill>(ArchiveUtil::Skill().currentSelect));
    if (!skill) return;
    empty->SetSprite(skill->Icon.Get());
    full->SetSprite(skill->IconInGame.Get());
}

void SkillButton::SetLock(bool isLocked) {
    isLock_ = isLocked;
    self->TryChangePage("lock", isLocked);
}

void SkillButton::SetEnergy(float rate) {
    bool wasFull = std::exchange(isFull_, rate >= 1);
    if (isFull_ && !wasFull) SoundManager::Play(DataManager::global().skillFull);
    if (!isFull_) progress->SetFillAmount(rate);
    if (isFull_ != wasFull) self->TryChangePage("energy", isFull_);
    auto* clips = GetObject().Get<engine::ClipPlayer>();  // a button that was hidden has restarted its first clip
    if (clips && clips->IsPlaying("full") != isFull_) clips->Play(isFull_ ? "full" : "charging");
}

void SkillButton::CheckGuide() {
    const auto& features = Tb::Inst().SystemUnlockEntryTb;
    const auto& use = features.Get(ExternalSystem::CharacterSkillUse);
    if (use.NeedStartGuide() && !use.IsGuiding()) {
        use.CheckAndUnlock();
        use.StartGuide();
    }
    features.Get(ExternalSystem::CharacerSkill).CheckAndUnlock();
    if (isLock_ == UnlockUtil::IsUnlock(ExternalSystem::CharacerSkill)) SetLock(!isLock_);
}

void SkillButton::OnClickInGame(Lumora::UContent*, Lumora::FPointerEventData&) {
    LogAfTest("lightning");
    if (isLock_) return UIManager::Instance()->OpenFlyHint([] { return UnlockUtil::UnlockHint(ExternalSystem::CharacerSkill); }, 2);
    if (!isFull_) return UIManager::Instance()->OpenFlyHint(Language::EnergyNotFullHint, true, 2);
    auto* display = UIManager::Instance()->Get<GamePanel>(GUIConst::GAME_PANEL);
    if (display && !display->TakesPress(*self)) return UIManager::Instance()->OpenFlyHint("element_later", true, 2);
    UnlockUtil::EndGuide(ExternalSystem::CharacterSkillUse);  // the player may press before the guide points here
    Character::Instance()->Evolution(static_cast<ElementType>(ArchiveUtil::Skill().currentSelect));  // a skill and its element have the same number
}

}  // namespace Vantorel
