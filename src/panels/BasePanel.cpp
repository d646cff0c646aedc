#include "panels/BasePanel.h"

#include "engine/base/Log.h"
#include "panels/UIManager.h"

namespace Vantorel {

using Lumora::EVisibility;

void BasePanel::OnCreated() {
    root = GetObject().Get<Lumora::UComponent>();
    if (!root) engine::LogError("{}: the panel's template has no UComponent at its root", LogName());
}

void BasePanel::Init(std::shared_ptr<BaseInfo> baseInfo) { info = std::move(baseInfo); }
void BasePanel::OnCloseClick(Lumora::UContent*, Lumora::FPointerEventData&) { Close(); }
void BasePanel::Close() { UIManager::Instance()->CloseUI(panelID); }
void BasePanel::HideSelf() { root->SetVisibility(EVisibility::Collapsed); }
void BasePanel::ShowSelf() { root->SetVisibility(EVisibility::SelfHitTestInvisible); }

bool BasePanel::IsActive() const {
    if (!root) return false;
    EVisibility visibility = root->Visibility();
    return visibility != EVisibility::Collapsed && visibility != EVisibility::Hidden;
}

void BasePanel::ReportMissing(std::string_view path) const {
    if (root) engine::LogError("{}: the panel's template has no child \"{}\" with a widget of the expected class", LogName(), path);
    else engine::LogError("{}: \"{}\" cannot be looked up before BasePanel::OnCreated has run", LogName(), path);
}

}  // namespace Vantorel
