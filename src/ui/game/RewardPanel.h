// The popup that shows what the player has just got. It gives nothing: the code that opens it adds the items to the player record.
//
// The gold button closes it and lets coins, gems and stamina fly to the top bar. A tap anywhere else only closes it.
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
    engine::Ref<Lumora::UButton> confirmButton;  ///< closes the panel at a tap anywhere on the screen; active after the opening animation
    engine::Ref<Lumora::ULayoutBox> layout;

    void OnCreated() override;
    /// Expects a `RewardInfo`. If the panel is already showing rewards, the new ones appear after the player has closed it.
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
    /// The cells, each with the item and the count that it shows. For a chip, which has no count, the inner pair is empty.
    std::vector<std::pair<engine::Ref<RewardItem>, RewardItem::Pair>> rewardItems_;
    Rewards waiting_;
};

}  // namespace Vantorel
