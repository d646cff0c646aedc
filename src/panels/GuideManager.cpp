#include "panels/GuideManager.h"

#include <algorithm>

#include "archive/ArchiveUtil.h"
#include "core/LogAf.h"
#include "engine/canvas/EventSystem.h"
#include "panels/GUIConst.h"
#include "panels/GuideConst.h"
#include "panels/RedDotManager.h"
#include "panels/TabPanel.h"
#include "panels/UIManager.h"
#include "ui/core/Utils.h"
#include "ui/widgets/GuideMgr.h"
#include "ui/widgets/UGuide.h"

namespace Vantorel {

REGISTER_COMPONENT(GuideManager)

using Lumora::GuideMgr;
using Lumora::UButton;

bool GuideManager::GuideKeyDone(const std::string& key) { return ArchiveUtil::HasGuideFinished(key); }
bool GuideManager::IsAnyGuiding() {
    return !GuideMgr::ActiveGuideID().empty() || (UIManager::Instance() && UIManager::Instance()->HasUIIns(GUIConst::MASK_PANEL));
}

bool GuideManager::IsWithinReach(const UButton& button) {
    engine::PointerEvent finger;
    finger.position = UIManager::Instance()->UI2ScreenPosition(button.Position());
    const engine::Object& veil = GuideMgr::GuideCanvas()->GetObject();
    for (const engine::RaycastHit& hit : engine::EventSystem::Get().RaycastAll(finger))
        if (!hit.object->IsChildOf(veil)) return hit.object->IsChildOf(button.GetObject());
    return false;
}

std::string GuideManager::GetGuideId() const {
    const auto& steps = GuideConst::Steps(curKey_);
    auto index = static_cast<size_t>(curIndex_);
    return index < steps.size() ? steps[index].guideID : "";
}

// --- A step ---

void GuideManager::DoGuide(const std::string& key, int step, UButton* button, float waitTime) {
    if (curKey_.empty()) StartKey(key);
    if (curKey_ != key) return;
    if (stepRoutine_.IsRunning() && step <= curIndex_) return;  // screens repeat this call
    EndStep();
    curIndex_ = step;
    std::string guideID = GetGuideId();
    if (guideID.empty()) return FinishCurrentGuide();  // a key without steps
    if (button) PointAt(*button, guideID);
    // Started by `UIManager`, so that the routine ends with the scene.
    stepRoutine_ = UIManager::Instance()->Start(button ? KeepShowing(guideID, waitTime) : Show(guideID, waitTime));
}

void GuideManager::StartKey(const std::string& key) {
    PlatformPort::Get().LogGuidTaskStart(key);
    LogAfGuideStart(key);
    curKey_ = key;
    curIndex_ = -1;
}

void GuideManager::PointAt(UButton& button, const std::string& guideID) {
    button.SetInteractable(true);
    button.TryChangePage("lock", 0);
    auto* guide = button.GetChildWithPath<Lumora::UGuide>(Lumora::Defines::NAME_GUIDE);
    if (!guide) guide = Lumora::Utils::InstantiateWidget<Lumora::UGuide>(guideTemplate, &button.GetObject());
    guide->SetGuideID(guideID);
    button.onClick.AddListener(this, &GuideManager::CloseGuide);  // runs after the button's own listeners
    button_ = &button;
}

engine::Routine GuideManager::KeepShowing(std::string guideID, float waitTime) {
    auto isFree = [this] { return button_ && IsWithinReach(*button_); };
    // A later step is shown immediately: the step before has just opened its panel, and nothing may open in between.
    bool isDue = curIndex_ > 0 || isFree();
    while (button_) {
        if (isDue && TabPanel::IsOpenTab(*button_)) {
            co_await engine::NextFrame();  // `Start` must have returned before another step begins
            co_return GoOn();
        }
        if (isDue) {
            co_await Show(guideID, waitTime);
            while (isFree()) co_await engine::NextFrame();
            Hide();
        } else {
            co_await engine::NextFrame();
        }
        isDue = isFree();
    }
}

engine::Routine GuideManager::Show(std::string guideID, float waitTime) {
    constexpr float PATIENCE = 3;
    UIManager::Instance()->OpenUI(GUIConst::MASK_PANEL);
    co_await engine::Seconds(waitTime);
    PanelPort::Get().CloseUI(GUIConst::MASK_PANEL);
    GuideMgr::OpenGuide(guideID);
    skipWait_ = UIManager::Instance()->After(PATIENCE, [] { UIManager::Instance()->OpenUI(GUIConst::SKIP_GUIDE_PANEL); });
}

void GuideManager::CloseGuide(Lumora::UContent* control, Lumora::FPointerEventData&) {
    // The button's own listener runs first: it may have started the next step already, or destroyed the button.
    if (control->InstanceId() == button_.Id()) GoOn();
}

void GuideManager::GoOn() {
    EndStep();
    const auto& steps = GuideConst::Steps(curKey_);
    auto index = static_cast<size_t>(curIndex_);
    if (index + 1 >= steps.size()) FinishCurrentGuide();
    else if (!steps[index].panelID.empty()) GoToPanel(steps[index].panelID);
}

void GuideManager::Hide() {
    skipWait_.Stop();
    GuideMgr::CloseActiveGuide();
    PanelPort::Get().CloseUI(GUIConst::MASK_PANEL);
    PanelPort::Get().CloseUI(GUIConst::SKIP_GUIDE_PANEL);
}

void GuideManager::EndStep() {
    stepRoutine_.Stop();
    Hide();
    if (button_) button_->onClick.RemoveListener(this, &GuideManager::CloseGuide);
    button_ = nullptr;
}

// --- Ending a tutorial ---

void GuideManager::Interrupt() {
    curKey_.clear();
    EndStep();
}

void GuideManager::FinishCurrentGuide() {
    if (curKey_.empty()) return;
    std::string key = std::exchange(curKey_, "");
    EndStep();
    ArchiveUtil::FinishGuide(key);
    UnlockUtil::EndGuide(GuideConst::System(key));
    PlatformPort::Get().LogGuidTaskFinish(key);
    LogAfGuideEnd(key);

    RedDotManager::CheckRedDot();
    UIManager::Instance()->CheckUnlocks();
}

// --- Opening a panel from anywhere ---

namespace {

/// Shows a panel that is a tab of the panel `holder`. False if it isn't one of `tabs`.
bool TurnTo(const char* holder, const std::vector<std::string>& tabs, std::string_view panelID) {
    auto tab = std::ranges::find(tabs, panelID);
    if (tab == tabs.end()) return false;
    // Closes what lies over the open tab: the change may close that tab's panel.
    for (const std::string& open : GUIConst::tabPanels()) UIManager::Instance()->ClearHigherPanel(open);
    if (BasePanel* panel = UIManager::Instance()->TryGetUIIns(holder)) panel->ShowPart(static_cast<int>(tab - tabs.begin()));
    return true;
}

}  // namespace

void GuideManager::GoToPanel(std::string_view panelID, const JumpInfo& jumpInfo) {
    UIManager& panels = *UIManager::Instance();
    if (std::string_view before = GuideConst::PrePanel(panelID); !before.empty()) GoToPanel(before);
    else panels.ClearHigherPanel(panelID);

    if (TurnTo(GUIConst::SKIN_TAB_PANEL, GUIConst::skinTabPanels(), panelID)) return;
    if (!TurnTo(GUIConst::TAB_PANEL, GUIConst::tabPanels(), panelID)) {
        BasePanel* panel = panels.OpenUI(panelID);
        if (panel && jumpInfo.info) panel->Init(jumpInfo.info);
    } else if (BasePanel* panel = jumpInfo.areaType ? panels.TryGetUIIns(panelID) : nullptr) {
        panel->ShowPart(jumpInfo.areaType);
    }
}

}  // namespace Vantorel
