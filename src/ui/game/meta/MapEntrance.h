// The card of a challenge: its rules, the stars that were won, and the rewards for each star.
#pragma once

#include <vector>

#include "archive/LevelNumber.h"
#include "archive/tables/ItemBuffGroup.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/drawables/UImage.h"
#include "ui/framework/drawables/UText.h"
#include "ui/game/EntriesLayout.h"

namespace Vantorel {

class MapEntrance final : public engine::Component {
public:
    engine::Ref<Lumora::UComponent> self;  ///< the card; page N of its controller "stars" shows N stars
    engine::Ref<EntriesLayout> entriesLayout;
    engine::Ref<Lumora::UButton> startButton;
    engine::Ref<Lumora::UText> bigTitle;
    engine::Ref<Lumora::UImage> background;
    engine::Ref<Lumora::UComponent> rewardPrefab;  ///< the original, hidden cell, which is copied for each reward
    std::vector<engine::Ref<Lumora::UComponent>> rewards;
    int index = 0;  ///< index of the challenge in the list of challenges, from 0
    LevelNumber level;

    void Init(int place, const LevelNumber& shown);

    FIELDS(self, entriesLayout, startButton, bigTitle, background, rewardPrefab)

private:
    void InitRewards();
    void AddRewards(const ItemBuffGroup& group, int star);
    void OnStartClick(Lumora::UContent*, Lumora::FPointerEventData&);
};

}  // namespace Vantorel
