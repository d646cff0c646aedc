#include "panels/meta/ChipUnboxPanel.h"

#include <fmt/core.h>

#include "engine/animation/ClipPlayer.h"
#include "engine/scene/ClassRegistry.h"
#include "panels/RedDotManager.h"
#include "panels/UIManager.h"
#include "panels/Words.h"

namespace Vantorel {

REGISTER_COMPONENT(ChipUnboxPanel)

void ChipUnboxPanel::OnCreated() {
    BasePanel::OnCreated();
    Bind(chipButton, "ChipButton");
    Bind(closeButton, "CloseButton");
    Bind(unlockImage, "Icon");
    Bind(unlockText, "Icon/Title");
    Bind(image3, "Image3");
    Bind(lvText, "LvLayout/LvText");
    Bind(lvText2, "LvLayout/LvText2");
    Bind(text1, "LayoutBox/Text1");
    Bind(text2, "LayoutBox/Text2");
    Bind(text3, "LayoutBox/Text3");
    closeButton->onClick.SetListener(this, &BasePanel::OnCloseClick);
}

void ChipUnboxPanel::Init(std::shared_ptr<BaseInfo> baseInfo) {
    if (info) queue_.push_back(std::move(baseInfo));
    else Show(std::move(baseInfo));
}

void ChipUnboxPanel::Show(std::shared_ptr<BaseInfo> next) {
    BasePanel::Init(std::move(next));
    const auto* shown = Info<ChipUnboxInfo>();
    if (!shown) return;
    if (auto* clips = GetObject().Get<engine::ClipPlayer>()) {
        clips->Stop();  // the clip of the previous announcement may still play
        clips->Play(shown->unlock ? "UIChipUnboxPanel_jiesuo" : "UIChipUnboxPanel_open");
    }
    if (shown->unlock) ShowUnlock(*shown->unlock);
    else if (shown->chipData) ShowChip(*shown->chipData);
    root->TryChangePage("chest", shown->chestType, true);
}

void ChipUnboxPanel::ShowUnlock(const UnlockSystemData& unlock) {
    root->TryChangePage("color", 1, true);
    root->TryChangePage("mode", 2, true);
    unlockImage->SetSprite(unlock.Icon.Get());
    unlockText->SetTextId(unlock.NameKey);
}

void ChipUnboxPanel::ShowChip(const ChipData& chip) {
    using cfg::Buff::ChipAbility;
    chipButton->Init(&chip, false, ChipButtonEvent::nullEvent, EquipPos::None);
    bool isRaised = chip.level > 0;
    root->TryChangePage("color", static_cast<int>(chip.rarity()), true);
    root->TryChangePage("mode", isRaised ? 1 : 0, true);
    lvText->SetTextIdWithParams("chip_level", chip.level);
    lvText2->SetTextIdWithParams("chip_level", chip.level + 1);
    using Lines = std::vector<FinalDesc>;
    auto show = [](Lumora::UText& text, const std::function<Lines()>& lines) {
        SetWords(text, [lines] { return ChipButton::TextOf(lines()); });
        text.SetVisibility(lines().empty() ? Lumora::EVisibility::Collapsed : Lumora::EVisibility::SelfHitTestInvisible);
    };
    auto effects = [&](ChipData::Effect effect) {
        return [chip, isRaised, effect] { return isRaised ? chip.DescriptionOnUpgrade(effect) : chip.Description(effect); };
    };
    auto added = [chip, isRaised] {
        Lines lines;
        for (ChipData::Effect effect : {&ChipAbility::Collect, &ChipAbility::Equip})
            for (FinalDesc& line : isRaised ? chip.NewDescriptionOnUpgrade(effect) : Lines()) lines.push_back(std::move(line));
        return lines;
    };
    show(*text1, effects(&ChipAbility::Collect));
    show(*text2, effects(&ChipAbility::Equip));
    show(*text3, added);
    image3->SetActive(!added().empty());
}

void ChipUnboxPanel::OnCloseClick(Lumora::UContent*, Lumora::FPointerEventData&) {
    std::shared_ptr<BaseInfo> closed = info;
    bool isLast = queue_.empty();
    const auto* feature = Info<ChipUnboxInfo>() && Info<ChipUnboxInfo>()->unlock ? &*Info<ChipUnboxInfo>()->unlock : nullptr;
    if (feature) Fly(*feature, isLast);
    if (!isLast) {
        std::shared_ptr<BaseInfo> next = std::move(queue_.front());
        queue_.pop_front();
        return Show(std::move(next));
    }
    Close();
    if (!feature) return UIManager::Instance()->CheckUnlocks();  // for a feature, the flying icon does this (`FlyIcon`)
    RedDotManager::CheckRedDot();
}

void ChipUnboxPanel::Fly(const UnlockSystemData& unlock, bool isLast) {
    UIManager& panels = *UIManager::Instance();
    panels.SpawnSystem(unlock.Icon, panels.UI2ScreenPosition(unlockImage->Position()), unlock.FlyTarget, unlockImage->RectSize(), isLast);
}

}  // namespace Vantorel
