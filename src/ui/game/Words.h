// Words that code puts together: they are made anew whenever the player's language changes. Plain texts have a key, and follow by themselves.
#pragma once

#include <functional>
#include <string>

#include "ui/framework/drawables/UBaseText.h"

namespace Vantorel {

/// What the function reads has to live as long as the text: let it hold copies.
inline void SetWords(Lumora::UBaseText& text, std::function<std::string()> make) { text.SetTextIdWithParams("made by code", std::move(make)); }

}  // namespace Vantorel
