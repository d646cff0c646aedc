// Finds out where to touch a widget that a script names. "MainPanel/MissionBtn" is the id of a panel and the path below it,
// "GameSettlement/Menu/Continue" is the path of an object that belongs to no panel.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Math.h"

/// Returns the middle of the widget with this path, in pixels of the screen. If there is no such widget, or a touch would hit another one, returns
/// `std::nullopt` and puts the reason into `problem`.
std::optional<engine::Vector2> PlaceToTouch(const std::string& path, std::string& problem);

/// Returns the paths of all buttons of the top panel that a touch would hit, such as "MainPanel/MissionBtn".
std::vector<std::string> ButtonsToTouch();

struct ButtonPlace {
    std::string path;
    engine::Vector2 place;
};
/// Returns all buttons of the UI that a touch would hit, and those of the publisher's windows.
std::vector<ButtonPlace> ButtonsOnScreen();

/// Whether the player sees a tab, which no other panel covers.
bool IsOnTab();
/// Returns the path of the button that closes the top panel or goes back. Empty if there is none.
std::string WayOut();
