// The collection of all buffs that battles offer, grouped by rarity. The player can filter it by the kind of buff, such as fire.
#pragma once

#include <vector>

#include "panels/BasePanel.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UText.h"
#include "ui/widgets/UScrollRect.h"

namespace Vantorel {

class BuffPanel final : public BasePanel {
public:
    engine::Ref<Lumora::UButton> selectBtn;               ///< opens and closes the menu with the filters in `selectTab`
    std::vector<engine::Ref<Lumora::UButton>> selectTab;  ///< filters: the first button shows all buffs, each other button one kind
    engine::Ref<Lumora::UText> selectTitle;
    engine::Ref<Lumora::UScrollRect> rogueScroll;

    /// Filters the buffs by kind, and closes the menu of filters. `idx`: index of the filter's button in `selectTab`; 0 shows all buffs.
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
