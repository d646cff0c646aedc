// The popup that shows what the player has just got. It only shows: whoever opens it has given, or gives, the things themselves.
//
// The gold button sends coins, gems and stamina flying to the top bar; a tap anywhere else just closes.
#pragma once

#include <utility>
#include <vector>

#include "engine/scene/Routine.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/widgets/ULayoutBox.h"
#include "ui/game/BasePanel.h"
#include "ui/game/RewardItem.h"

namespace engine {
class ClipPlayer;
}

namespace Vantorel {

class RewardPanel final : public BasePanel {
public:
    engine::Ref<Lumora::UButton> confirmButton;  ///< all of the screen; comes when everything was seen coming
    engine::Ref<Lumora::ULayoutBox> layout;

    void OnCreated() override;
    /// What comes while others are shown waits until the player leaves them.
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;
    void OnFirstFrame() override;
    void OnCloseClick(Lumora::UContent* content, Lumora::FPointerEventData& data) override;

private:
    using Rewards = std::vector<std::shared_ptr<BaseInfo>>;

    float PlayOpening();
    void AddCells();
    std::vector<int> Chips() const;
    engine::Routine ShowConfirm(float waitTime);
    engine::Routine Reveal(float waitTime);
    void Leave();
    void FlyCurrencies();
    static void OpenAll(const Rewards& rewards);

    engine::Ref<RewardItem> cell_;
    std::vector<std::pair<engine::Ref<RewardItem>, RewardItem::Pair>> rewardItems_;  ///< chips count nothing
    Rewards waiting_;
};

}  // namespace Vantorel
