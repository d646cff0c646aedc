// Checks of the kinds of bricks, which the content checker runs.

#include "core/Language.h"
#include "core/data/BrickConfig.h"
#include "core/data/DataManager.h"
#include "engine/base/Log.h"
#include "engine/scene/ContentCheck.h"

namespace Vantorel {

AT_START = engine::RegisterContentCheck("bricks", [] {
    const BrickTable& table = DataManager::brickTable();
    if (table.bricks.size() != static_cast<size_t>(BrickType::End))
        engine::LogError("Data/BrickTable: bricks: expected {} entries, one for each BrickType, found {}", static_cast<int>(BrickType::End),
                         table.bricks.size());
    for (size_t place = 0; place < table.bricks.size(); ++place) {
        const BrickData& kind = table.bricks[place];
        std::string name = engine::NameOf(kind.type);
        if (static_cast<size_t>(kind.type) != place)
            engine::LogError("Data/BrickTable: bricks[{}]: expected the order of BrickType, found {}", place, name);
        if (!kind.Prefab) continue;  // the field never makes this kind
        const BrickConfig& config = *table.GetConfig(kind.type);
        auto* body = dynamic_cast<const BodyBrickConfig*>(&config);
        if (body && body->dieFlash.FlashTime() <= 0)
            engine::LogError("Data/BrickTable: {}: dieFlash: expected a flash longer than 0 s, because the brick disappears when it ends", name);
        int text = config.descriptionID.Value().Value();
        for (int key : {text, text + 10000})
            if (!Language::Texts().Has(std::to_string(key))) engine::LogError("Data/BrickTable: {}: there is no text \"{}\"", name, key);
    }
});

}  // namespace Vantorel
