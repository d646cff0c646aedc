#include "engine/system/Keyboard.h"

#include <deque>
#include <set>
#include <utility>

#include "engine/base/Text.h"
#include "engine/system/Input.h"
#include "engine/system/TextInput.h"

namespace engine {

namespace {

struct KeyState {
    std::deque<KeyEvent> events, nextEvents;
    std::set<Key> down, wentDown;
    std::deque<std::pair<Key, bool>> changes;
};
KeyState keys;

bool IsPad(Key key) { return key >= Key::PadDown; }

char16_t CharacterOf(Key key) {
    if (key == Key::Return || key == Key::KeypadEnter) return u'\n';
    return key == Key::Tab ? u'\t' : u'\0';
}

/// Applies the presses and releases of keys. If a key was pressed and released since the last frame, its release and all that follows for this key
/// wait for the next frame, so that the game sees the press.
void SampleKeys() {
    keys.wentDown.clear();
    std::deque<std::pair<Key, bool>> later;
    std::set<Key> waiting;
    for (auto [key, isDown] : keys.changes) {
        if (waiting.contains(key) || (!isDown && keys.wentDown.contains(key))) {
            waiting.insert(key);
            later.emplace_back(key, isDown);
        } else if (!isDown) {
            keys.down.erase(key);
        } else if (keys.down.insert(key).second) {
            keys.wentDown.insert(key);
        }
    }
    keys.changes = std::move(later);
}

}  // namespace

bool Keyboard::Take(KeyEvent& event) {
    if (keys.events.empty()) return false;
    event = std::move(keys.events.front());
    keys.events.pop_front();
    return true;
}

void Keyboard::KeepRest() {
    keys.nextEvents.insert(keys.nextEvents.begin(), keys.events.begin(), keys.events.end());
    keys.events.clear();
}

bool Keyboard::IsDown(Key key) { return keys.down.contains(key); }
bool Keyboard::WentDown(Key key) { return keys.wentDown.contains(key); }

void Keyboard::FeedKey(Key key, bool isDown, KeyModifiers modifiers, bool isRepeated) {
    // While text is composed the keys belong to the input method: they choose among its candidates.
    if (isDown && !TextInput::Composition().empty()) return;
    keys.changes.emplace_back(key, isDown);
    if (isDown && !IsPad(key)) keys.nextEvents.push_back({KeyEvent::Kind::KeyDown, key, CharacterOf(key), modifiers, isRepeated, {}});
}

void Keyboard::FeedText(std::string_view text) {
    for (char16_t unit : ToUtf16(text)) {
        KeyEvent event;
        event.character = unit;
        keys.nextEvents.push_back(event);
    }
}

void Keyboard::FeedCommand(std::string command) {
    KeyEvent event;
    event.kind = KeyEvent::Kind::Command;
    event.command = std::move(command);
    keys.nextEvents.push_back(std::move(event));
}

void Keyboard::FeedComposition() { keys.nextEvents.emplace_back(); }

void Keyboard::CancelAll() {
    keys.changes.clear();
    for (Key key : keys.down) keys.changes.emplace_back(key, false);
}

void Keyboard::Sample() {
    SampleKeys();
    keys.events = std::exchange(keys.nextEvents, {});
    for (int button = 0; button < 3; ++button) {
        if (!Input::WasMousePressed(button)) continue;
        KeyEvent event;
        event.kind = KeyEvent::Kind::MouseDown;
        event.key = static_cast<Key>(static_cast<int>(Key::MouseLeft) + button);
        keys.events.push_back(event);
    }
}

void Keyboard::Reset() { keys = KeyState(); }

}  // namespace engine
