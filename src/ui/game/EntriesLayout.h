// A row of icons, one for each rule and lasting buff of a level. A tap on an icon explains it.
#pragma once

#include <vector>

#include "core/data/BuffData.h"
#include "engine/scene/Component.h"
#include "ui/framework/controls/UButton.h"

namespace Vantorel {

class EntriesLayout final : public engine::Component {
public:
    engine::Ref<Lumora::UButton> entry;  ///< copied for each icon; hidden itself

    /// Replaces the icons by those of `entries`.
    void Init(const std::vector<BuffData>& entries);

    FIELDS(entry)

private:
    std::vector<engine::Ref<Lumora::UButton>> buttons_;
};

}  // namespace Vantorel
