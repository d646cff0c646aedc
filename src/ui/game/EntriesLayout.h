// The rules and lasting buffs of a level, as a row of pictures that tell what they do when they are tapped.
#pragma once

#include <vector>

#include "core/data/BuffData.h"
#include "engine/scene/Component.h"
#include "ui/framework/controls/UButton.h"

namespace Vantorel {

class EntriesLayout final : public engine::Component {
public:
    engine::Ref<Lumora::UButton> entry;  ///< what is copied; never shown itself

    /// In place of what it showed before.
    void Init(const std::vector<BuffData>& entries);

    FIELDS(entry)

private:
    std::vector<engine::Ref<Lumora::UButton>> buttons_;
};

}  // namespace Vantorel
