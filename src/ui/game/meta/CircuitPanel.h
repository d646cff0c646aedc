// The circuit board: a tree of permanent upgrades. The panel opens at the next node that the player can unlock.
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
    std::vector<engine::Ref<CircuitUnit>> units;  ///< the levels of the circuit board, from the first on

    void Refresh();
    /// Scrolls to the node that the player can unlock next.
    void RefreshPos();

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void ShowSelf() override;
    void OnRequest(PanelRequest request) override;

private:
    void InitCircuit();
    int GetMaxLevel() const;  ///< the highest level on which the player has unlocked a node; 0: none
    /// Returns the last node of the board that the player can unlock, not counting big nodes. Null if there is none.
    CircuitNode* GetFarrestCanUnlockNode() const;
    /// Returns the node to scroll to: the first big one that the player can unlock and pay for, else `GetFarrestCanUnlockNode`. May be null.
    CircuitNode* NextNode() const;
    void CheckGuide();

    bool isHeld_ = false;  ///< true while scrolling is disabled because the introduction highlights a node
};

}  // namespace Vantorel
