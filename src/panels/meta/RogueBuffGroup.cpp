#include "panels/meta/RogueBuffGroup.h"

#include <fmt/core.h>

#include "archive/ArchiveUtil.h"
#include "core/data/BuffTable.h"
#include "engine/scene/ClassRegistry.h"
#include "panels/CommonBubble.h"
#include "panels/Copies.h"
#include "panels/RedDotConst.h"
#include "ui/drawables/UImage.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

REGISTER_COMPONENT(RogueBuffButton)
REGISTER_COMPONENT(RogueBuffGroup)

using Lumora::EVisibility, Lumora::UButton;

// --- A buff ---

void RogueBuffButton::Init(const BuffEntity& data) {
    buff = &data;
    button = GetObject().Get<UButton>();
    unlocked = ArchiveUtil::HasBuffUnlocked(data.ID);
    if (unlocked) button->SetRedKey(fmt::format(RedDotConst::RogueBuffKey, data.ID));
    dynamic_cast<Lumora::UImage&>(*button->Icon()).SetSprite(data.descriptionKey.Icon().Get());
    if (unlocked) button->Title()->SetTextId(data.descriptionKey.NameKey);
    else button->Title()->SetText("???");
    button->TryChangePage("lock", unlocked ? 0 : 1, true);
    button->TryChangePage("rarity", static_cast<int>(data.rarity), true);
    button->Tooltip().onRenderTooltip.SetListener(this, &RogueBuffButton::OnTooltip);
}

void RogueBuffButton::OnTooltip(UButton*, Lumora::UComponent* popup) {
    popup->GetObject().Get<CommonBubble>()->Show(unlocked ? buff->GetAllLevelHighLightDetail() : "??????????");
    if (unlocked) ArchiveUtil::ViewBuff(buff->ID);
}

// --- The buffs of one rarity ---

void RogueBuffGroup::Init(Rarity rarity, Classify selectTag) {
    auto& cell = *GetObject().FindChild("layout/SkillButton")->Get<UButton>();
    cell.SetVisibility(EVisibility::Collapsed);
    DestroyAll(items);
    auto add = [&](const BuffEntity& buff) {
        UButton& made = CopyOf(cell);
        made.GetObject().Get<RogueBuffButton>()->Init(buff);
        items.emplace_back(&made);
    };
    std::vector<const BuffEntity*> locked;
    for (const auto& [id, buff] : BuffTb::Inst().Buffs()) {
        if (buff.owner == OwnerGroup::Equipment || buff.rarity != rarity || !Any(buff.tag.self & selectTag)) continue;
        if (ArchiveUtil::HasBuffUnlocked(id)) add(buff);
        else locked.push_back(&buff);
    }
    for (const BuffEntity* buff : locked) add(*buff);
    GetObject().Get<Lumora::UWidget>()->SetVisibility(items.empty() ? EVisibility::Collapsed : EVisibility::SelfHitTestInvisible);
}

void RogueBuffGroup::InitAll(Lumora::UScrollRect& scroll, Classify selectTag) {
    for (Rarity rarity : {Rarity::Normal, Rarity::Rare, Rarity::Epic, Rarity::Legend})
        scroll.GetObject().FindChild(fmt::format("View/Content/{}", engine::NameOf(rarity)))->Get<RogueBuffGroup>()->Init(rarity, selectTag);
    scroll.SetLayoutDirty();
}

}  // namespace Vantorel
