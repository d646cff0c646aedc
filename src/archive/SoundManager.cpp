#include "archive/SoundManager.h"

#include "archive/SaveUtil.h"

namespace Vantorel {

void SoundManager::SetMute(bool isMuted) {
    SaveUtil::SetBool(SaveConst::keyIsMuted, isMuted);
    engine::Sounds::SetMuted(isMuted);
}

void SoundManager::ApplySavedMute() { engine::Sounds::SetMuted(SaveUtil::HasKey(SaveConst::keyIsMuted) && SaveUtil::GetBool(SaveConst::keyIsMuted)); }

}  // namespace Vantorel
