// The collection: all buffs that battles offer, by rarity. The player can limit it to one line, the buffs of one kind such as fire.
#pragma once

#include <vector>

#include "ui/framework/controls/UButton.h"
#include "ui/framework/drawables/UText.h"
#include "ui/framework/widgets/UScrollRect.h"
#include "ui/game/BasePanel.h"

namespace Vantorel {

class BuffPanel final : public BasePanel {
public:
    engine::Ref<Lumora::UButton> selectBtn;               ///< opens and closes the list of the kinds of buffs
    std::vector<engine::Ref<Lumora::UButton>> selectTab;  ///< one button for each kind of buffs; the first shows all
    engine::Ref<Lumora::UText> selectTitle;
    engine::Ref<Lumora::UScrollRect> rogueScroll;

    /// Shows only the buffs of one kind. `idx`: index of the kind's button in `selectTab`.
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
