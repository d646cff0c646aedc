#include "engine/system/Window.h"

#include <SDL.h>
#include <SDL_image.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <string_view>

#include "engine/system/App.h"
#include "engine/system/Files.h"
#include "engine/system/Input.h"
#include "engine/system/Keyboard.h"
#include "engine/system/Screen.h"
#include "engine/system/TextInput.h"

namespace engine {

struct Window::State {
    Uint32 systems = 0;
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    void (*waitUntilDrawn)() = nullptr;
    int shown = 0;
    Uint16 modifiers = 0;  ///< the modifier keys that were held at the last key event

    bool Begin(Uint32 system) {
        if (SDL_InitSubSystem(system) != 0) return false;
        systems |= system;
        return true;
    }
    ~State() {
        if (context) SDL_GL_DeleteContext(context);
        if (window) SDL_DestroyWindow(window);
        SDL_QuitSubSystem(systems);
    }
};

namespace {

struct KeyPair {
    SDL_Keycode code;
    Key key;
};
// clang-format off
/// The keys that have other codes here than in SDL.
constexpr KeyPair KEYS[] = {
    {SDLK_KP_0, Key::Keypad0}, {SDLK_KP_1, Key::Keypad1}, {SDLK_KP_2, Key::Keypad2}, {SDLK_KP_3, Key::Keypad3}, {SDLK_KP_4, Key::Keypad4},
    {SDLK_KP_5, Key::Keypad5}, {SDLK_KP_6, Key::Keypad6}, {SDLK_KP_7, Key::Keypad7}, {SDLK_KP_8, Key::Keypad8}, {SDLK_KP_9, Key::Keypad9},
    {SDLK_KP_PERIOD, Key::KeypadPeriod}, {SDLK_KP_DIVIDE, Key::KeypadDivide}, {SDLK_KP_MULTIPLY, Key::KeypadMultiply},
    {SDLK_KP_MINUS, Key::KeypadMinus}, {SDLK_KP_PLUS, Key::KeypadPlus}, {SDLK_KP_ENTER, Key::KeypadEnter}, {SDLK_KP_EQUALS, Key::KeypadEquals},
    {SDLK_UP, Key::Up}, {SDLK_DOWN, Key::Down}, {SDLK_RIGHT, Key::Right}, {SDLK_LEFT, Key::Left}, {SDLK_INSERT, Key::Insert},
    {SDLK_HOME, Key::Home}, {SDLK_END, Key::End}, {SDLK_PAGEUP, Key::PageUp}, {SDLK_PAGEDOWN, Key::PageDown},
    {SDLK_F1, Key::F1}, {SDLK_F2, Key::F2}, {SDLK_F3, Key::F3}, {SDLK_F4, Key::F4}, {SDLK_F5, Key::F5}, {SDLK_F6, Key::F6},
    {SDLK_F7, Key::F7}, {SDLK_F8, Key::F8}, {SDLK_F9, Key::F9}, {SDLK_F10, Key::F10}, {SDLK_F11, Key::F11}, {SDLK_F12, Key::F12},
    {SDLK_NUMLOCKCLEAR, Key::NumLock}, {SDLK_CAPSLOCK, Key::CapsLock}, {SDLK_SCROLLLOCK, Key::ScrollLock},
    {SDLK_RSHIFT, Key::RightShift}, {SDLK_LSHIFT, Key::LeftShift}, {SDLK_RCTRL, Key::RightControl}, {SDLK_LCTRL, Key::LeftControl},
    {SDLK_RALT, Key::RightAlt}, {SDLK_LALT, Key::LeftAlt}, {SDLK_RGUI, Key::RightCommand}, {SDLK_LGUI, Key::LeftCommand},
};
// clang-format on

Key KeyOf(const SDL_Keysym& symbol) {
    constexpr SDL_Keycode LATIN_END = 0x100;
    if (symbol.sym > 0 && symbol.sym < LATIN_END) return static_cast<Key>(symbol.sym);
    // On a layout without Latin letters the key's place decides, so that Ctrl+C works there, too.
    if (symbol.scancode >= SDL_SCANCODE_A && symbol.scancode <= SDL_SCANCODE_Z)
        return static_cast<Key>(static_cast<int>(Key::A) + symbol.scancode - SDL_SCANCODE_A);
    for (const KeyPair& pair : KEYS)
        if (pair.code == symbol.sym) return pair.key;
    return Key::None;
}

KeyModifiers ModifiersOf(Uint16 state) {
    KeyModifiers modifiers = KeyModifiers::None;
    if (state & KMOD_SHIFT) modifiers |= KeyModifiers::Shift;
    if (state & KMOD_CTRL) modifiers |= KeyModifiers::Control;
    if (state & KMOD_ALT) modifiers |= KeyModifiers::Alt;
    if (state & KMOD_GUI) modifiers |= KeyModifiers::Command;
    return modifiers;
}

/// True if a key that is pressed with these modifiers types nothing. Some systems report its character all the same. With AltGr keys do type.
bool IsShortcut(Uint16 modifiers) {
    const int mute = KMOD_CTRL | KMOD_GUI | (App::Family() == SystemFamily::MacOS ? 0 : KMOD_LALT);
    return (modifiers & mute) && !(modifiers & (KMOD_RALT | KMOD_MODE));
}

Key PadKeyOf(Uint8 button) {
    switch (button) {
        case SDL_CONTROLLER_BUTTON_A: return Key::PadDown;
        case SDL_CONTROLLER_BUTTON_B: return Key::PadRight;
        case SDL_CONTROLLER_BUTTON_X: return Key::PadLeft;
        case SDL_CONTROLLER_BUTTON_Y: return Key::PadUp;
        case SDL_CONTROLLER_BUTTON_DPAD_UP: return Key::PadCrossUp;
        case SDL_CONTROLLER_BUTTON_DPAD_DOWN: return Key::PadCrossDown;
        case SDL_CONTROLLER_BUTTON_DPAD_LEFT: return Key::PadCrossLeft;
        case SDL_CONTROLLER_BUTTON_DPAD_RIGHT: return Key::PadCrossRight;
        default: return Key::None;
    }
}

/// Switches the system's input method on or off and places its list of candidates, as `TextInput` says. `density` is the number of pixels in a point
/// of the window, `margin` the number of pixels from the window's edge to the screen.
void FollowTextInput(float density, Vector2 margin) {
    if (TextInput::IsActive() != (SDL_IsTextInputActive() == SDL_TRUE)) TextInput::IsActive() ? SDL_StartTextInput() : SDL_StopTextInput();
    if (!TextInput::IsActive()) return;
    Vector2 caret = (TextInput::CaretPlace() + margin) / density;
    SDL_Rect place{static_cast<int>(caret.x), static_cast<int>(caret.y), 1, 1};
    SDL_SetTextInputRect(&place);
}

}  // namespace

Window::Window(const std::string& title, Vector2Int designSize) : state_(std::make_unique<State>()) {
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");  // otherwise a composed text is cut after ten Chinese characters
    // Otherwise a game that was left open keeps the screen on and unlocked, even while it is minimised.
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    if (!state_->Begin(SDL_INIT_VIDEO | SDL_INIT_EVENTS))
        throw std::runtime_error(std::string("there is no display (") + SDL_GetError() + "); --offscreen plays without one");
    // If SDL finds no display, it falls back to drawing offscreen, where nobody would see the game.
    bool isOffscreen = std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen";
    if (isOffscreen && !SDL_GetHint(SDL_HINT_VIDEODRIVER)) throw std::runtime_error("there is no display; --offscreen plays without one");
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);

