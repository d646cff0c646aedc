#include "panels/RewardItem.h"

#include <iterator>

#include "archive/SceneController.h"
#include "core/data/BuffTable.h"
#include "core/data/DataManager.h"
#include "core/data/ResourceConfig.h"
#include "engine/scene/ClassRegistry.h"
#include "panels/CommonBubble.h"
#include "panels/Copies.h"
#include "panels/Words.h"
#include "ui/drawables/UBaseText.h"
#include "ui/drawables/UImage.h"

namespace Vantorel {

REGISTER_COMPONENT(RewardItem)
REGISTER_COMPONENT(RewardItemWithStar)

void RewardItem::Init(const Pair& pair) {
    const auto& [type, count] = pair;
    itemType = type;
    if (const ItemConfig* item = DataManager::resource().GetConfig(type)) Show(item->Icon, item->rarity, count);
    CommonBubble::ShowAt(Button(), type);
}

void RewardItem::Init(int buff) {
    buffId = buff;
    if (const BuffEntity* entity = BuffTb::Inst().GetBuff(buff)) Show(entity->descriptionKey.Icon(), entity->rarity);
    CommonBubble::ShowAt(Button(), buff);
}

void RewardItem::Init(const ChipData& chip) {
    chipData = chip;
    Show(chip.icon(), chip.rarity());
    CommonBubble::ShowAt(Button(), chip);
}

void RewardItem::Init(const ItemBuffGroup& bundle) {
    Button().SetVisibility(bundle.IsEmpty() ? Lumora::EVisibility::Hidden : Lumora::EVisibility::SelfHitTestInvisible);
    if (!bundle.Buffs.empty()) Init(ChipData::AsOwned(bundle.Buffs.back()));
    else if (!bundle.Items.empty()) Init(*std::prev(bundle.Items.end()));
}

void RewardItem::Show(const engine::AssetRef<engine::Sprite>& icon, Rarity rarity, int count) {
    Lumora::UButton& button = Button();
    dynamic_cast<Lumora::UImage&>(*button.Icon()).SetSprite(icon.Get());
    SetWords(*button.Title(), [count] { return count == 1 ? "" : "x" + SceneController::FixNumberToInt(static_cast<float>(count)); });
    button.TryChangePage("rarity", static_cast<int>(rarity), true);
}

void RewardItem::SetDone(bool isDone) { GetObject().FindChild("Done")->SetActive(isDone); }

RewardItem& RewardItem::Copy(const RewardItem& cell, Lumora::UWidget& container) {
    return *CopyOf(cell.Button(), &container.GetObject()).GetObject().Get<RewardItem>();
}

void RewardItemWithStar::Init(const RewardItem::Pair& pair, int star) {
    rewardItem->Init(pair);
    self->TryChangePage("stars", star, true);
}

void RewardItemWithStar::Init(const ChipData& chip, int star) {
    rewardItem->Init(chip);
    self->TryChangePage("stars", star, true);
}

}  // namespace Vantorel
