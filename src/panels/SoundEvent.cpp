#include "panels/SoundEvent.h"

#include "archive/SoundManager.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"

namespace Vantorel {

REGISTER_COMPONENT(SoundEvent)

void SoundEvent::Play() { playing_ = engine::Sounds::Play(sound.path); }
void SoundEvent::StarAppear() { SoundManager::Play(DataManager::global().uiStarAppear); }

}  // namespace Vantorel
