// The base of widgets in the battle's scene that `PanelPort` treats like panels: the pause menu, the progress bar of the level, and the list of
// bricks that the player still has to destroy. Each has an id in `PanelIds`, by which other code finds the widget.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "core/PanelPort.h"
#include "engine/scene/Component.h"

namespace Vantorel {

class PortWidget : public engine::Component {
public:
    /// Returns the scene's widget with this id. Null if there is none.
    static PortWidget* Find(std::string_view id);

    /// Opens the widget. Returns false if this kind of widget can't be opened.
    [[nodiscard]] virtual bool Open(std::shared_ptr<BaseInfo>) { return false; }
    virtual void Close() {}
    virtual bool IsShown() const { return IsActiveAndEnabled(); }
    virtual void OnRequest(PanelRequest) {}

    /// Registers the widget, so that `Find` finds it. Overrides have to call this.
    void OnCreated() override;

protected:
    explicit PortWidget(const char* id) : id_(id) {}

private:
    const char* id_;
};

}  // namespace Vantorel
