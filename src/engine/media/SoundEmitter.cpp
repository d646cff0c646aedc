#include "engine/media/SoundEmitter.h"

namespace engine {

REGISTER_COMPONENT(SoundEmitter)

SoundInstance& SoundEmitter::Instance() {
    if (!instance_ || instanceEvent_ != event) {
        instance_.Stop(fade);
        instance_ = Sounds::Make(event);
        instanceEvent_ = event;
    }
    return instance_;
}

void SoundEmitter::Play() { Instance().Start(); }
void SoundEmitter::Stop() { instance_.Stop(fade); }
void SoundEmitter::SetParameter(std::string_view name, float value) { Instance().SetParameter(name, value); }
void SoundEmitter::OnEnabled() {
    if (playsWhenEnabled) Play();
}

}  // namespace engine
