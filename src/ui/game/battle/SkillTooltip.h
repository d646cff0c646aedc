// A bubble that tells of a buff: its name, and what it does at its level. A tap on it sends it away, and so does
// what comes over the battle: a pick, or its end.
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

    void Init(const BuffData& buff, Lumora::UButton& icon);

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;
    FIELDS(name, detail)

private:
    /// Its icon hears of it, and opens it again with the next tap.
    void Leave(Lumora::UContent* content, Lumora::FPointerEventData& data);

    engine::Ref<Lumora::UButton> icon_;
};

}  // namespace Vantorel
