#include "panels/meta/CharacterBuffGroup.h"

#include <fmt/core.h>

#include "archive/ArchiveUtil.h"
#include "archive/CharacterManager.h"
#include "core/data/BuffTable.h"
#include "engine/scene/ClassRegistry.h"
#include "panels/CommonBubble.h"
#include "panels/Copies.h"
#include "panels/RedDotConst.h"
#include "ui/drawables/UImage.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

REGISTER_COMPONENT(CharacterBuffButton)
REGISTER_COMPONENT(CharacterBuffGroup)

using Lumora::UButton;

void CharacterBuffButton::Init(const BuffData& owned) {
    data = owned;
    const BuffEntity& buff = *data.entity();
    auto& button = *GetObject().Get<UButton>();
    button.SetRedKey(fmt::format(RedDotConst::CharacterBuffKey, data.id));
    dynamic_cast<Lumora::UImage&>(*button.Icon()).SetSprite(buff.descriptionKey.Icon().Get());
    button.Title()->SetTextId(buff.descriptionKey.NameKey);
    button.TryChangePage("rarity", static_cast<int>(buff.rarity), true);
    button.Tooltip().onRenderTooltip.SetListener(this, &CharacterBuffButton::OnTooltip);
}

void CharacterBuffButton::OnTooltip(UButton*, Lumora::UComponent* popup) {
    popup->GetObject().Get<CommonBubble>()->Show(data.description().RichDetail());
    ArchiveUtil::ViewBuff(data.id);
}

void CharacterBuffGroup::Init(Rarity rarity) {
    auto& cell = *GetObject().FindChild("layout/SkillButton")->Get<UButton>();
    cell.SetVisibility(Lumora::EVisibility::Collapsed);
    DestroyAll(items);
    for (const auto& [id, buff] : BuffTb::Inst().Buffs()) {
        const BuffData* owned = CharacterManager::GetBuff(id);
        if (!owned || !Any(buff.owner & OwnerGroup::Equipment) || buff.rarity != rarity) continue;
        UButton& made = CopyOf(cell);
        made.GetObject().Get<CharacterBuffButton>()->Init(*owned);
        items.emplace_back(&made);
    }
}

}  // namespace Vantorel
