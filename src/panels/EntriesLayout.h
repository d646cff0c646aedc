// A row of icons, one for each buff that a level has from its start. The colour behind the icon tells whether the buff helps or hinders the player. A
// tap on the icon explains the buff.
#pragma once

#include <vector>

#include "core/data/BuffData.h"
#include "engine/scene/Component.h"
#include "ui/controls/UButton.h"

namespace Vantorel {

class EntriesLayout final : public engine::Component {
public:
    engine::Ref<Lumora::UButton> entry;  ///< the hidden button of which each icon is a copy

    /// Replaces all icons: shows one for each buff in `entries`.
    void Init(const std::vector<BuffData>& entries);

    FIELDS(entry)

private:
    std::vector<engine::Ref<Lumora::UButton>> buttons_;
};

}  // namespace Vantorel
