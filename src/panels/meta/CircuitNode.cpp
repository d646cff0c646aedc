#include "panels/meta/CircuitNode.h"

#include <fmt/core.h>

#include "archive/ArchiveUtil.h"
#include "archive/ItemGroup.h"
#include "archive/SoundManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/ClassRegistry.h"
#include "panels/Clicks.h"
#include "panels/GUIConst.h"
#include "panels/RedDotConst.h"
#include "panels/UIManager.h"
#include "panels/meta/CircuitPopoutPanel.h"
#include "ui/drawables/UImage.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

REGISTER_COMPONENT(CircuitNode)
REGISTER_COMPONENT(CircuitUnit)

using Lumora::EVisibility;

// --- A node ---

void CircuitNode::Init(int level, CircuitBoardPos pos, bool last, bool hide) {
    button->SetVisibility(hide ? EVisibility::Collapsed : EVisibility::SelfHitTestInvisible);
    if (hide || last) HideLines();
    if (hide) return;
    id = CircuitNodeData(level, static_cast<int>(pos)).id;
    unlocked_ = ArchiveUtil::CircuitBoard().IsUnlocked(id);  // so that `Refresh` doesn't play the animation of a new unlock
    button->SetRedKey(fmt::format(RedDotConst::CircuitNodeKey, id));
    button->Tooltip().onRenderTooltip.SetListener(this, &CircuitNode::OnRenderTooltip);
    Refresh();
}

void CircuitNode::HideLines() {
    for (const auto& line : lines) line->SetVisibility(EVisibility::Collapsed);
}

void CircuitNode::Refresh() {
    if (!IsShown()) return;
    const CircuitBoardArchive& board = ArchiveUtil::CircuitBoard();
    bool wasUnlocked = std::exchange(unlocked_, board.IsUnlocked(id));
    canUnlock_ = board.CheckUnlockable(id);

    SetUsable(*button, unlocked_ || canUnlock_, "board_locked");
    button->Tooltip().SetEnabled(unlocked_);
    button->onClick.RemoveListener(this, &CircuitNode::OnClick);
    if (canUnlock_) button->onClick.AddListener(this, &CircuitNode::OnClick);

    std::vector<FinalDesc> does = CircuitNodeData(id).description();
    dynamic_cast<Lumora::UImage&>(*button->Icon()).SetSprite(does.empty() ? nullptr : does.front().Icon.Get());
    button->TryChangePage("state", unlocked_ ? 1 : canUnlock_ ? 2 : 0);
    for (const auto& line : lines) line->TryChangePage("state", unlocked_ ? 1 : 0);
    if (unlocked_ && !wasUnlocked) LightUp();
}

void CircuitNode::LightUp() {
    SoundManager::Play(litSound);
    GetObject().Get<engine::ClipPlayer>()->Play("lit");
    for (const auto& line : lines) line->GetObject().Get<engine::ClipPlayer>()->Play("lit");
}

bool CircuitNode::CanAfford() const { return CanUnlock() && ItemGroup(CircuitNodeData(id).Cost()).IsEnough(); }

void CircuitNode::OnClick(Lumora::UContent*, Lumora::FPointerEventData&) {
    if (BasePanel* popout = UIManager::Instance()->OpenUI(GUIConst::CIRCUIT_POPOUT_PANEL)) popout->Init(std::make_shared<CircuitPopoutInfo>(id));
}

void CircuitNode::OnRenderTooltip(Lumora::UButton*, Lumora::UComponent* tooltip) {
    std::vector<FinalDesc> does = CircuitNodeData(id).description();
    if (does.empty()) return;
    tooltip->GetChildWithPath<Lumora::UText>("Name")->SetText(does.front().Name);
    tooltip->GetChildWithPath<Lumora::UText>("Detail")->SetText(does.front().Description);
}

// --- A level ---

void CircuitUnit::Init(int itsLevel, bool last) {
    level = itsLevel;
    for (CircuitBoardPos pos : POSITIONS) {
        bool isFirst = pos == CircuitBoardPos::First;
        At(pos).Init(level, pos, last && isFirst, last && !isFirst);
    }
}

void CircuitUnit::Refresh() {
    for (CircuitBoardPos pos : POSITIONS) At(pos).Refresh();
}

}  // namespace Vantorel