    // A phone's screen is taller than most desktops, so the window becomes as large as fits. Offscreen it has its full size.
    Vector2Int size = designSize;
    SDL_Rect desktop{};
    if (!isOffscreen && SDL_GetDisplayUsableBounds(0, &desktop) == 0 && desktop.h > 0) {
        float share = std::min(1.0f, static_cast<float>(desktop.h) * 0.92f / static_cast<float>(designSize.y));
        // At exactly half the size, each pixel shows two by two pixels of a picture, which gives smooth edges. Sizes close to it look worse.
        if (std::abs(share - 0.5f) < 0.02f) share = 0.5f;
        size = {static_cast<int>(static_cast<float>(designSize.x) * share), static_cast<int>(static_cast<float>(designSize.y) * share)};
    }
    state_->window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y,
                                      SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (state_->window) state_->context = SDL_GL_CreateContext(state_->window);
    if (!state_->context)
        throw std::runtime_error(std::string("OpenGL ES 3.0 is not available (") + SDL_GetError() +
                                 "); LIBGL_ALWAYS_SOFTWARE=1 plays without the graphics chip");
    if (SDL_Surface* icon = IMG_Load(FilePath(FileRoot::Content, "icon.png").c_str())) {
        SDL_SetWindowIcon(state_->window, icon);
        SDL_FreeSurface(icon);
    }
    SDL_GL_SetSwapInterval(isOffscreen ? 0 : 1);
    // Without a screen nothing limits the frame rate, and a slow graphics device would fall behind more and more. So `Show` sometimes waits for it.
    if (isOffscreen) state_->waitUntilDrawn = reinterpret_cast<void (*)()>(SDL_GL_GetProcAddress("glFinish"));
    if (!isOffscreen) state_->Begin(SDL_INIT_GAMECONTROLLER);  // for game pads; no error if this fails
}

