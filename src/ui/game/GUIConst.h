// The panels of the game: the table by which the panel manager makes them.
//
// A row may be ahead of its panel. Without its class or its template the game has no such panel: it can't be opened, and that is no error.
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
    std::string component;  ///< the class that is added to the copy
    engine::SortingLayer layer = engine::SortingLayer::FrontUI;
    int order = 0;          ///< within the layer; layer and order are those of its canvas, unless the template brings one

    /// Without the extension that a path may have.
    std::string TemplatePath() const { return path.substr(0, path.rfind('.')); }
};

class GUIConst : public PanelIds {
public:
    static const std::map<std::string, PanelInfo, std::less<>>& UI_TABLE();
    /// Null: there is no such row.
    static const PanelInfo* Find(std::string_view id);
    /// The game has this panel: its class and its template.
    static bool HasPanel(std::string_view id);

    /// What lies over a battle, by the order of the table, from below: its display with the introductions; what it asks the player, a pick or
    /// the result; the pause menu; what the player has opened, and under which the battle stands still; questions, under which it runs on.
    static constexpr int BATTLE_DISPLAY = 0, PAUSE_MENU = 50, QUESTIONS = 1000;

    /// The home's tabs, in the order of `TabType`; the character's, in that of `SkinTabType`.
    static const std::vector<std::string>& tabPanels();
    static const std::vector<std::string>& skinTabPanels();

    /// The marker of the level's progress stands at value * width + x.
    static constexpr float PROCESS_SLIDER_POSX = 210, PROCESS_SLIDER_WIDTH = 445;
    /// The level map: buttons stand in turn left and right of its middle, one interval above the other.
    struct MapLayoutConfig {
        static constexpr float leftX = -125, rightX = 125, intervalY = 300, bottomY = 300;
    };
};

}  // namespace Vantorel
