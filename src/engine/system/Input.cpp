#include "engine/system/Input.h"

#include <algorithm>
#include <array>
#include <deque>

namespace engine {

namespace {

constexpr size_t BUTTONS = 3;

struct Button {
    bool isDown = false, wasPressed = false, wasReleased = false;
};

/// The mouse went there, and perhaps a button changed.
struct MouseEvent {
    Vector2 position;
    int button = -1;
    bool isDown = false;
};

struct State {
    std::vector<Touch> touches;
    std::deque<Touch> events;
    std::array<Button, BUTTONS> buttons;
    std::deque<MouseEvent> mouseEvents;
    Vector2 mouse, mouseNext, wheel, wheelNext;
    bool hasMouse = false;
    Input::Extras extras;
};
State state;

bool IsOver(const Touch& touch) { return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled; }

}  // namespace

const std::vector<Touch>& Input::Touches() { return state.touches; }
bool Input::IsTouchSupported() { return true; }
bool Input::HasMouse() { return state.hasMouse; }
Vector2 Input::MousePosition() { return state.mouse; }
bool Input::IsMouseDown(int button) { return state.buttons.at(static_cast<size_t>(button)).isDown; }
bool Input::WasMousePressed(int button) { return state.buttons.at(static_cast<size_t>(button)).wasPressed; }
bool Input::WasMouseReleased(int button) { return state.buttons.at(static_cast<size_t>(button)).wasReleased; }
Vector2 Input::Wheel() { return state.wheel; }
Input::Extras& Input::GetExtras() { return state.extras; }

void Input::FeedTouch(int finger, TouchPhase phase, Vector2 position) { state.events.push_back({finger, position, {}, phase}); }
void Input::FeedMouse(Vector2 position) {
    state.mouseNext = position;
    state.mouseEvents.push_back({position});
}
void Input::FeedMouseButton(int button, bool isDown) { state.mouseEvents.push_back({state.mouseNext, button, isDown}); }
void Input::FeedWheel(Vector2 amount) { state.wheelNext += amount; }

void Input::CancelAll() {
    state.events.clear();
    for (const Touch& touch : state.touches)
        if (!IsOver(touch)) FeedTouch(touch.finger, TouchPhase::Cancelled, touch.position);
    state.mouseEvents.clear();
    for (size_t button = 0; button < BUTTONS; ++button)
        if (state.buttons[button].isDown) FeedMouseButton(static_cast<int>(button), false);
}

namespace {

/// A finger takes at most one beginning or end a frame; what follows waits, in order. So a press is always seen where it was.
void SampleTouches() {
    std::erase_if(state.touches, IsOver);
    for (Touch& touch : state.touches) touch.phase = TouchPhase::Resting, touch.movement = {};

    std::deque<Touch> later;
    for (const Touch& event : state.events) {
        auto sameFinger = [&](const Touch& touch) { return touch.finger == event.finger; };
        auto known = std::find_if(state.touches.begin(), state.touches.end(), sameFinger);
        bool isKnown = known != state.touches.end();
        if (std::any_of(later.begin(), later.end(), sameFinger) || (isKnown && (known->phase == TouchPhase::Began || IsOver(*known)))) {
            later.push_back(event);
        } else if (isKnown) {
            known->movement += event.position - known->position;
            known->position = event.position;
            known->phase = event.phase;
        } else if (event.phase == TouchPhase::Began) {
            state.touches.push_back(event);
        }
    }
    state.events = std::move(later);
}

/// Up to the first change of a button; what follows waits.
void SampleMouse() {
    for (Button& button : state.buttons) button.wasPressed = button.wasReleased = false;
    for (bool hasChanged = false; !hasChanged && !state.mouseEvents.empty(); state.mouseEvents.pop_front()) {
        const MouseEvent& event = state.mouseEvents.front();
        state.mouse = event.position;
        state.hasMouse = true;
        if (event.button < 0) continue;
        Button& button = state.buttons.at(static_cast<size_t>(event.button));
        hasChanged = button.isDown != event.isDown;
        button.isDown = event.isDown;
        button.wasPressed = hasChanged && event.isDown;
        button.wasReleased = hasChanged && !event.isDown;
    }
    state.wheel = std::exchange(state.wheelNext, {});
    state.hasMouse |= !(state.wheel == Vector2());
}

}  // namespace

void Input::Sample() {
    SampleTouches();
    SampleMouse();
}

void Input::Reset() { state = State(); }

}  // namespace engine
