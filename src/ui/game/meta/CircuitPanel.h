// The panel of the circuit board, a tree of permanent upgrades. It opens scrolled to the next upgrade node that the player can unlock.
#pragma once

#include <vector>

#include "ui/framework/drawables/UText.h"
#include "ui/framework/widgets/ULayoutBox.h"
#include "ui/framework/widgets/UScrollRect.h"
#include "ui/game/BasePanel.h"
#include "ui/game/meta/CircuitNode.h"

namespace Vantorel {

class CircuitPanel final : public BasePanel {
public:
    engine::Ref<Lumora::UScrollRect> scroll;
    engine::Ref<Lumora::ULayoutBox> layout;
    engine::Ref<Lumora::UText> level;
    std::vector<engine::Ref<CircuitUnit>> units;  ///< the levels of the circuit board, from the first to the last

    void Refresh();
    /// Scrolls to the upgrade node that the player can unlock next; to the top if there is none.
    void RefreshPos();

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void ShowSelf() override;
    void OnRequest(PanelRequest request) override;

private:
    void InitCircuit();
    int GetMaxLevel() const;  ///< the highest level of the board on which the player has unlocked a node; 0: none
    /// Of the upgrade nodes that the player can unlock now (their prices aside), returns the one on the highest level of the board. Leaves out big
    /// nodes. Null if there is none.
    CircuitNode* GetFarrestCanUnlockNode() const;
    /// Returns the upgrade node to scroll to: the first big node that the player can unlock and pay for, else `GetFarrestCanUnlockNode`. The
    /// introduction of the board ignores big nodes. May be null.
    CircuitNode* NextNode() const;
    void CheckGuide();

    bool isHeld_ = false;  ///< true while scrolling is disabled, because an introduction highlights a node
};

}  // namespace Vantorel
