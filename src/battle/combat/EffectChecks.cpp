// Checks of effects, which the content checker runs.

#include <algorithm>
#include <string>

#include "battle/combat/FadeAway.h"
#include "core/data/BallTable.h"
#include "core/data/BrickConfig.h"
#include "core/data/DataManager.h"
#include "core/data/ElementTable.h"
#include "core/data/GlobalConfig.h"
#include "engine/base/Log.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Assets.h"
#include "engine/scene/ContentCheck.h"
#include "engine/scene/Template.h"

namespace Vantorel {

namespace {

/// Returns after how many seconds the effect has faded; 0 if it never does.
float FadesAfter(const engine::Object& effect) {
    float end = 0;
    for (const auto* particles : effect.GetAllInChildren<engine::ParticleSystem>(engine::Inactive::Included)) {
        if (particles->isLooping) return 0;
        float last = particles->rate > 0 ? particles->duration : 0;
        for (const engine::ParticleBurst& burst : particles->bursts)
            last = std::max(last, burst.time + burst.interval * static_cast<float>(burst.cycles - 1));
        end = std::max(end, last + particles->life.to);
    }
    for (const auto* beam : effect.GetAllInChildren<FadeAway>(engine::Inactive::Included)) end = std::max(end, beam->seconds);
    return end;
}

void CheckPair(const EffectPair& pair, const std::string& path) {
    if (!pair.useCustomTime && pair.Time != 0) engine::LogError("{}.Time: has no effect unless \"useCustomTime\" is true", path);
    const engine::Object* effect = pair.useCustomTime && pair.Effect ? pair.Effect->Prototype() : nullptr;
    if (float end = effect ? FadesAfter(*effect) : 0; pair.Time + 0.001f < end)
        engine::LogError("{}.Time: {} s are too short: the effect needs {} s to fade", path, pair.Time, end);
}

/// Checks every `EffectPair` in these data.
void CheckPairs(const engine::FieldType& type, const void* at, const std::string& path) {
    if (&type == &engine::FieldTypeOf<EffectPair>()) return CheckPair(*static_cast<const EffectPair*>(at), path);
    if (type.kind == engine::FieldKind::Record) {
        for (const engine::Field& field : static_cast<const engine::RecordType&>(type).Table().Fields())
            CheckPairs(*field.type, field.In(at), path + "." + field.name);
    } else if (type.kind == engine::FieldKind::Sequence) {
        const auto& list = static_cast<const engine::SequenceType&>(type);
        for (size_t i = 0; i < list.Count(at); ++i) CheckPairs(list.Element(), list.At(at, i), fmt::format("{}[{}]", path, i));
    }
}
template <class T>
void CheckPairs(const T& data) {
    CheckPairs(engine::FieldTypeOf<T>(), &data, data.Path());
}

}  // namespace

AT_START = engine::RegisterContentCheck("effects", [] {
    for (const engine::Template* effect : engine::LoadFolder<engine::Template>("effects"))
        if (const engine::Object* made = effect->Prototype(); made && !(made->GetTransform().LocalScale() == engine::Vector3(1, 1, 1)))
            engine::LogError("templates/{}.json: scale: effects are reused, which resets the scale of the root. Scale its children instead",
                             effect->Path());
    CheckPairs(DataManager::ballTable());
    CheckPairs(DataManager::brickTable());
    CheckPairs(DataManager::elementTable());
    CheckPairs(DataManager::global());
});

}  // namespace Vantorel
