// The base of every panel that `UIManager` opens. The panel's template defines its looks and has a `UComponent` at its root; the class adds the
// behaviour.
//
//     class VitalityPanel final : public BasePanel {
//         void OnCreated() override;                          // BasePanel::OnCreated(), then `Bind` the parts of the template
//         void Init(std::shared_ptr<BaseInfo> info) override; // what it was opened with; `Info<VitalityInfo>()` reads it later
//         void OnFirstFrame() override;                       // listeners, routines
//     };
//     REGISTER_COMPONENT(VitalityPanel)                       // in its .cpp; the panel also needs a row in `GUIConst::UI_TABLE`
//
// Order of the calls: `UIManager::OpenUI` creates the panel and runs `OnCreated` before it returns; then the caller runs `Init`, if the panel needs
// data; `OnFirstFrame` comes last. If the panel is already open, only `Init` runs again.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "core/PanelPort.h"
#include "engine/scene/Component.h"
#include "ui/controls/UComponent.h"
#include "ui/widgets/EventData.h"

namespace Lumora {
class UContent;
}

namespace Vantorel {

class BasePanel : public engine::Component {
public:
    engine::Ref<Lumora::UComponent> root;
    std::string panelID;             ///< the panel's key in the table `GUIConst::UI_TABLE`; still empty while `OnCreated` runs
    std::shared_ptr<BaseInfo> info;  ///< the data that the panel shows, from `Init`; null before that call, or if the panel needs none

    void OnCreated() override;
    virtual void Init(std::shared_ptr<BaseInfo> baseInfo);
    /// Listener for close buttons: closes the panel.
    virtual void OnCloseClick(Lumora::UContent* content, Lumora::FPointerEventData& data);
    /// Called by `UIManager::CloseUI` before the panel is destroyed.
    virtual void BeforeClose() {}
    virtual void Close();
    virtual void HideSelf();
    virtual void ShowSelf();
    /// Locks or unlocks the panel's buttons that lead to features. Called for every open panel when the player may have unlocked a feature.
    virtual void CheckButtons() {}
    /// Handles a request that other code has sent to this panel with `PanelPort::Tell`, for example to refresh. Ignores unknown requests.
    virtual void OnRequest(PanelRequest) {}
    /// Shows a part of the panel: `TabPanel` and `SkinTabPanel` switch to the tab with this index, the shop scrolls to the goods of this
    /// `DisplayAreaType`. Other panels do nothing.
    virtual void ShowPart(int) {}

    /// Whether the panel is visible. A hidden panel is still open.
    bool IsActive() const;
    /// Returns the data with which the panel was opened (`info`) as a T. Null if there is none, or if it has another type.
    template <class T>
    T* Info() const {
        return dynamic_cast<T*>(info.get());
    }

protected:
    /// Sets `part` to the widget at `path`, relative to the panel's root. If there is no widget of type T at the path, sets null and logs an error.
    template <class T>
    void Bind(engine::Ref<T>& part, std::string_view path) {
        part = root ? root->GetChildWithPath<T>(path) : nullptr;
        if (!part) ReportMissing(path);
    }

private:
    void ReportMissing(std::string_view path) const;
};

}  // namespace Vantorel
