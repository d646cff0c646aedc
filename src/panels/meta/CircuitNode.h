// Widgets of `CircuitPanel`, which shows the circuit board, the character's upgrade tree. `CircuitNode` shows one upgrade. `CircuitUnit` shows one
// level of the tree, which has up to four upgrades.
#pragma once

#include <vector>

#include "archive/ChipArchive.h"
#include "engine/media/SoundPath.h"
#include "engine/scene/Component.h"
#include "ui/controls/UButton.h"

namespace Vantorel {

class CircuitNode final : public engine::Component {
public:
    std::vector<engine::Ref<Lumora::UComponent>> lines;  ///< the lines from this upgrade to the next ones; lit if this upgrade is unlocked
    engine::Ref<Lumora::UButton> button;
    engine::SoundPath litSound;
    int id = 0;

    /// Makes this widget show the upgrade at this level and position of the tree. `last`: no lines lead on from this upgrade. `hide`: hides the
    /// widget, because the tree has no upgrade there.
    void Init(int level, CircuitBoardPos pos, bool last, bool hide);
    void Refresh();

    /// Whether the player has unlocked this upgrade. False if the widget is hidden.
    bool Unlocked() const { return IsShown() && unlocked_; }
    /// Whether this upgrade can be unlocked now. Doesn't check whether the player can pay for it. False if the widget is hidden.
    bool CanUnlock() const { return IsShown() && canUnlock_; }
    /// Whether this upgrade can be unlocked now and the player can pay for it.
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

    /// Makes the widgets in `nodes` show the upgrades of one level of the tree. `last`: this is the tree's last level, which has only one upgrade.
    void Init(int itsLevel, bool last);
    void Refresh();
    CircuitNode& At(CircuitBoardPos pos) const { return **nodes.Find(pos); }

    FIELDS(nodes)
};

}  // namespace Vantorel
