#include "battle/combat/EffectLevelSettings.h"

#include "battle/PoolManager.h"
#include "core/ProjectSetting.h"
#include "engine/render/ParticleSystem.h"

namespace Vantorel {

REGISTER_COMPONENT(EffectLevelSettings)

/// Returns the lowest quality at which this particle system is shown.
static EffectQuality QualityOf(const engine::ParticleSystem& particles) {
    float emitted = particles.rate;
    for (const engine::ParticleBurst& burst : particles.bursts) emitted += static_cast<float>(burst.count * burst.cycles);
    return emitted <= 2 ? EffectQuality::Low : emitted <= 5 ? EffectQuality::Middle : EffectQuality::High;
}

void EffectLevelSettings::OnEnabled() {
    auto* pools = PoolManager::Instance();
    EffectQuality quality = pools ? pools->FinalQuality() : ProjectSetting::Get().effectQuality;
    for (auto* particles : GetObject().GetAllInChildren<engine::ParticleSystem>(engine::Inactive::Included))
        if (&particles->GetObject() != &GetObject()) particles->GetObject().SetActive(quality >= QualityOf(*particles));
}

}  // namespace Vantorel
