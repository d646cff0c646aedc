// `SetWords` is for texts that code puts together: they have to be made anew when the player changes the language. A text that only shows the
// translation of a key doesn't need it: `UBaseText::SetTextId` follows the language by itself.
#pragma once

#include <functional>
#include <string>

#include "ui/drawables/UBaseText.h"

namespace Vantorel {

/// Shows the string that `make` returns, and calls `make` again when the player changes the language. Let `make` capture copies, not references.
inline void SetWords(Lumora::UBaseText& text, std::function<std::string()> make) { text.SetTextIdWithParams("made by code", std::move(make)); }

}  // namespace Vantorel
