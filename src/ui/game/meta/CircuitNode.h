// Widgets of `CircuitPanel`: a node of the circuit board, and a level of the board with its four nodes.
#pragma once

#include <vector>

#include "archive/ChipArchive.h"
#include "engine/media/SoundPath.h"
#include "engine/scene/Component.h"
#include "ui/framework/controls/UButton.h"

namespace Vantorel {

class CircuitNode final : public engine::Component {
public:
    std::vector<engine::Ref<Lumora::UComponent>> lines;  ///< to the next nodes; they light up with this one
    engine::Ref<Lumora::UButton> button;
    engine::SoundPath litSound;
    int id = 0;

    /// `last`: the node ends the board, so its lines are hidden. `hide`: the board has no such node, so all of it is hidden.
    void Init(int level, CircuitBoardPos pos, bool last, bool hide);
    void Refresh();

    // All false while the node is hidden.
    bool Unlocked() const { return IsShown() && unlocked_; }
    bool CanUnlock() const { return IsShown() && canUnlock_; }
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

    /// `last`: the level ends the board and has only its first node.
    void Init(int itsLevel, bool last);
    void Refresh();
    CircuitNode& At(CircuitBoardPos pos) const { return **nodes.Find(pos); }

    FIELDS(nodes)
};

}  // namespace Vantorel
