// A row of icons, one for each rule and lasting buff of a level. A tap on an icon explains it.
#pragma once

#include <vector>

#include "core/data/BuffData.h"
#include "engine/scene/Component.h"
#include "ui/framework/controls/UButton.h"

namespace Vantorel {

class EntriesLayout final : public engine::Component {
public:
    engine::Ref<Lumora::UButton> entry;  ///< the original, hidden button, which is copied for each icon

    /// Replaces all icons: shows one for each of these rules and buffs.
    void Init(const std::vector<BuffData>& entries);

    FIELDS(entry)

private:
    std::vector<engine::Ref<Lumora::UButton>> buttons_;
};

}  // namespace Vantorel
