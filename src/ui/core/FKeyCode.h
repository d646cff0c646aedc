// How a key of the keyboard is shown to the player: as a text or as an icon.
#pragma once

#include <string>

#include "engine/system/Keyboard.h"

namespace Lumora {

struct FKeyCode {
    engine::Key key = engine::Key::None;
    bool useIcon = false;
    std::string keyText, keyIconUrl;
    FIELDS(key, useIcon, keyText, keyIconUrl)
};

}  // namespace Lumora
