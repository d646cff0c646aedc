// Widgets of `CircuitPanel`, the tree of permanent upgrades: `CircuitNode` shows an upgrade node of this circuit board, `CircuitUnit` a level of the
// board with its nodes.
#pragma once

#include <vector>

#include "archive/ChipArchive.h"
#include "engine/media/SoundPath.h"
#include "engine/scene/Component.h"
#include "ui/framework/controls/UButton.h"

namespace Vantorel {

class CircuitNode final : public engine::Component {
public:
    std::vector<engine::Ref<Lumora::UComponent>> lines;  ///< the lines from this node to the next nodes; lit if this node is unlocked
    engine::Ref<Lumora::UButton> button;
    engine::SoundPath litSound;
    int id = 0;

    /// Makes this widget show the node at this level and position of the circuit board. `last`: it is the board's last node, so no lines lead on from
    /// it. `hide`: the board has no such node, so the widget is hidden.
    void Init(int level, CircuitBoardPos pos, bool last, bool hide);
    void Refresh();

    /// Whether the player has unlocked this upgrade node. False if the widget is hidden.
    bool Unlocked() const { return IsShown() && unlocked_; }
    /// Whether the player can unlock this upgrade node now, its price aside. False if the widget is hidden.
    bool CanUnlock() const { return IsShown() && canUnlock_; }
    /// Whether the player can unlock this upgrade node now and has enough to pay its price.
    bool CanAfford() const;

    FIELDS(lines, button, litSound)

private:
    bool IsShown() const { return button->Visibility() != Lumora::EVisibility::Collapsed; }
    void HideLines();
    void LightUp();
    void OnClick(Lumora::UContent*, Lumora::FPointerEventData&);
    void OnRenderTooltip(Lumora::UButton*, Lumora::UComponent* tooltip);

    bool unlocked_ = false, canUnlock_ = false;
};

class CircuitUnit final : public engine::Component {
public:
    static constexpr CircuitBoardPos POSITIONS[] = {CircuitBoardPos::First, CircuitBoardPos::Left, CircuitBoardPos::Right, CircuitBoardPos::Big};

    engine::OrderedMap<CircuitBoardPos, engine::Ref<CircuitNode>> nodes;
    int level = 0;

    /// Makes this widget show the upgrade nodes of a level of the circuit board. `last`: it is the board's last level, which has only one node.
    void Init(int itsLevel, bool last);
    void Refresh();
    CircuitNode& At(CircuitBoardPos pos) const { return **nodes.Find(pos); }

    FIELDS(nodes)
};

}  // namespace Vantorel
