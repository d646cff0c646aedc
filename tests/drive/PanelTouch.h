// Where a script's finger goes that is to press a widget, by its name: "PlayPanel/Card/Play", or "GameSettlement/Continue" for what is
// no panel.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Math.h"

/// Its middle, in pixels of the screen. Nothing, and why in `problem`, when it isn't there or something else would take the touch.
std::optional<engine::Vector2> PlaceToTouch(const std::string& path, std::string& problem);

/// Every button of the top panel that would take a touch now, by such names.
std::vector<std::string> ButtonsToTouch();

struct ButtonPlace {
    std::string path;
    engine::Vector2 place;
};
/// Every button that would take a touch now, whatever it belongs to.
std::vector<ButtonPlace> ButtonsOnScreen();

/// One of the tabs lies on top.
bool IsOnTab();
/// The button by which a player leaves the top panel. Empty when it has none.
std::string WayOut();
