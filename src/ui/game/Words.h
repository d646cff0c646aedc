// For texts that code puts together. They are made anew whenever the player changes the language. A text that only has a key needs none of this:
// `SetTextId` follows the language by itself.
#pragma once

#include <functional>
#include <string>

#include "ui/framework/drawables/UBaseText.h"

namespace Vantorel {

/// Calls `make` for the text's words, and again after each change of the language. It must not refer to anything that ends before `text`: capture
/// copies.
inline void SetWords(Lumora::UBaseText& text, std::function<std::string()> make) { text.SetTextIdWithParams("made by code", std::move(make)); }

}  // namespace Vantorel
