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
    std::vector<engine::Ref<CircuitUnit>> units;  ///< from the first level on

    void Refresh();
    /// Scrolls to `NextNode`.
    void RefreshPos();

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void ShowSelf() override;
    void OnRequest(PanelRequest request) override;

private:
    void InitCircuit();
    int GetMaxLevel() const;  ///< the highest level with an unlocked node; 0: none
    /// The furthest node that can be unlocked, except big ones. Null if there is none.
    CircuitNode* GetFarrestCanUnlockNode() const;
    /// The first big node that the player can unlock and pay for, else `GetFarrestCanUnlockNode`.
    CircuitNode* NextNode() const;
    void CheckGuide();

    bool isHeld_ = false;  ///< scrolling is disabled, see `OnFrame`
};

}  // namespace Vantorel
