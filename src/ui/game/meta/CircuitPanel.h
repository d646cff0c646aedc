// The circuit board: a tree of upgrades that last for ever. It opens where the player goes on.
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
    std::vector<engine::Ref<CircuitUnit>> units;  ///< from the first level on

    void Refresh();
    /// Scrolls to where the player goes on.
    void RefreshPos();

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void ShowSelf() override;
    void OnRequest(PanelRequest request) override;

private:
    void InitCircuit();
    int GetMaxLevel() const;  ///< that has a lit node; 0: none
    /// The furthest that can be lit, big ones aside. Null when there is none.
    CircuitNode* GetFarrestCanUnlockNode() const;
    CircuitNode* NextNode() const;
    void CheckGuide();

    bool isHeld_ = false;  ///< by the introduction, while it points at a node
};

}  // namespace Vantorel
