// A check of the content: each collider of a template must be on a layer whose colliders can touch any others.

#include <algorithm>
#include <ranges>

#include "engine/base/Log.h"
#include "engine/physics/Collider.h"
#include "engine/physics/CollisionMatrix.h"
#include "engine/scene/ContentCheck.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Object.h"

namespace engine {

namespace {

bool MeetsNothing(int layer) {
    for (int other = 0; other < LAYER_COUNT; ++other)
        if (LayersMeet(layer, other)) return false;
    return true;
}

AT_START = RegisterContentCheck("colliders", [] {
    if (std::ranges::all_of(std::views::iota(0, LAYER_COUNT), MeetsNothing)) return;  // collisions.json is broken, which has its own error
    ForEachTemplate([](const Object& tree, const std::string& file) {
        for (const Collider* collider : tree.GetAllInChildren<Collider>(Inactive::Included)) {
            const Object& holder = collider->GetObject();
            if (MeetsNothing(holder.LayerNumber()))
                LogError("{}: {}: layer: colliders on the layer {} touch nothing, see physics/collisions.json", file, holder.Path(),
                         NameOf(static_cast<Layer>(holder.LayerNumber())));
        }
    });
});

}  // namespace
}  // namespace engine
