#include "engine/system/Window.h"

#include <SDL.h>

#include <algorithm>
#include <stdexcept>
#include <string_view>

#include "engine/system/Input.h"

namespace engine {

struct Window::State {
    Uint32 systems = 0;
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    void (*waitUntilDrawn)() = nullptr;
    int shown = 0;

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

Window::Window(const std::string& title, Vector2Int designSize) : state_(std::make_unique<State>()) {
    if (!state_->Begin(SDL_INIT_VIDEO | SDL_INIT_EVENTS))
        throw std::runtime_error(std::string("there is no display (") + SDL_GetError() +
                                 "); set SDL_VIDEODRIVER=offscreen to play without one");
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);

    // A phone's screen is taller than most desktops: shown as large as fits. Offscreen it has its full size.
    Vector2Int size = designSize;
    SDL_Rect desktop{};
    bool isOffscreen = std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen";
    if (!isOffscreen && SDL_GetDisplayUsableBounds(0, &desktop) == 0 && desktop.h > 0) {
        float share = std::min(1.0f, static_cast<float>(desktop.h) * 0.92f / static_cast<float>(designSize.y));
        size = {static_cast<int>(static_cast<float>(designSize.x) * share), static_cast<int>(static_cast<float>(designSize.y) * share)};
    }
    state_->window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y,
                                      SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (state_->window) state_->context = SDL_GL_CreateContext(state_->window);
    if (!state_->context) throw std::runtime_error(std::string("there is no OpenGL ES 3.0 here: ") + SDL_GetError());
    SDL_GL_SetSwapInterval(isOffscreen ? 0 : 1);
    // No screen holds up the frames there: a slow device would fall behind for ever. `Show` waits for it now and then.
    if (isOffscreen) state_->waitUntilDrawn = reinterpret_cast<void (*)()>(SDL_GL_GetProcAddress("glFinish"));
    if (!isOffscreen) state_->Begin(SDL_INIT_GAMECONTROLLER);  // for their rumble; a machine without pads is fine
}

Window::~Window() = default;

Vector2Int Window::Size() const {
    Vector2Int size;
    SDL_GL_GetDrawableSize(state_->window, &size.x, &size.y);
    return size;
}

Window::Changes Window::TakeEvents() {
    Changes changes;
    Vector2Int size = Size(), points;
    SDL_GetWindowSize(state_->window, &points.x, &points.y);
    Vector2 pixels{static_cast<float>(size.x), static_cast<float>(size.y)};
    float density = pixels.x / static_cast<float>(std::max(points.x, 1));
    auto fromMouse = [&](int x, int y) { return Vector2{static_cast<float>(x) * density, pixels.y - static_cast<float>(y) * density}; };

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
                TouchPhase phase = event.type == SDL_FINGERDOWN ? TouchPhase::Began : event.type == SDL_FINGERUP ? TouchPhase::Ended : TouchPhase::Moved;
                Input::FeedTouch(static_cast<int>(event.tfinger.fingerId), phase, {event.tfinger.x * pixels.x, (1 - event.tfinger.y) * pixels.y});
                break;
            }
            case SDL_MOUSEMOTION:
                if (event.motion.which != SDL_TOUCH_MOUSEID) Input::FeedMouse(fromMouse(event.motion.x, event.motion.y));
                break;
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEBUTTONUP: {
                int button = event.button.button == SDL_BUTTON_LEFT ? 0 : event.button.button == SDL_BUTTON_RIGHT ? 1 : event.button.button == SDL_BUTTON_MIDDLE ? 2 : -1;
                if (event.button.which == SDL_TOUCH_MOUSEID || button < 0) break;
                Input::FeedMouse(fromMouse(event.button.x, event.button.y));
                Input::FeedMouseButton(button, event.type == SDL_MOUSEBUTTONDOWN);
                break;
            }
            case SDL_MOUSEWHEEL: Input::FeedWheel({event.wheel.preciseX, event.wheel.preciseY}); break;
            // Only open pads rumble.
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
