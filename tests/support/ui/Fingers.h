// Adds functions to a class of tests that touch widgets. Each press, move and lift takes one frame. Positions are in units from the widget's middle.
//
//     class UiTest : public WithFingers<EngineTest>
#pragma once

#include <map>

#include "engine/base/Math.h"
#include "engine/render/Camera.h"
#include "engine/system/Input.h"
#include "ui/widgets/UWidget.h"

namespace test {

/// Returns where a point of a widget is on the screen, in pixels. `place`: in units from the widget's middle.
inline engine::Vector2 PlaceOnScreen(const Lumora::UWidget& widget, engine::Vector2 place = {}) {
    const engine::Rect& rect = widget.GetRectTransform()->GetRect();
    engine::Vector2 middle{rect.x + rect.width / 2, rect.y + rect.height / 2};
    return Lumora::UWidget::UICamera()->WorldToScreen(widget.GetTransform().ToWorld(middle + place)).XY();
}

template <class Test>
class WithFingers : public Test {
protected:
    using Test::Test;

    void Press(const Lumora::UWidget& widget, engine::Vector2 place = {}, int finger = 0) {
        Put(engine::TouchPhase::Began, PlaceOnScreen(widget, place), finger);
    }
    void Move(const Lumora::UWidget& widget, engine::Vector2 place, int finger = 0) {
        Put(engine::TouchPhase::Moved, PlaceOnScreen(widget, place), finger);
    }
    void Lift(int finger = 0) { Put(engine::TouchPhase::Ended, fingers_[finger], finger); }
    void Tap(const Lumora::UWidget& widget, engine::Vector2 place = {}) {
        Press(widget, place);
        Lift();
    }
    /// Presses a finger on the widget at `from`, moves it to `to` in a few frames, and lifts it.
    void Drag(const Lumora::UWidget& widget, engine::Vector2 from, engine::Vector2 to) {
        constexpr int STEPS = 5;
        engine::Vector2 start = PlaceOnScreen(widget, from), end = PlaceOnScreen(widget, to);  // the widget may move with the finger
        Press(widget, from);
        for (int i = 1; i <= STEPS; ++i) Put(engine::TouchPhase::Moved, engine::Lerp(start, end, static_cast<float>(i) / STEPS), 0);
        Lift();
    }

private:
    void Put(engine::TouchPhase phase, engine::Vector2 place, int finger) {
        this->Touch(phase, fingers_[finger] = place, finger);
        this->Step();
    }
    std::map<int, engine::Vector2> fingers_;
};

}  // namespace test
