// The popup that shows the rewards that the player has just got. The code that opens it has to add them to the player record; the popup doesn't.
//
// Its button closes the popup and lets coins, gems and stamina fly to the top bar. A tap anywhere else only closes it. If there is a chip among the
// rewards, `ChipUnboxPanel` opens and shows it. If it is the only chip and no further rewards wait, the popup closes without showing
// the other rewards.
#pragma once

#include <utility>
#include <vector>

#include "engine/scene/Routine.h"
#include "panels/BasePanel.h"
#include "panels/RewardItem.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UImage.h"
#include "ui/widgets/ULayoutBox.h"

namespace engine {
class ClipPlayer;
}

namespace Vantorel {

class RewardPanel final : public BasePanel {
public:
    engine::Ref<Lumora::UButton> confirmButton;  ///< closes the panel at a tap anywhere on the screen; inactive until the rewards appear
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
    engine::Ref<Lumora::UImage> ribbon_;
    /// The cells of the rewards, each with its item and count, by which currencies fly to the top bar. For a chip the inner pair is empty.
    std::vector<std::pair<engine::Ref<RewardItem>, RewardItem::Pair>> rewardItems_;
    Rewards waiting_;
};

}  // namespace Vantorel
