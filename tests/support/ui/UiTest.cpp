#include "support/ui/UiTest.h"

#include "engine/base/Statics.h"
#include "engine/render/Camera.h"
#include "support/ui/UiStage.h"

namespace test {

using engine::TouchPhase;
using engine::Vector2;
using Lumora::UWidget;

UiTest::UiTest() : config_(std::make_unique<Lumora::UIConfig>()) {
    config_->standardResolution = {1080, 1920};
    config_->orthographic = true;
    config_->currentLanguage = Lumora::ELanguage::English;
    root_ = &SetUpInterface(config_.get());
}

UiTest::~UiTest() {
    EndEngine();
    engine::ResetStatics();
}

Vector2 UiTest::PlaceOf(const UWidget& widget, Vector2 place) {
    const engine::Rect& rect = widget.GetRectTransform()->GetRect();
    Vector2 middle{rect.x + rect.width / 2, rect.y + rect.height / 2};
    return UWidget::UICamera()->WorldToScreen(widget.GetTransform().ToWorld(middle + place)).XY();
}

void UiTest::Press(const UWidget& widget, Vector2 place, int finger) {
    Touch(TouchPhase::Began, fingers_[finger] = PlaceOf(widget, place), finger);
    Step();
}

void UiTest::Move(const UWidget& widget, Vector2 place, int finger) {
    Touch(TouchPhase::Moved, fingers_[finger] = PlaceOf(widget, place), finger);
    Step();
}

void UiTest::Lift(int finger) {
    Touch(TouchPhase::Ended, fingers_[finger], finger);
    Step();
}

void UiTest::Tap(const UWidget& widget, Vector2 place) {
    Press(widget, place);
    Lift();
}

void UiTest::Drag(const UWidget& widget, Vector2 from, Vector2 to) {
    constexpr int STEPS = 5;
    Vector2 start = PlaceOf(widget, from), end = PlaceOf(widget, to);  // the widget may move with the finger
    Press(widget, from);
    for (int i = 1; i <= STEPS; ++i) {
        Touch(TouchPhase::Moved, fingers_[0] = engine::Lerp(start, end, static_cast<float>(i) / STEPS));
        Step();
    }
    Lift();
}

}  // namespace test
