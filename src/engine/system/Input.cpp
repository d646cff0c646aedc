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

/// The mouse has moved to this position. If `button` isn't -1, that button has also been pressed or released.
struct MouseEvent {
    Vector2 position;
    int button = -1;
    bool isDown = false;
};

struct InputState {
    std::vector<Touch> touches;
    std::deque<Touch> events;
    std::array<Button, BUTTONS> buttons;
    std::deque<MouseEvent> mouseEvents;
    Vector2 mouse, mouseNext, wheel, wheelNext;
    bool hasMouse = false;
    Input::Extras extras;
};
InputState inputState;

bool IsOver(const Touch& touch) { return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled; }

}  // namespace

const std::vector<Touch>& Input::Touches() { return inputState.touches; }
bool Input::IsTouchSupported() { return true; }
bool Input::HasMouse() { return inputState.hasMouse; }
Vector2 Input::MousePosition() { return inputState.mouse; }
bool Input::IsMouseDown(int button) { return inputState.buttons.at(static_cast<size_t>(button)).isDown; }
bool Input::WasMousePressed(int button) { return inputState.buttons.at(static_cast<size_t>(button)).wasPressed; }
bool Input::WasMouseReleased(int button) { return inputState.buttons.at(static_cast<size_t>(button)).wasReleased; }
Vector2 Input::Wheel() { return inputState.wheel; }
Input::Extras& Input::GetExtras() { return inputState.extras; }

void Input::FeedTouch(int finger, TouchPhase phase, Vector2 position) { inputState.events.push_back({finger, position, {}, phase}); }
void Input::FeedMouse(Vector2 position) {
    inputState.mouseNext = position;
    inputState.mouseEvents.push_back({position});
}
void Input::FeedMouseButton(int button, bool isDown) { inputState.mouseEvents.push_back({inputState.mouseNext, button, isDown}); }
void Input::FeedWheel(Vector2 amount) { inputState.wheelNext += amount; }

void Input::CancelAll() {
    inputState.events.clear();
    for (const Touch& touch : inputState.touches)
        if (!IsOver(touch)) FeedTouch(touch.finger, TouchPhase::Cancelled, touch.position);
    inputState.mouseEvents.clear();
    for (size_t button = 0; button < BUTTONS; ++button)
        if (inputState.buttons[button].isDown) FeedMouseButton(static_cast<int>(button), false);
}

namespace {

/// Applies the events of the touches. If a finger has begun or ended a touch in this frame, its further events wait for the next one, in their
/// order. So the game sees each touch begin at its true place.
void SampleTouches() {
    std::erase_if(inputState.touches, IsOver);
    for (Touch& touch : inputState.touches) touch.phase = TouchPhase::Resting, touch.movement = {};

    std::deque<Touch> later;
    for (const Touch& event : inputState.events) {
        auto sameFinger = [&](const Touch& touch) { return touch.finger == event.finger; };
        auto known = std::find_if(inputState.touches.begin(), inputState.touches.end(), sameFinger);
        bool isKnown = known != inputState.touches.end();
        if (std::any_of(later.begin(), later.end(), sameFinger) || (isKnown && (known->phase == TouchPhase::Began || IsOver(*known)))) {
            later.push_back(event);
        } else if (isKnown) {
            known->movement += event.position - known->position;
            known->position = event.position;
            known->phase = event.phase;
        } else if (event.phase == TouchPhase::Began) {
            inputState.touches.push_back(event);
        }
    }
    inputState.events = std::move(later);
}

/// Applies the events of the mouse up to the first change of a button. The others wait for the next frame.
void SampleMouse() {
    for (Button& button : inputState.buttons) button.wasPressed = button.wasReleased = false;
    for (bool hasChanged = false; !hasChanged && !inputState.mouseEvents.empty(); inputState.mouseEvents.pop_front()) {
        const MouseEvent& event = inputState.mouseEvents.front();
        inputState.mouse = event.position;
        inputState.hasMouse = true;
        if (event.button < 0) continue;
        Button& button = inputState.buttons.at(static_cast<size_t>(event.button));
        hasChanged = button.isDown != event.isDown;
        button.isDown = event.isDown;
        button.wasPressed = hasChanged && event.isDown;
        button.wasReleased = hasChanged && !event.isDown;
    }
    inputState.wheel = std::exchange(inputState.wheelNext, {});
    inputState.hasMouse |= !(inputState.wheel == Vector2());
}

}  // namespace

void Input::Sample() {
    SampleTouches();
    SampleMouse();
}

void Input::Reset() { inputState = InputState(); }

}  // namespace engine
