// The popup of a level that the player has selected: the kinds of bricks in it (or its rules), the rewards of a victory, power-ups to buy, and the
// button "Play".
#pragma once

#include <memory>
#include <vector>

#include "archive/LevelNumber.h"
#include "core/GameTypes.h"
#include "panels/BasePanel.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UText.h"
#include "ui/widgets/ULayoutBox.h"

namespace Vantorel {

struct PlayInfo : BaseInfo {
    PlayInfo(LevelType levelType, int place, LevelNumber shown) : type(levelType), index(place), level(std::move(shown)) {}
    LevelType type;
    int index;  ///< the level's index in the list of levels of this type, from 0
    LevelNumber level;
};

class PlayPanel final : public BasePanel {
public:
    /// Opens the popup of a level. `index`: the level's index in the list of levels of this type. If the player isn't logged in, only starts the
    /// login; he then has to press again. Returns false if the popup didn't open.
    static bool OpenLevel(LevelType type, int index);
    /// Whether this is the closing level of the main line, which gives no rewards and can't be lost.
    static bool IsClosing(const LevelNumber& level) { return level.type() == LevelType::MainLine && level.metaData.bricks.empty(); }
    /// Returns which look a level's button and popup have for this kind of level, such as a boss level. The result is the index of a state in their
    /// `FController` with the name "type".
    static int GetStateIndex(LevelState state);
    /// How the button of a locked level looks: a state of the button's `FController` with the name "type".
    static constexpr int LOCKED_PAGE = 3;
    /// How the popup looks for a level in which no stars can be won, such as an endless run: a state of the popup's `FController` with the name
    /// "star". The states 0 to 3 show the number of won stars.
    static constexpr int NO_STARS_PAGE = 4;

    void OnCreated() override;
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;
    void OnFrame() override;
    /// Closes the popup. If the level map is open below the popup, enables its buttons and scrolling again.
    void Close() override;

private:
    void Play(Lumora::UContent* content, Lumora::FPointerEventData& data);
    void PlayOpeningSound(LevelState state);
    void SetVitality(int cost);
    void SetEntries();
    void SetEnemy();
    void SetRewards();
    void SetItems();
    Lumora::UComponent& AddReward(engine::Sprite* icon, Rarity rarity, const std::string& title);

    engine::Ref<Lumora::UComponent> tankuang_,  ///< the popup's card, which contains all that the popup shows
        rewardPrefab_;  ///< hidden widget that is copied for each reward
    engine::Ref<Lumora::UButton> popoutCloseButton_, playButton_, normalPrefab_;
    engine::Ref<Lumora::UText> levelNumText_, challenge_;
    engine::Ref<Lumora::UWidget> items_;
    engine::Ref<Lumora::ULayoutBox> enemyRoot_, rewardsLayout_;
    std::vector<engine::Ref<Lumora::UButton>> enemies_;
    std::vector<engine::Ref<Lumora::UComponent>> rewards_;
};

}  // namespace Vantorel
