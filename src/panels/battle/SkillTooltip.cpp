#include "panels/battle/SkillTooltip.h"

#include "core/data/BuffData.h"
#include "core/data/DisplayTexts.h"
#include "panels/Words.h"

namespace Vantorel {

REGISTER_COMPONENT(SkillTooltip)

void SkillTooltip::OnCreated() {
    button = GetObject().Get<Lumora::UButton>();
    button->onClick.SetListener(this, &SkillTooltip::Leave);
}

void SkillTooltip::OnEnabled() { button->SetVisibility(Lumora::EVisibility::SelfHitTestInvisible); }

void SkillTooltip::Init(const BuffData& buff) {
    IconText description = buff.description();
    name->SetTextId(description.key.NameKey);
    SetWords(*detail, [description] { return description.Detail(); });
}

void SkillTooltip::Leave(Lumora::UContent*, Lumora::FPointerEventData&) { Lumora::ButtonTooltip::Close(GetObject().InstanceId(), false); }

}  // namespace Vantorel
