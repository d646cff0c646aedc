// Finds the place to touch for a widget that a script names: "PlayPanel/Card/Play" is a panel and the path below it, "GameSettlement/Continue" the
// path of an object that belongs to no panel.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Math.h"

/// Returns the middle of a widget, in pixels of the screen. Returns nothing, with the reason in `problem`, if the widget isn't there or something
/// else would take the touch.
std::optional<engine::Vector2> PlaceToTouch(const std::string& path, std::string& problem);

/// Returns the names, in the same form, of all buttons of the top panel that would take a touch.
std::vector<std::string> ButtonsToTouch();

struct ButtonPlace {
    std::string path;
    engine::Vector2 place;
};
/// Returns every button on the screen that would take a touch, whatever it belongs to.
std::vector<ButtonPlace> ButtonsOnScreen();

/// Whether the top panel is a tab: no other panel covers it.
bool IsOnTab();
/// Returns the button that closes or leaves the top panel. Empty if there is none.
std::string WayOut();
