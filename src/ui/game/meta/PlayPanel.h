// The popup between choosing a level and playing it: who waits there, what a victory pays, what can be taken along, and "Play".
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
    /// Shows a level of the list of its type. Who is not logged in does that first, and asks again. False: it did not open.
    static bool OpenLevel(LevelType type, int index);
    /// The end of the story: nothing to win there, and nothing to fear.
    static bool IsClosing(const LevelNumber& level) { return level.type() == LevelType::MainLine && level.metaData.bricks.empty(); }
    /// The page of controllers "type", for a kind of level.
    static int GetStateIndex(LevelState state);
    /// The page of what is not open yet.
    static constexpr int LOCKED_PAGE = 3;
    /// The page of controllers "star" beyond three.
    static constexpr int NO_STARS_PAGE = 4;

    void OnCreated() override;
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;
    /// The map below becomes active again.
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

    engine::Ref<Lumora::UComponent> tankuang_, rewardPrefab_;
    engine::Ref<Lumora::UButton> popoutCloseButton_, playButton_, normalPrefab_;
    engine::Ref<Lumora::UText> levelNumText_, challenge_;
    engine::Ref<Lumora::UWidget> items_;
    engine::Ref<Lumora::ULayoutBox> enemyRoot_, rewardsLayout_;
    std::vector<engine::Ref<Lumora::UButton>> enemies_;
    std::vector<engine::Ref<Lumora::UComponent>> rewards_;
};

}  // namespace Vantorel
