// The popup of a level that the player has selected: the kinds of bricks in it, the rewards of a victory, aids to buy, and the button "Play".
#pragma once

#include <memory>
#include <vector>

#include "archive/LevelNumber.h"
#include "core/GameTypes.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/drawables/UText.h"
#include "ui/framework/widgets/ULayoutBox.h"
#include "ui/game/BasePanel.h"

namespace Vantorel {

struct PlayInfo : BaseInfo {
    PlayInfo(LevelType levelType, int place, LevelNumber shown) : type(levelType), index(place), level(std::move(shown)) {}
    LevelType type;
    int index;  ///< in the list of its type
    LevelNumber level;
};

class PlayPanel final : public BasePanel {
public:
    /// Opens the popup of a level from the list of its type. If the player isn't logged in, starts the login instead; the player then has to press
    /// again. False if the popup didn't open.
    static bool OpenLevel(LevelType type, int index);
    /// Whether this is the level that closes the story. It pays nothing, and the player can't lose it.
    static bool IsClosing(const LevelNumber& level) { return level.type() == LevelType::MainLine && level.metaData.bricks.empty(); }
    /// Page of the controllers "type" for a kind of level.
    static int GetStateIndex(LevelState state);
    /// Page of the controllers "type" for a locked level.
    static constexpr int LOCKED_PAGE = 3;
    /// Page of the controllers "star" for a level without stars. Pages 0 to 3 are the numbers of stars.
    static constexpr int NO_STARS_PAGE = 4;

    void OnCreated() override;
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;
    /// Also enables the level map below, if it is open.
    void Close() override;

private:
    void Play(Lumora::UContent* content, Lumora::FPointerEventData& data);
    void PlayOpeningSound(LevelState state);
    void SetVitality(int cost);
    void SetEntries();
    void SetEnemy();
    void SetRewards();
    void SetItems();
    Lumora::UComponent& AddReward(engine::Sprite* icon, const std::string& title);

    engine::Ref<Lumora::UComponent> tankuang_, rewardPrefab_;  ///< the card of the popup; copied for each reward
    engine::Ref<Lumora::UButton> popoutCloseButton_, playButton_, normalPrefab_;
    engine::Ref<Lumora::UText> levelNumText_, challenge_;
    engine::Ref<Lumora::UWidget> items_;
    engine::Ref<Lumora::ULayoutBox> enemyRoot_, rewardsLayout_;
    std::vector<engine::Ref<Lumora::UButton>> enemies_;
    std::vector<engine::Ref<Lumora::UComponent>> rewards_;
};

}  // namespace Vantorel
