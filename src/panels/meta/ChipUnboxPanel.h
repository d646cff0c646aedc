// The popup that announces a new chip (equipment of the character), a chip that has reached a higher level, or a newly unlocked feature.
//
// An announcement that is requested while another one is shown waits in a queue. After the last one, `UIManager::CheckUnlocks` looks for further
// unlocked features.
#pragma once

#include <deque>

#include "archive/PanelInfos.h"
#include "panels/BasePanel.h"
#include "panels/meta/ChipButton.h"
#include "ui/drawables/UImage.h"

namespace Vantorel {

class ChipUnboxPanel final : public BasePanel {
public:
    engine::Ref<ChipButton> chipButton;
    engine::Ref<Lumora::UButton> closeButton;
    engine::Ref<Lumora::UImage> unlockImage;
    engine::Ref<Lumora::UText> unlockText;
    engine::Ref<Lumora::UWidget> image3;          ///< a label "New", shown if the new level adds an effect
    engine::Ref<Lumora::UText> lvText, lvText2;   ///< the chip's old and new level
    engine::Ref<Lumora::UText> text1, text2, text3;  ///< effects of the chip: while owned; while equipped; added by the new level

    void OnCreated() override;
    /// Expects a `ChipUnboxInfo`, which names the chip or the feature to announce. If the panel is still showing another announcement, the new one
    /// waits in a queue.
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;
    void OnCloseClick(Lumora::UContent* content, Lumora::FPointerEventData& data) override;

private:
    void Show(std::shared_ptr<BaseInfo> next);
    void ShowUnlock(const UnlockSystemData& unlock);
    void ShowChip(const ChipData& chip);
    void Fly(const UnlockSystemData& unlock, bool isLast);

    std::deque<std::shared_ptr<BaseInfo>> queue_;
};

}  // namespace Vantorel
