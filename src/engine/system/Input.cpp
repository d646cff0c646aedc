#include "engine/system/Input.h"

#include <algorithm>
#include <array>
#include <deque>

namespace engine {

namespace {

constexpr size_t BUTTONS = 3;

struct Button {
    bool isDown = false, wasPressed = false, wasReleased = false;
    std::deque<bool> changes;  // each is seen in a frame of its own
};

struct State {
    std::vector<Touch> touches;
    std::deque<Touch> events;
    std::array<Button, BUTTONS> buttons;
    Vector2 mouse, wheel, wheelNext;
    Input::Extras extras;
};
State state;

bool IsOver(const Touch& touch) { return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled; }

}  // namespace

const std::vector<Touch>& Input::Touches() { return state.touches; }
bool Input::IsTouchSupported() { return true; }
Vector2 Input::MousePosition() { return state.mouse; }
bool Input::IsMouseDown(int button) { return state.buttons.at(static_cast<size_t>(button)).isDown; }
bool Input::WasMousePressed(int button) { return state.buttons.at(static_cast<size_t>(button)).wasPressed; }
bool Input::WasMouseReleased(int button) { return state.buttons.at(static_cast<size_t>(button)).wasReleased; }
Vector2 Input::Wheel() { return state.wheel; }
Input::Extras& Input::GetExtras() { return state.extras; }

void Input::FeedTouch(int finger, TouchPhase phase, Vector2 position) { state.events.push_back({finger, position, {}, phase}); }
void Input::FeedMouse(Vector2 position) { state.mouse = position; }
void Input::FeedMouseButton(int button, bool isDown) { state.buttons.at(static_cast<size_t>(button)).changes.push_back(isDown); }
void Input::FeedWheel(Vector2 amount) { state.wheelNext += amount; }

void Input::CancelAll() {
    for (const Touch& touch : state.touches)
        if (!IsOver(touch)) FeedTouch(touch.finger, TouchPhase::Cancelled, touch.position);
    for (Button& button : state.buttons)
        if (button.isDown) button.changes.push_back(false);
}

void Input::Sample() {
    std::erase_if(state.touches, IsOver);
    for (Touch& touch : state.touches) touch.phase = TouchPhase::Resting, touch.movement = {};

    // A finger takes at most one beginning or end a frame; what follows waits, in order.
    std::deque<Touch> later;
    for (const Touch& event : state.events) {
        auto sameFinger = [&](const Touch& touch) { return touch.finger == event.finger; };
        auto known = std::find_if(state.touches.begin(), state.touches.end(), sameFinger);
        bool mustWait = std::any_of(later.begin(), later.end(), sameFinger) ||
                        (known != state.touches.end() && (IsOver(*known) || (known->phase == TouchPhase::Began && IsOver(event))));
        if (mustWait) {
            later.push_back(event);
        } else if (known == state.touches.end()) {
            if (event.phase == TouchPhase::Began) state.touches.push_back(event);
        } else {
            known->movement += event.position - known->position;
            known->position = event.position;
            if (known->phase != TouchPhase::Began) known->phase = event.phase;
        }
    }
    state.events = std::move(later);

    for (Button& button : state.buttons) {
        bool before = button.isDown;
        while (!button.changes.empty() && button.isDown == before) {
            button.isDown = button.changes.front();
            button.changes.pop_front();
        }
        button.wasPressed = button.isDown && !before;
        button.wasReleased = !button.isDown && before;
    }
    state.wheel = std::exchange(state.wheelNext, {});
}

void Input::Reset() { state = State(); }

}  // namespace engine