Window::~Window() = default;

Vector2Int Window::Size() const {
    Vector2Int size;
    SDL_GL_GetDrawableSize(state_->window, &size.x, &size.y);
    return size;
}

void Window::Resize(Vector2Int points) { SDL_SetWindowSize(state_->window, points.x, points.y); }

Window::Changes Window::TakeEvents() {
    Changes changes;
    Vector2Int size = Size(), points;
    SDL_GetWindowSize(state_->window, &points.x, &points.y);
    Vector2 pixels{static_cast<float>(size.x), static_cast<float>(size.y)};
    float density = pixels.x / static_cast<float>(std::max(points.x, 1));
    Vector2 margin = (pixels - Vector2{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())}) / 2;
    auto onScreen = [&](float x, float y) { return Vector2{x, pixels.y - y} - margin; };
    auto fromMouse = [&](int x, int y) { return onScreen(static_cast<float>(x) * density, static_cast<float>(y) * density); };

    FollowTextInput(density, margin);

    for (SDL_Event event; SDL_PollEvent(&event);) {
        switch (event.type) {
            case SDL_QUIT: changes.isClosed = true; break;
            case SDL_WINDOWEVENT:
                if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) changes.hasFocus = true;
                if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) changes.hasFocus = false;
                if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) changes.isHidden = true;
                if (event.window.event == SDL_WINDOWEVENT_RESTORED) changes.isHidden = false;
                break;
            case SDL_FINGERDOWN:
            case SDL_FINGERMOTION:
            case SDL_FINGERUP: {
                TouchPhase phase = event.type == SDL_FINGERDOWN ? TouchPhase::Began
                                   : event.type == SDL_FINGERUP ? TouchPhase::Ended
                                                                : TouchPhase::Moved;
                Input::FeedTouch(static_cast<int>(event.tfinger.fingerId), phase, onScreen(event.tfinger.x * pixels.x, event.tfinger.y * pixels.y));
                break;
            }
            case SDL_MOUSEMOTION:
                if (event.motion.which != SDL_TOUCH_MOUSEID) Input::FeedMouse(fromMouse(event.motion.x, event.motion.y));
                break;
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEBUTTONUP: {
                int button = event.button.button == SDL_BUTTON_LEFT     ? 0
                             : event.button.button == SDL_BUTTON_RIGHT  ? 1
                             : event.button.button == SDL_BUTTON_MIDDLE ? 2
                                                                        : -1;
                if (event.button.which == SDL_TOUCH_MOUSEID || button < 0) break;
                Input::FeedMouse(fromMouse(event.button.x, event.button.y));
                Input::FeedMouseButton(button, event.type == SDL_MOUSEBUTTONDOWN);
                break;
            }
            case SDL_MOUSEWHEEL: Input::FeedWheel({event.wheel.preciseX, event.wheel.preciseY}); break;
            case SDL_KEYDOWN:
            case SDL_KEYUP:
                state_->modifiers = event.key.keysym.mod;
                Keyboard::FeedKey(KeyOf(event.key.keysym), event.type == SDL_KEYDOWN, ModifiersOf(event.key.keysym.mod), event.key.repeat != 0);
                break;
            case SDL_TEXTINPUT:
                if (TextInput::Composition().empty() && IsShortcut(state_->modifiers)) break;
                TextInput::FeedComposition("");
                Keyboard::FeedText(event.text.text);
                break;
            case SDL_TEXTEDITING: TextInput::FeedComposition(event.edit.text); break;
            case SDL_TEXTEDITING_EXT:
                TextInput::FeedComposition(event.editExt.text ? event.editExt.text : "");
                SDL_free(event.editExt.text);
                break;
            case SDL_CONTROLLERBUTTONDOWN:
            case SDL_CONTROLLERBUTTONUP:
                if (Key key = PadKeyOf(event.cbutton.button); key != Key::None) Keyboard::FeedKey(key, event.type == SDL_CONTROLLERBUTTONDOWN);
                break;
            // A game pad must be opened before it can rumble.
            case SDL_CONTROLLERDEVICEADDED: SDL_GameControllerOpen(event.cdevice.which); break;
            case SDL_CONTROLLERDEVICEREMOVED: SDL_GameControllerClose(SDL_GameControllerFromInstanceID(event.cdevice.which)); break;
            default: break;
        }
    }
    return changes;
}

void Window::Show() {
    SDL_GL_SwapWindow(state_->window);
    if (state_->waitUntilDrawn && ++state_->shown % 8 == 0) state_->waitUntilDrawn();
}

}  // namespace engine
