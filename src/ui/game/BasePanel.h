// The base of every panel that `UIManager` opens. Its template holds the looks, and a `UComponent` at its root; the class adds what happens.
//
//     class VitalityPanel final : public BasePanel {
//         void OnCreated() override;                          // BasePanel::OnCreated(), then `Bind` the parts of the template
//         void Init(std::shared_ptr<BaseInfo> info) override; // what it was opened with; `Info<VitalityInfo>()` reads it later
//         void OnFirstFrame() override;                       // listeners, routines
//     };
//     REGISTER_COMPONENT(VitalityPanel)                       // in its .cpp: from then on the panel exists
//
// Created inside the call that opens it, then `Init` by whoever opened it, then the first frame.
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
    std::string panelID;             ///< set right after it is created
    std::shared_ptr<BaseInfo> info;  ///< of the last `Init`

    void OnCreated() override;
    virtual void Init(std::shared_ptr<BaseInfo> baseInfo);
    /// For the clicks of close buttons.
    virtual void OnCloseClick(Lumora::UContent* content, Lumora::FPointerEventData& data);
    virtual void BeforeClose() {}
    virtual void Close();
    virtual void HideSelf();
    virtual void ShowSelf();
    /// Shows anew what is locked.
    virtual void CheckButtons() {}
    /// What the rules ask of it. A panel answers to the requests that it knows.
    virtual void OnRequest(PanelRequest) {}
    /// Turns to one of its tabs, or to goods of one kind: whatever it has parts of.
    virtual void ShowPart(int) {}

    /// It is shown. A hidden one stays open.
    bool IsActive() const;
    /// Null when it was opened with another record, or none.
    template <class T>
    T* Info() const {
        return dynamic_cast<T*>(info.get());
    }

protected:
    /// A part of its template, by the path below its root. One that is missing is an error in the log.
    template <class T>
    void Bind(engine::Ref<T>& part, std::string_view path) {
        part = root ? root->GetChildWithPath<T>(path) : nullptr;
        if (!part) ReportMissing(path);
    }

private:
    void ReportMissing(std::string_view path) const;
};

}  // namespace Vantorel
