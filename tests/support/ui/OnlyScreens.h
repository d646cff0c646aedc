// Takes panels away from the game, for tests of what happens to features whose panel is missing.
#pragma once

#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <utility>

#include "panels/GUIConst.h"
#include "panels/ScenePanelPort.h"

namespace test {

/// While an object of this type exists, the game has no panels for its features, except those whose ids are in `screens`.
class OnlyScreens final : public Vantorel::ScenePanelPort {
public:
    using ScenePanelPort::ScenePanelPort;
    bool HasPanel(std::string_view id) override { return !IsMissing(id) && ScenePanelPort::HasPanel(id); }
    bool OpenUI(std::string_view id, std::shared_ptr<Vantorel::BaseInfo> info) override {
        return !IsMissing(id) && ScenePanelPort::OpenUI(id, std::move(info));
    }
    std::set<std::string, std::less<>> screens;

private:
    bool IsMissing(std::string_view id) const {
        using Vantorel::GUIConst;
        static const std::set<std::string_view> OF_FEATURES = {GUIConst::SHOP_PANEL,        GUIConst::SKIN_TAB_PANEL,    GUIConst::FUBEN_PANEL,
                                                               GUIConst::ACHIEVEMENT_PANEL, GUIConst::SKIN_PANEL,        GUIConst::CHIP_PANEL,
                                                               GUIConst::CIRCUIT_PANEL,     GUIConst::ROOKIE_TASK_PANEL, GUIConst::DAILY_TASK_PANEL,
                                                               GUIConst::SIGNIN_PANEL,      GUIConst::OFFLINE_PANEL,     GUIConst::CHIP_UNBOX_PANEL};
        return OF_FEATURES.contains(id) && !screens.contains(id);
    }
};

}  // namespace test
