#include "panels/ScenePanelPort.h"

#include "archive/PanelInfos.h"
#include "battle/GameManager.h"
#include "panels/GUIConst.h"
#include "panels/GuideManager.h"
#include "panels/PortWidget.h"
#include "panels/RedDotManager.h"
#include "panels/TopBar.h"
#include "panels/UIManager.h"
#include "panels/battle/HintManager.h"
#include "ui/controls/UButton.h"

namespace Vantorel {

ScenePanelPort::ScenePanelPort(UIManager& panels) : panels_(panels) { PanelPort::Install(this); }
ScenePanelPort::~ScenePanelPort() {
    if (&PanelPort::Get() == this) PanelPort::Install(nullptr);
}

bool ScenePanelPort::HasPanel(std::string_view id) { return GUIConst::HasPanel(id); }

bool ScenePanelPort::OpenUI(std::string_view id, std::shared_ptr<BaseInfo> info) {
    if (PortWidget* widget = PortWidget::Find(id)) return widget->Open(std::move(info));
    if (!HasPanel(id)) return false;
    // A question opens only outside of battles, and not over the same question, a reveal or a tutorial. If it is refused, the caller tries again
    // later. The player may be tapping where it opens, so its answers take no clicks before he can have seen it.
    bool isQuestion = id == GUIConst::CHECK_BOX || id == GUIConst::CHOOSE_RECORD_PANEL;
    bool isSomethingNew = panels_.IsRevealing() || panels_.IsFeatureFlying() || GuideManager::IsAnyGuiding();
    if (isQuestion && (GameManager::Instance() || isSomethingNew || panels_.HasUIIns(id))) return false;
    engine::Ref<BasePanel> panel = panels_.OpenUI(id);
    if (panel) panel->Init(std::move(info));
    if (panel && isQuestion)
        for (auto* answer : panel->GetObject().GetAllInChildren<Lumora::UButton>()) answer->enabledEarlyClick = false;
    return panel && panel->IsActive();  // it may have hidden itself because it has nothing to show
}

void ScenePanelPort::CloseUI(std::string_view id) {
    if (PortWidget* widget = PortWidget::Find(id)) widget->Close();
    else if (panels_.HasUIIns(id)) panels_.CloseUI(id);
}

void ScenePanelPort::ClearBattleUI() {
    CloseUI(PanelIds::GAME_SETTLEMENT);
    panels_.CloseDownTo(GUIConst::GAME_PANEL);
}

bool ScenePanelPort::HasUIIns(std::string_view id) { return PortWidget::Find(id) || panels_.HasUIIns(id); }

bool ScenePanelPort::IsActive(std::string_view id) {
    if (const PortWidget* widget = PortWidget::Find(id)) return widget->IsShown();
    const BasePanel* panel = panels_.TryGetUIIns(id);
    return panel && panel->IsActive();
}

bool ScenePanelPort::HasReviveOffer() {
    const BasePanel* result = panels_.TryGetUIIns(GUIConst::ACCOUNT_PANEL);
    const auto* shown = result ? result->Info<GameAccountInfo>() : nullptr;
    return shown && shown->mode == GameAccountMode::Revive;
}

void ScenePanelPort::OpenFlyHint(std::string_view content, bool translate, float time) { panels_.OpenFlyHint(content, translate, time); }

void ScenePanelPort::GoToPanel(std::string_view link) { GuideManager::GoToPanel(link); }
void ScenePanelPort::AddBackgroundHint(std::string_view key) {
    if (auto* hints = HintManager::Instance()) hints->TryAddBackgroundHint(key);
}

void ScenePanelPort::Tell(std::string_view id, PanelRequest request) {
    if (request == PanelRequest::CheckBadges) return RedDotManager::CheckShop();  // badges are seen while the shop is closed, too
    if (PortWidget* widget = PortWidget::Find(id)) widget->OnRequest(request);
    else if (BasePanel* panel = panels_.TryGetUIIns(id)) panel->OnRequest(request);
}

engine::Vector3 ScenePanelPort::CoinTarget() {
    if (panels_.coinTarget) return panels_.UI2WorldPosition(panels_.coinTarget->Position());
    if (const TopBar* bar = panels_.GetTopBar()) return panels_.UI2WorldPosition(bar->coinIcon->Position());
    return PanelPort::CoinTarget();
}

}  // namespace Vantorel
