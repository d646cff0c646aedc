// The base of every panel that `UIManager` opens. The panel's template defines its looks and has a `UComponent` at its root; the class adds the
// behaviour.
//
//     class VitalityPanel final : public BasePanel {
//         void OnCreated() override;                          // BasePanel::OnCreated(), then `Bind` the parts of the template
//         void Init(std::shared_ptr<BaseInfo> info) override; // what it was opened with; `Info<VitalityInfo>()` reads it later
//         void OnFirstFrame() override;                       // listeners, routines
//     };
//     REGISTER_COMPONENT(VitalityPanel)                       // in its .cpp: from then on the panel exists
//
// Order of the calls: `UIManager::OpenUI` creates the panel and runs `OnCreated` before it returns; then the caller runs `Init`; `OnFirstFrame`
// comes last.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "core/PanelPort.h"
#include "engine/scene/Component.h"
#include "ui/framework/controls/UComponent.h"
#include "ui/framework/widgets/EventData.h"

namespace Lumora {
class UContent;
}

namespace Vantorel {

class BasePanel : public engine::Component {
public:
    engine::Ref<Lumora::UComponent> root;
    std::string panelID;             ///< the panel's id in `GUIConst::UI_TABLE`; still empty in `OnCreated`
    std::shared_ptr<BaseInfo> info;  ///< what the last `Init` was given; null before

    void OnCreated() override;
    virtual void Init(std::shared_ptr<BaseInfo> baseInfo);
    /// Listener for close buttons: closes the panel.
    virtual void OnCloseClick(Lumora::UContent* content, Lumora::FPointerEventData& data);
    /// Called by `UIManager::CloseUI` before the panel is destroyed.
    virtual void BeforeClose() {}
    virtual void Close();
    virtual void HideSelf();
    virtual void ShowSelf();
    /// Updates which buttons are locked. Called for every open panel when a feature may have opened.
    virtual void CheckButtons() {}
    /// Receives what the game's rules send with `PanelPort::Tell`. A panel ignores requests that it doesn't know.
    virtual void OnRequest(PanelRequest) {}
    /// Shows one part of the panel: the tab of this index or, in the shop, the goods of this `DisplayAreaType`.
    virtual void ShowPart(int) {}

    /// Whether the panel is visible. A hidden panel is still open.
    bool IsActive() const;
    /// `info` as a T. Null if the panel was given a record of another type, or none.
    template <class T>
    T* Info() const {
        return dynamic_cast<T*>(info.get());
    }

protected:
    /// Sets `part` to the widget at this path below the root. If there is none, or it is no T, sets null and logs an error.
    template <class T>
    void Bind(engine::Ref<T>& part, std::string_view path) {
        part = root ? root->GetChildWithPath<T>(path) : nullptr;
        if (!part) ReportMissing(path);
    }

private:
    void ReportMissing(std::string_view path) const;
};

}  // namespace Vantorel
