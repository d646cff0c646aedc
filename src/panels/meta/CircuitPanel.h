// The panel of the circuit board, the character's upgrade tree. It opens scrolled to an upgrade that the player can unlock.
#pragma once

#include <vector>

#include "panels/BasePanel.h"
#include "panels/meta/CircuitNode.h"
#include "ui/drawables/UText.h"
#include "ui/widgets/ULayoutBox.h"
#include "ui/widgets/UScrollRect.h"

namespace Vantorel {

class CircuitPanel final : public BasePanel {
public:
    engine::Ref<Lumora::UScrollRect> scroll;
    engine::Ref<Lumora::ULayoutBox> layout;
    engine::Ref<Lumora::UText> level;
    std::vector<engine::Ref<CircuitUnit>> units;  ///< the levels of the upgrade tree, from the first to the last

    void Refresh();
    /// Scrolls to an upgrade that the player can unlock, preferably a big one that he can pay for; to the top if there is none.
    void RefreshPos();

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void ShowSelf() override;
    void OnRequest(PanelRequest request) override;

private:
    void InitCircuit();
    int GetMaxLevel() const;  ///< the highest level of the tree at which the player has unlocked an upgrade; 0: none
    /// Returns an upgrade that can be unlocked now; if there are several, one from the highest level of the tree. Ignores prices, and leaves out big
    /// upgrades. Null if there is none.
    CircuitNode* GetFarrestCanUnlockNode() const;
    /// Returns the upgrade to which the panel scrolls: a big one if the player can unlock and pay for it, else `GetFarrestCanUnlockNode`. Leaves out
    /// big upgrades during the panel's tutorial. May be null.
    CircuitNode* NextNode() const;
    void CheckGuide();

    bool isHeld_ = false;  ///< true while scrolling is disabled, because a tutorial highlights an upgrade
};

}  // namespace Vantorel
