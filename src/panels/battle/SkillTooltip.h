// The tooltip of a buff: its name, and what it does at its level. A tap on the tooltip closes it.
#pragma once

#include "engine/scene/Component.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UText.h"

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
    /// Closes the tooltip through the button that opened it, so that the next tap on that button opens it again.
    void Leave(Lumora::UContent* content, Lumora::FPointerEventData& data);
};

}  // namespace Vantorel
