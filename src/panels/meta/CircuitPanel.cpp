#include "panels/meta/CircuitPanel.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "archive/UnlockArchive.h"
#include "archive/tables/Tables.h"
#include "engine/scene/ClassRegistry.h"
#include "panels/Copies.h"
#include "panels/GuideConst.h"
#include "panels/GuideManager.h"
#include "ui/core/CanvasUpdateMgr.h"

namespace Vantorel {

REGISTER_COMPONENT(CircuitPanel)

void CircuitPanel::OnCreated() {
    BasePanel::OnCreated();
    Bind(scroll, "ScrollRect");
    Bind(layout, "ScrollRect/View/Content");
    Bind(level, "level/Text");
    InitCircuit();
    Refresh();
}

void CircuitPanel::InitCircuit() {
    engine::Ref<Lumora::UWidget> templates[2];  // for even levels, for odd levels
    Bind(templates[0], "ScrollRect/View/Content/Part2");
    Bind(templates[1], "ScrollRect/View/Content/Part1");
    for (const auto& source : templates) source->SetVisibility(Lumora::EVisibility::Collapsed);
    const int last = Tb::Inst().CircuitBoardTb.MaxLevel();
    for (int i = 1; i <= last; ++i) {
        auto& unit = *CopyOf(*templates[i % 2]).GetObject().Get<CircuitUnit>();
        unit.Init(i, i == last);
        units.emplace_back(&unit);
    }
    scroll->SetLayoutDirty();
}

void CircuitPanel::OnFirstFrame() {
    CheckGuide();  // first, because `RefreshPos` scrolls to the node at which the running tutorial points
    RefreshPos();
}

void CircuitPanel::ShowSelf() {
    BasePanel::ShowSelf();
    Refresh();
}

void CircuitPanel::OnRequest(PanelRequest request) {
    if (request == PanelRequest::Refresh) Refresh();
}

void CircuitPanel::Refresh() {
    for (const auto& unit : units) unit->Refresh();
    level->SetTextIdWithParams("board_level", GetMaxLevel());
}

// --- The next node ---

int CircuitPanel::GetMaxLevel() const {
    for (const auto& unit : std::views::reverse(units))
        if (std::ranges::any_of(CircuitUnit::POSITIONS, [&](CircuitBoardPos pos) { return unit->At(pos).Unlocked(); })) return unit->level;
    return 0;
}

CircuitNode* CircuitPanel::GetFarrestCanUnlockNode() const {
    for (const auto& unit : std::views::reverse(units))
        for (CircuitBoardPos pos : {CircuitBoardPos::Right, CircuitBoardPos::Left, CircuitBoardPos::First})
            if (unit->At(pos).CanUnlock()) return &unit->At(pos);
    return nullptr;
}

CircuitNode* CircuitPanel::NextNode() const {
    if (!GuideManager::GuideKeyRunning(GuideConst::CIRCUIT))
        for (const auto& unit : units)
            if (unit->At(CircuitBoardPos::Big).CanAfford()) return &unit->At(CircuitBoardPos::Big);
    return GetFarrestCanUnlockNode();
}

void CircuitPanel::RefreshPos() {
    Lumora::CanvasUpdateMgr::ForceRebuildLayoutImmediateIfDirty(scroll.Get());
    const CircuitNode* node = NextNode();
    if (!node) return scroll->GoToPos({}, true);
    float y = layout->GetTransform().ToLocal(node->button->GetTransform().Position()).y;
    scroll->GoToPos({0, -scroll->RectSize().y / 2 - y}, true);
}

// --- The tutorial ---

/// Shows the tutorial's second step. After a defeat, the button "Get stronger" leads here without the first one.
void CircuitPanel::CheckGuide() {
    if (!GuideManager::GuideKeyRunning(GuideConst::CIRCUIT) && !UnlockUtil::IsGuiding(ExternalSystem::Board)) return;
    CircuitNode* node = GetFarrestCanUnlockNode();
    if (!node) return GuideManager::Instance()->FinishCurrentGuide();
    GuideManager::Instance()->DoGuide(GuideConst::CIRCUIT, 1, node->button.Get(), 0.4f);
}

/// Disables scrolling while the tutorial highlights a node. Checked in each frame, because the tutorial can end in several ways.
void CircuitPanel::OnFrame() {
    bool isHeld = GuideManager::GuideKeyRunning(GuideConst::CIRCUIT) && GuideManager::IsAnyGuiding();
    if (std::exchange(isHeld_, isHeld) != isHeld) scroll->SetScrollDisabled(isHeld);
}

}  // namespace Vantorel
