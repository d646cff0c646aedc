#include "support/ui/GameUiTest.h"

#include "engine/render/Camera.h"
#include "engine/scene/Assets.h"

namespace test {

using engine::Vector2;

Vector2 PlaceOnScreen(const Lumora::UWidget& widget, Vector2 beside) {
    const engine::Rect& rect = widget.GetRectTransform()->GetRect();
    Vector2 middle{rect.x + rect.width / 2, rect.y + rect.height / 2};
    return Lumora::UWidget::UICamera()->WorldToScreen(widget.GetTransform().ToWorld(middle + beside)).XY();
}

void MakeInterface() { engine::Copy(*engine::Load<engine::Template>("core/interface")); }

HomeUiTest::HomeUiTest() {
    engine::MakeObject("SceneController").Add<Vantorel::SceneController>();
    engine::Copy(*engine::Load<engine::Template>("core/guides"));
    engine::LoadScene("MenuScene");
    Step(3);
}

BattleUiTest::BattleUiTest() {
    MakeInterface();
    Step();
}

}  // namespace test
