#include "ui/core/FWidgetTemplate.h"

#include "support/ui/UiTest.h"
#include "ui/controls/UComponent.h"
#include "ui/core/Utils.h"

namespace Lumora {
namespace {

class WidgetTemplateTest : public test::UiTest {};

TEST_F(WidgetTemplateTest, AWidgetOfTheSamePanelShowsOnlyInCopies) {
    UWidget& panel = MakeWidget(R"({ "rect": {}, "components": { "UWidget": {} }, "children": [
        { "name": "Ghost", "rect": {}, "components": { "UWidget": {} } },
        { "name": "Item", "rect": {}, "components": { "UComponent": { "dragReplica": { "inside": "../Ghost" } } } } ] })");
    for (const UWidget* shown : {&panel, Utils::InstantiateWidget(&panel, &Root())}) {
        const UWidget* ghost = shown->GetChild("Ghost", 1);
        const FWidgetTemplate& source = shown->GetChild<UComponent>("Item", 1)->dragReplica;
        EXPECT_EQ(source.Source(), ghost);
        EXPECT_FALSE(ghost->IsAwake()) << "it was never active, so none of its callbacks has run";
        EXPECT_TRUE(Utils::InstantiateWidget<UWidget>(source, &Root())->IsActiveAndEnabled());
    }
}

}  // namespace
}  // namespace Lumora
