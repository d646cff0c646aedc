// What the rules reach by an id, as they do panels, though it is no panel but a widget of the scene. `PanelIds` names them first.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "core/PanelPort.h"
#include "engine/scene/Component.h"

namespace Vantorel {

class PortWidget : public engine::Component {
public:
    /// Null when the scene has none of this id.
    static PortWidget* Find(std::string_view id);

    /// False: it has nothing to open.
    [[nodiscard]] virtual bool Open(std::shared_ptr<BaseInfo>) { return false; }
    virtual void Close() {}
    virtual bool IsShown() const { return IsActiveAndEnabled(); }
    virtual void OnRequest(PanelRequest) {}

    /// Overrides call the base first.
    void OnCreated() override;

protected:
    explicit PortWidget(const char* id) : id_(id) {}

private:
    const char* id_;
};

}  // namespace Vantorel
