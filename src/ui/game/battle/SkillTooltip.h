// A bubble that tells of a buff: its name, and what it does at its level. A tap on it sends it away.
#pragma once

#include "engine/scene/Component.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/drawables/UText.h"

namespace Vantorel {

struct BuffData;

class SkillTooltip final : public engine::Component {
public:
    engine::Ref<Lumora::UText> name, detail;
    engine::Ref<Lumora::UButton> button;

    void Init(const BuffData& buff);

    void OnCreated() override;
    void OnEnabled() override;
    FIELDS(name, detail)

private:
    /// Its icon hears of it, and opens it again with the next tap.
    void Leave(Lumora::UContent* content, Lumora::FPointerEventData& data);
};

}  // namespace Vantorel
