#include "panels/EntriesLayout.h"

#include "battle/combat/RogueConfig.h"
#include "core/data/BuffTable.h"
#include "engine/scene/Object.h"
#include "ui/core/Utils.h"
#include "ui/drawables/UBaseText.h"
#include "ui/drawables/UImage.h"

namespace Vantorel {

REGISTER_COMPONENT(EntriesLayout)

using Lumora::UButton;
using Lumora::UComponent;

void EntriesLayout::Init(const std::vector<BuffData>& entries) {
    for (const engine::Ref<UButton>& button : buttons_)
        if (button) button->DestroySafely();
    buttons_.clear();
    for (const BuffData& buff : entries) {
        auto& button = dynamic_cast<UButton&>(*Lumora::Utils::InstantiateWidget(entry.Get(), &GetObject()));
        button.SetVisibility(Lumora::EVisibility::SelfHitTestInvisible);
        IconText description = buff.description();
        const BuffEntity* entity = buff.entity();
        bool isAgainstPlayer = entity && Any(entity->owner & OwnerGroup::LevelEntryDebuff);
        dynamic_cast<Lumora::UImage&>(*button.Icon()).SetSprite(description.Icon().Get());
        button.Background()->SetColor(isAgainstPlayer ? RogueConfig::Inst().debuffColor : RogueConfig::Inst().buffColor);
        if (engine::Object* thumb = button.GetObject().FindChild("Thumb")) thumb->GetTransform().SetLocalAngle(isAgainstPlayer ? 180 : 0);
        button.Tooltip().onRenderTooltip.SetListener(engine::Callback<UButton*, UComponent*>(
            [description](UButton*, UComponent* tooltip) { tooltip->Title()->SetText(description.Detail()); }));
        buttons_.emplace_back(&button);
    }
}

}  // namespace Vantorel
