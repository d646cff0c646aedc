// The table of all panels: for each id the template, the class and the drawing order from which `UIManager` makes the panel.
//
// A row may exist before its panel does. While the panel's class and template are missing, the panel can't be opened, which is no error.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "core/PanelPort.h"
#include "engine/scene/Layers.h"

namespace Vantorel {

struct PanelInfo {
    std::string path;       ///< path of the panel's template, below content/templates; an extension is ignored
    std::string component;  ///< name of the panel's class, which `UIManager` adds to the copy of the template
    engine::SortingLayer layer = engine::SortingLayer::FrontUI;
    /// Drawing order within the layer. The panel's canvas gets this layer and order, unless the template has a canvas of its own.
    int order = 0;

    /// Returns the path of the panel's template without the file extension.
    std::string TemplatePath() const { return path.substr(0, path.rfind('.')); }
};

class GUIConst : public PanelIds {
public:
    static const std::map<std::string, PanelInfo, std::less<>>& UI_TABLE();
    /// Returns the panel's row in `UI_TABLE`. Null if the table has no panel with this id.
    static const PanelInfo* Find(std::string_view id);
    /// Whether the panel can be opened: its class and its template exist.
    static bool HasPanel(std::string_view id);
    /// Whether a link can open the panel. Some panels would crash, a few of them only at a press: they need a battle, or data from the code that
    /// opens them (`BasePanel::info`).
    static bool OpensByLink(std::string_view id);

    /// Limits of `PanelInfo::order` for panels that are open during a battle. Panels above BATTLE_DISPLAY cover the field, such as the pick of a
    /// buff. Panels between PAUSE_MENU and QUESTIONS also pause the battle. Dialogs, from QUESTIONS on, don't pause it.
    static constexpr int BATTLE_DISPLAY = 0, PAUSE_MENU = 50, QUESTIONS = 1000;

    /// Returns the ids of the panels that the tabs of the home scene open, in the order of `TabType`.
    static const std::vector<std::string>& tabPanels();
    /// Returns the ids of the panels that are tabs of `SkinTabPanel` (skins, chips and the circuit board), in the order of `SkinTabType`.
    static const std::vector<std::string>& skinTabPanels();

    /// Left end and width of the bar that shows a level's progress, in canvas units. The bar's marker stands at x = POSX + WIDTH * progress (0 to 1).
    static constexpr float PROCESS_SLIDER_POSX = 210, PROCESS_SLIDER_WIDTH = 445;
    /// Positions of the level buttons on the level map, in canvas units from the middle of the map's lower edge. The buttons alternate between
    /// `leftX` and `rightX`. The first one stands at `bottomY`, each further one `intervalY` higher.
    struct MapLayoutConfig {
        static constexpr float leftX = -125, rightX = 125, intervalY = 300, bottomY = 300;
    };
};

}  // namespace Vantorel
