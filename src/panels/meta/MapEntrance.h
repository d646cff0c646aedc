// The card of a challenge level in `MapSelectPanel`: its rules, the stars that the player has won, and the rewards for each star. A tick marks the
// rewards that he has received.
#pragma once

#include <vector>

#include "archive/LevelNumber.h"
#include "archive/tables/ItemBuffGroup.h"
#include "panels/EntriesLayout.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UImage.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

class MapEntrance final : public engine::Component {
public:
    engine::Ref<Lumora::UComponent> self;  ///< the card, which shows 0 to 3 won stars
    engine::Ref<EntriesLayout> entriesLayout;
    engine::Ref<Lumora::UButton> startButton;
    engine::Ref<Lumora::UText> bigTitle;
    engine::Ref<Lumora::UImage> background;
    engine::Ref<Lumora::UComponent> rewardPrefab;  ///< hidden widget that is copied for each reward
    std::vector<engine::Ref<Lumora::UComponent>> rewards;
    int index = 0;  ///< index in the list of challenge levels, from 0
    LevelNumber level;

    void Init(int place, const LevelNumber& shown);

    FIELDS(self, entriesLayout, startButton, bigTitle, background, rewardPrefab)

private:
    void InitRewards();
    void AddRewards(const ItemBuffGroup& group, int star);
    void OnStartClick(Lumora::UContent*, Lumora::FPointerEventData&);
};

}  // namespace Vantorel
