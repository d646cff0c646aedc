#include "engine/system/Clipboard.h"

#include <SDL.h>

namespace engine {

namespace {
std::string ownText;
bool HasSystem() { return SDL_WasInit(SDL_INIT_VIDEO) != 0; }
}  // namespace

std::string Clipboard::Text() {
    if (!HasSystem()) return ownText;
    char* text = SDL_GetClipboardText();
    std::string result = text ? text : "";
    SDL_free(text);
    return result;
}

void Clipboard::SetText(const std::string& text) {
    if (!HasSystem()) ownText = text;
    else SDL_SetClipboardText(text.c_str());
}

}  // namespace engine
