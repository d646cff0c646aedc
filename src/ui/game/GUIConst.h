// The table of all panels: for each id the template, the class and the drawing order from which `UIManager` makes the panel.
//
// A row may exist before its panel does. While the panel's class and template are missing, it can't be opened, which is no error.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "core/PanelPort.h"
#include "engine/scene/Layers.h"

namespace Vantorel {

struct PanelInfo {
    std::string path;       ///< of its template
    std::string component;  ///< name of the panel's class, which is added to the template's copy
    engine::SortingLayer layer = engine::SortingLayer::FrontUI;
    /// Drawing order within the layer. The panel's canvas gets this layer and order, unless the template has a canvas of its own.
    int order = 0;

    /// `path` without its extension, if it has one.
    std::string TemplatePath() const { return path.substr(0, path.rfind('.')); }
};

class GUIConst : public PanelIds {
public:
    static const std::map<std::string, PanelInfo, std::less<>>& UI_TABLE();
    /// Null if the table has no such row.
    static const PanelInfo* Find(std::string_view id);
    /// Whether the panel can be opened: its class and its template exist.
    static bool HasPanel(std::string_view id);

    /// Orders of the table that divide the panels over a battle. Above BATTLE_DISPLAY lies what the battle asks the player: a pick, or the result.
    /// Above PAUSE_MENU lies what the player has opened; it pauses the battle. From QUESTIONS on lie questions, which don't pause it.
    static constexpr int BATTLE_DISPLAY = 0, PAUSE_MENU = 50, QUESTIONS = 1000;

    /// Ids of the panels behind the home's tabs, in the order of `TabType`.
    static const std::vector<std::string>& tabPanels();
    /// Ids of the panels behind the character's tabs, in the order of `SkinTabType`.
    static const std::vector<std::string>& skinTabPanels();

    /// The marker on the bar of the level's progress stands at progress (0 to 1) * WIDTH + POSX, in canvas units.
    static constexpr float PROCESS_SLIDER_POSX = 210, PROCESS_SLIDER_WIDTH = 445;
    /// Places on the level map: the buttons alternate between `leftX` and `rightX`, each `intervalY` above the last one.
    struct MapLayoutConfig {
        static constexpr float leftX = -125, rightX = 125, intervalY = 300, bottomY = 300;
    };
};

}  // namespace Vantorel
