// Stands in for a phone's on-screen keyboard. The test sets its text and status.
#pragma once

#include "engine/system/TouchKeyboard.h"

namespace test {

class FakeTouchKeyboard final : public engine::TouchKeyboard {
public:
    /// Makes the device open such keyboards from now on. `last` is the one that was opened last.
    static void Install(bool allowsInPlaceEditing) {
        Device().allowsInPlaceEditing = allowsInPlaceEditing;
        Device().open = [](const Options& opened) {
            auto made = std::make_shared<FakeTouchKeyboard>();
            made->options = opened;
            made->text = opened.text;
            last = made;
            return made;
        };
    }
    static inline std::shared_ptr<FakeTouchKeyboard> last;

    Options options;
    std::string text;
    Status status = Status::Visible;
    bool isActive = true;

    std::string Text() const override { return text; }
    void SetText(const std::string& newText) override { text = newText; }
    Status GetStatus() const override { return status; }
    bool IsActive() const override { return isActive; }
    void SetActive(bool isOn) override { isActive = isOn; }
};

}  // namespace test
