// Reveals something new: a chip, a chip that has become stronger, or a feature that has just opened.
//
// Reveals that are requested while one is shown wait in a queue. `UIManager::CheckUnlocks` runs once, after the last one.
#pragma once

#include <deque>

#include "archive/PanelInfos.h"
#include "ui/framework/drawables/UImage.h"
#include "ui/game/BasePanel.h"
#include "ui/game/meta/ChipButton.h"

namespace Vantorel {

class ChipUnboxPanel final : public BasePanel {
public:
    engine::Ref<ChipButton> chipButton;
    engine::Ref<Lumora::UButton> closeButton;
    engine::Ref<Lumora::UImage> unlockImage;
    engine::Ref<Lumora::UText> unlockText;
    engine::Ref<Lumora::UWidget> image3;          ///< visible only together with `text3`
    engine::Ref<Lumora::UText> lvText, lvText2;   ///< the chip's level before, and its new level
    engine::Ref<Lumora::UText> text1, text2, text3;  ///< what the chip does while owned, while equipped, and newly at this level

    void OnCreated() override;
    /// Expects a `ChipUnboxInfo`: the chip or the feature to show. If the panel already shows one, the new one waits in a queue.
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
