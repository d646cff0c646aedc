// Panels that take the place of those that the game doesn't have yet: it opens them, and what leads to them, as if they were there.
//
//     test::OfferPanel(GUIConst::SHOP_PANEL);   // until `engine::ForgetFileTexts`
#pragma once

#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <utility>

#include "engine/scene/ClassRegistry.h"
#include "engine/system/Files.h"
#include "ui/framework/controls/UButton.h"
#include "ui/game/BasePanel.h"
#include "ui/game/GUIConst.h"
#include "ui/game/ScenePanelPort.h"

namespace test {

/// As long as it lives, features open only when their screen is one of these. The others are missing, whatever the game has.
class OnlyScreens final : public Vantorel::ScenePanelPort {
public:
    using ScenePanelPort::ScenePanelPort;
    bool HasPanel(std::string_view id) override { return !IsMissing(id) && ScenePanelPort::HasPanel(id); }
    bool OpenUI(std::string_view id, std::shared_ptr<Vantorel::BaseInfo> info) override { return !IsMissing(id) && ScenePanelPort::OpenUI(id, std::move(info)); }
    std::set<std::string, std::less<>> screens;

private:
    bool IsMissing(std::string_view id) const {
        using Vantorel::GUIConst;
        static const std::set<std::string_view> OF_FEATURES = {
            GUIConst::SHOP_PANEL, GUIConst::SKIN_TAB_PANEL, GUIConst::FUBEN_PANEL, GUIConst::ACHIEVEMENT_PANEL, GUIConst::SKIN_PANEL, GUIConst::CHIP_PANEL,
            GUIConst::CIRCUIT_PANEL, GUIConst::ROOKIE_TASK_PANEL, GUIConst::DAILY_TASK_PANEL, GUIConst::SIGNIN_PANEL, GUIConst::OFFLINE_PANEL,
            GUIConst::CHIP_UNBOX_PANEL};
        return OF_FEATURES.contains(id) && !screens.contains(id);
    }
};

/// A card with its id and a cross that closes it.
class StandInPanel final : public Vantorel::BasePanel {
public:
    void OnFirstFrame() override;
};

/// Does nothing for a panel that exists.
template <class T = StandInPanel>
void OfferPanel(std::string_view id) {
    if (Vantorel::GUIConst::HasPanel(id)) return;
    const Vantorel::PanelInfo& row = *Vantorel::GUIConst::Find(id);
    engine::SetFileText(engine::FileRoot::Content, "templates/" + row.TemplatePath() + ".json",
                        R"({ "template": "ui/card", "rect": { "size": [900, 1000] }, "components": { "UComponent": { "visibility": "SelfHitTestInvisible" } },
                             "at": { "Ribbon/Title": { "components": { "UText": { "text": ")" + std::string(id) + R"(" } } } } })");
    if (engine::FindComponentClass(row.component)) return;
    auto* kind = new engine::ComponentClass(engine::ClassOf<T>());  // as long as the program
    kind->name = row.component;
    engine::RegisterComponentClass(*kind);
}

}  // namespace test
