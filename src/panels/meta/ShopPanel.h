// The shop: a scrolling list with chests, the offers of the day, and coins. Gems are not for sale.
#pragma once

#include <string>
#include <vector>

#include "panels/BasePanel.h"
#include "panels/meta/NormalItemCell.h"
#include "ui/widgets/ULayoutBox.h"
#include "ui/widgets/UScrollRect.h"

namespace Vantorel {

class ShopPanel final : public BasePanel {
public:
    engine::Ref<Lumora::UScrollRect> scrollRect;
    engine::Ref<Lumora::ULayoutBox> content;
    std::vector<engine::Ref<NormalItemCell>> items;  ///< all slots of the shop, also the slots of chests (`EggItemCell`)

    /// Updates all slots of the shop to their current offers.
    void RefreshButtons();

    // --- Scrolling ---
    void GotoArea(DisplayAreaType type) { Start(ScrollToArea(type)); }
    void GotoChest() { Start(ScrollToNode("kaibaoxiang")); }
    void GotoGoldPack() { Start(ScrollToNode("golds")); }
    void GotoDiamondPack() { Start(ScrollToNode("zuanshi")); }

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnRequest(PanelRequest request) override;
    void ShowPart(int area) override { GotoArea(static_cast<DisplayAreaType>(area)); }

private:
    void ShowNotices();
    void InitItems();
    /// If the tutorial of chests is running, makes the next rare chest free and highlights the button that buys it.
    void CheckChestGuide();
    void RefreshPrices();
    engine::Routine FollowMidnight();
    engine::Routine ScrollToArea(DisplayAreaType type);
    engine::Routine ScrollToNode(std::string name);
};

}  // namespace Vantorel
