// The popup of an upgrade on the circuit board, the character's upgrade tree: tells what the upgrade does, and unlocks it for its price or for
// watching an advert.
#pragma once

#include "archive/ChipArchive.h"
#include "archive/ItemGroup.h"
#include "panels/BasePanel.h"
#include "panels/SmallItem.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UImage.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

struct CircuitPopoutInfo : BaseInfo {
    CircuitNodeData node;
    explicit CircuitPopoutInfo(int id) : node(id) {}
};

class CircuitPopoutPanel final : public BasePanel {
public:
    engine::Ref<Lumora::UText> title, detail;
    engine::Ref<Lumora::UImage> icon, reaction;  ///< `reaction`: shown instead of the text `detail` if the upgrade brings a reaction of two elements
    engine::Ref<Lumora::UButton> upgrade, upgradeAd, closeButton;
    engine::Ref<SmallItem> iconNum;  ///< the price of the upgrade
    ItemGroup cost;

    void OnCreated() override;
    /// Expects a `CircuitPopoutInfo`, which names the upgrade to show.
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;
    void CheckButtons() override { ShowPrice(); }

private:
    void ShowNode(const CircuitNodeData& node);
    void ShowPrice();  ///< also shows whether the player can pay it, which may change while the panel is open
    void CheckGuide();
    void OnUpgradeClick();
    void OnUpgradeAdClick();
};

}  // namespace Vantorel
