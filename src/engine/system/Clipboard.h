// The text that is copied from one program to another. Without a window it is the game's own.
#pragma once

#include <string>

namespace engine {

class Clipboard {
public:
    static std::string Text();
    static void SetText(const std::string& text);
};

}  // namespace engine
