// The collection: every buff that battles offer, by rarity; all of them, or those of one line.
#pragma once

#include <vector>

#include "ui/framework/controls/UButton.h"
#include "ui/framework/drawables/UText.h"
#include "ui/framework/widgets/UScrollRect.h"
#include "ui/game/BasePanel.h"

namespace Vantorel {

class BuffPanel final : public BasePanel {
public:
    engine::Ref<Lumora::UButton> selectBtn;               ///< opens and closes the choice of a line
    std::vector<engine::Ref<Lumora::UButton>> selectTab;  ///< the lines
    engine::Ref<Lumora::UText> selectTitle;
    engine::Ref<Lumora::UScrollRect> rogueScroll;

    /// Shows the buffs of this line, and closes the choice.
    void Refresh(int idx);

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void OnSwitchBtnClick(Lumora::UContent*, Lumora::FPointerEventData&);
    void OnLineClick(Lumora::UContent*, Lumora::FPointerEventData&, int idx);
    void OpenSelect(bool isOpen);

    engine::Ref<Lumora::UButton> backButton_;
    int tagIdx_ = -1;
    bool selectBtnOpen_ = false;
};

}  // namespace Vantorel
