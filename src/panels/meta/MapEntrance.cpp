#include "panels/meta/MapEntrance.h"

#include "archive/ArchiveUtil.h"
#include "archive/tables/Tables.h"
#include "core/data/DataManager.h"
#include "core/data/ResourceConfig.h"
#include "panels/Copies.h"
#include "panels/RewardItem.h"
#include "panels/meta/PlayPanel.h"

namespace Vantorel {

REGISTER_COMPONENT(MapEntrance)

void MapEntrance::Init(int place, const LevelNumber& shown) {
    index = place;
    level = shown;
    const LevelMataData& look = level.metaData;
    entriesLayout->Init(look.levelEntry);
    startButton->onClick.SetListener(this, &MapEntrance::OnStartClick);
    bigTitle->SetText(std::to_string(level.subLevel));
    background->SetSprite(DataManager::resource().challengeBackground.GetValue(look.templateIndex).GetValue(look.backGroundIndex).Get());
    self->TryChangePage("stars", ArchiveUtil::LevelStarsCount(level.name));
    InitRewards();
}

void MapEntrance::InitRewards() {
    DestroyAll(rewards);
    const cfg::Level::MainLine* row = Tb::Inst().MainLineTb.GetOrDefault(1, index + 1, LevelType::Challenge);
    if (!row) return;
    AddRewards(row->FirstVictory, 1);
    AddRewards(row->FirstVictoryTwo, 2);
    AddRewards(row->FirstVictoryThree, 3);
}

void MapEntrance::AddRewards(const ItemBuffGroup& group, int star) {
    const bool isReceived = star <= ArchiveUtil::LevelStarsCount(level.name);
    auto add = [&](const auto& content) {
        Lumora::UComponent& cell = CopyOf(*rewardPrefab);
        auto& reward = *cell.GetObject().Get<RewardItemWithStar>();
        reward.Init(content, star);
        reward.rewardItem->SetDone(isReceived);
        rewards.emplace_back(&cell);
    };
    for (const RewardItem::Pair& item : group.Items) add(item);
    for (int chip : group.Buffs) add(ChipData::AsOwned(chip));
}

void MapEntrance::OnStartClick(Lumora::UContent*, Lumora::FPointerEventData&) { PlayPanel::OpenLevel(LevelType::Challenge, index); }

}  // namespace Vantorel
