// Controls with which the player sets a value: a number, an option, a key, a colour or a direction.
#include <limits>

#include "engine/canvas/EventSystem.h"
#include "engine/system/Input.h"
#include "support/engine/Fonts.h"
#include "support/ui/UiTest.h"
#include "ui/controls/UColorPicker.h"
#include "ui/controls/UInputField.h"
#include "ui/controls/UJoyStick.h"
#include "ui/controls/UKeySetter.h"
#include "ui/controls/UNumSelector.h"
#include "ui/controls/UPalette.h"
#include "ui/controls/UProgress.h"
#include "ui/controls/USlider.h"
#include "ui/controls/USwitcher.h"
#include "ui/drawables/UText.h"
#include "ui/widgets/URayBox.h"

using namespace Lumora;
using engine::Key;

namespace {

class PickersTest : public test::UiTest {
protected:
    PickersTest() { test::AddFonts(); }
    ~PickersTest() override { EndEngine(); }

    static std::string Child(const char* name, const char* kind, const char* fields = "") {
        return std::string(R"({ "name": ")") + name + R"(", "rect": {}, "components": { ")" + kind + R"(": {)" + fields + "} } }";
    }
    template <class T>
    T& Make(const char* kind, const std::string& fields, const std::string& children) {
        auto& made =
            MakeWidget<T>(std::string(R"({ "rect": {}, "components": { ")") + kind + R"(": {)" + fields + R"(} }, "children": [)" + children + "] }");
        Step();
        return made;
    }
    void PressKey(Key key) {
        engine::Keyboard::FeedKey(key, true);
        engine::Keyboard::FeedKey(key, false);
        Step(2);
    }
};

TEST_F(PickersTest, NumbersStayInTheirStepsAndWithin32Bits) {
    auto& number = Make<UNumSelector>("UNumSelector", R"("maxValue": 23, "stepSize": 5, "addBtn": "Add", "subBtn": "Sub", "slider": "Slider")",
                                      Child("Add", "UButton") + "," + Child("Sub", "UButton") + "," + Child("Slider", "USlider") + "," +
                                          Child("InputField", "UInputField"));
    std::vector<int> told;
    number.onValueChanged.AddListener([&](int value) { told.push_back(value); });
    number.SetValue(23);
    EXPECT_EQ(number.Value(), 20);
    EXPECT_TRUE(number.addBtn->Interactable());
    FPointerEventData event;
    number.addBtn->onClick.Invoke(number.addBtn.Get(), event);
    number.SetValue(-4);
    EXPECT_FALSE(number.subBtn->Interactable());
    EXPECT_EQ(told, (std::vector{20, 0}));

    number.SetValue(20);
    number.slider->SetValue(23);
    EXPECT_EQ(number.slider->Value(), 20) << "no step leads to its end";

    number.SetValueWithParams(0, 0, 10, 1, false);
    number.slider->onValueChanged.Invoke(2.5f);
    EXPECT_EQ(number.Value(), 2) << "halves go to the even number";
    number.InputField()->onEndEdit.Invoke("70", true);
    EXPECT_EQ(number.InputField()->Text(), "10");
    number.SetValue(3);
    number.InputField()->onEndEdit.Invoke("99999999999", true);
    EXPECT_EQ(number.Value(), 3) << "no number of 32 bits";
    number.SetValue(10);
    number.InputField()->onEndEdit.Invoke("-", true);
    EXPECT_EQ(number.InputField()->Text(), "10");

    constexpr int LARGEST = std::numeric_limits<int>::max();
    number.SetValueWithParams(LARGEST - 1, 0, LARGEST, 2, false);
    number.addBtn->onClick.Invoke(number.addBtn.Get(), event);
    EXPECT_EQ(number.Value(), LARGEST - 1);

    number.onValueChanged.AddListener([&](int) { number.DestroySafely(); });  // the number that closes the panel
    number.InputField()->onEndEdit.Invoke("0", true);
    EXPECT_EQ(told.back(), 0);
}

TEST_F(PickersTest, ASwitcherStaysWithinItsOptionsAndFollowsItsTab) {
    auto& panel = MakeWidget<UComponent>(
        R"({ "rect": {}, "components": { "UComponent": { "controllerList": [ { "controllerName": "tab", "pages": ["a", "b", "c"] } ] } }, "children": [
        { "name": "Switcher", "rect": {}, "components": { "USwitcher": { "tabControllerName": "tab", "useDefaultData": true, "defaultData": [ { "label": "A" }, { "label": "B" }, { "label": "C" } ] } },
          "children": [ )" +
        Child("Title", "UText") + " ] } ] }");
    Step();
    auto& switcher = *panel.GetChildWithPath<USwitcher>("Switcher");
    EXPECT_EQ(switcher.Title()->Text(), "A");
    switcher.Move(EMoveDirection::Left);
    EXPECT_EQ(switcher.SelectedIndex(), 0);
    switcher.Move(EMoveDirection::Right);
    EXPECT_EQ(panel.CurrentPage("tab"), 1);
    int told = 0;
    switcher.onSelectedChanged.AddListener([&](USwitcher*) { ++told; });
    panel.TryChangePage("tab", 2);
    EXPECT_EQ(switcher.Title()->Text(), "C");
    EXPECT_TRUE(switcher.options[2]->selected);
    EXPECT_EQ(told, 1);
    switcher.SetSelectedIndex(-5);
    EXPECT_EQ(switcher.SelectedItem(), nullptr);
    EXPECT_FALSE(switcher.Title()->IsActiveAndEnabled());
    switcher.Move(EMoveDirection::Left);
    EXPECT_EQ(switcher.SelectedIndex(), -1);

    int moves = 0;
    switcher.onMove.AddListener([&](UContent*, FAxisEventData&) {
        if (++moves == 2) panel.SetActive(false);
    });
    switcher.Focus();
    engine::EventSystem::Get().Move(engine::MoveDirection::Up);
    EXPECT_EQ(moves, 1);
    engine::EventSystem::Get().Move(engine::MoveDirection::Right);
    EXPECT_EQ(moves, 2) << "also if the first report of the key closes the panel";

    auto shared = switcher.options[0];
    switcher.DestroySafely();
    EXPECT_EQ(shared->label, "A") << "records belong to whoever holds them";
}

TEST_F(PickersTest, TemplatesGiveTheFirstValues) {
    auto& switcher =
        Make<USwitcher>("USwitcher", R"("useDefaultData": true, "defaultData": [ { "label": "a" }, { "label": "b" } ], "selectedIndex": 1)", "");
    ASSERT_TRUE(switcher.SelectedItem());
    EXPECT_EQ(switcher.SelectedItem()->label, "b");
    EXPECT_EQ(Make<UKeySetter>("UKeySetter", R"("selectedKey": "Space")", "").SelectedKey(), Key::Space);
    EXPECT_EQ(Make<UColorPicker>("UColorPicker", R"("saturation": 0)", "").ColorCode(), "#FFFFFF");
    EXPECT_EQ(Make<UPalette>("UPalette", R"("saturation": 0)", "").GetColor(), engine::Color());

    const char* const range = R"("minValue": 1, "maxValue": 10)";
    EXPECT_EQ(Make<UNumSelector>("UNumSelector", range, "").Value(), 1) << "the lowest, if the template names none";
    EXPECT_EQ(Make<USlider>("USlider", range, "").Value(), 1);
    EXPECT_EQ(Make<UProgress>("UProgress", range, "").Value(), 1);
}

TEST_F(PickersTest, ABoundKeyDoesNothingElse) {
    Config().keyBindingBlackList = {Key::F12};
    auto& keys =
        Make<UKeySetter>("UKeySetter",
                         R"("visibility": "Visible", "controllerList": [ { "controllerName": "active", "pages": ["disabled", "enabled"] } ])",
                         Child("KeyText", "UText"));
    std::string told;
    keys.onValueChanged.AddListener([&](Key key) { told += "v:" + engine::NameOf(key) + " "; });
    keys.onEndEdit.AddListener([&](Key key) { told += "e:" + engine::NameOf(key) + " "; });
    auto listen = [&] {
        keys.ActivateKeySetter();
        Step();
        EXPECT_EQ(keys.CurrentPage("active"), 1);
    };
    listen();
    PressKey(Key::Return);
    EXPECT_FALSE(keys.IsListening()) << "Enter does not also submit";
    EXPECT_EQ(static_cast<UText*>(keys.KeyText())->Text(), "Return");
    listen();
    PressKey(Key::F12);
    listen();
    PressKey(Key::Escape);
    listen();
    engine::Input::FeedMouseButton(1, true);
    Step();
    EXPECT_EQ(told, "v:Return e:Return e:Return e:Return v:MouseRight e:MouseRight ");
    listen();
    PressKey(Key::Delete);
    EXPECT_EQ(keys.SelectedKey(), Key::None);
}

TEST_F(PickersTest, TheClickThatIsBoundBeginsNothing) {
    auto& keys =
        MakeWidget<UKeySetter>(R"({ "rect": { "size": [200, 100] }, "components": { "UKeySetter": { "visibility": "Visible" } }, "children": [
        { "name": "Touch", "rect": { "size": [200, 100] }, "components": { "URayBox": { "visibility": "Visible" } } } ] })");
    Step();
    engine::Input::FeedMouse(test::PlaceOnScreen(keys));
    auto click = [&] {
        for (bool isDown : {true, false}) {
            engine::Input::FeedMouseButton(0, isDown);
            Step(2);
        }
    };
    click();
    EXPECT_TRUE(keys.IsListening());
    click();
    EXPECT_EQ(keys.SelectedKey(), Key::MouseLeft);
    EXPECT_FALSE(keys.IsListening());
    click();
    EXPECT_TRUE(keys.IsListening());
}

TEST_F(PickersTest, AColourKeepsItsHueWhileItIsLookedAt) {
    auto& picker =
        Make<UColorPicker>("UColorPicker", R"("hexInputField": "Code", "huePaletteAComp": { "slider": "A" }, "huePaletteBComp": { "slider": "B" })",
                           Child("Code", "UInputField") + "," + Child("A", "USlider") + "," + Child("B", "USlider"));
    auto* code = picker.hexInputField.Get();
    int told = 0;
    picker.onValueChanged.AddListener([&](const engine::Color&) { ++told; });
    float hueOfB = -1;
    picker.huePaletteBComp.slider->onValueChanged.AddListener([&](float hue) { hueOfB = hue; });
    EXPECT_EQ(picker.ColorCode(), "#FF0000");
    code->onEndEdit.Invoke(code->Text(), true);
    EXPECT_EQ(picker.Hue(), 1) << "and not 0, the same red at the slider's other end";
    code->onEndEdit.Invoke("00ff00", true);
    EXPECT_NEAR(picker.huePaletteBComp.slider->Value(), 1 / 3.0f, 1e-3f);
    EXPECT_EQ(code->Text(), "00FF00");
    picker.huePaletteAComp.slider->SetValue(0.5f);
    EXPECT_EQ(picker.huePaletteBComp.slider->Value(), 0.5f);
    EXPECT_EQ(hueOfB, 0.5f);
    EXPECT_EQ(told, 2);
    code->onEndEdit.Invoke("zz", true);
    EXPECT_EQ(code->Text(), "00FFFF");
    EXPECT_EQ(told, 2);
}

TEST_F(PickersTest, AJoystickTellsDirectionAndStrengthAndEndsAtRest) {
    UWidget& area = MakeWidget(R"({ "rect": { "size": [600, 600] }, "components": { "URayBox": { "visibility": "Visible" } } })");
    auto& stick = Make<UJoyStick>("UJoyStick", R"("radius": 100)", Child("Handle", "UWidget") + "," + Child("Arrow", "UWidget"));
    stick.showArea = &area.GetObject();
    stick.SetCheckArea(static_cast<URayBox*>(&area));
    Vector2 direction;
    float strength = -1;
    stick.onValueChanged.AddListener([&](Vector2 way, float force) { direction = way, strength = force; });
    Press(area, {290, 0});
    Move(area, {290, 1});
    EXPECT_NEAR(stick.Position().x, 250, 0.01f) << "all of it stays in its area";
    Move(area, {250, -299});
    EXPECT_NEAR(direction.y, -1, 1e-3f);
    EXPECT_EQ(strength, 1);
    EXPECT_NEAR(stick.Position().y - stick.Handle()->Position().y, 100, 0.5f);
    EXPECT_NEAR(std::abs(stick.Arrow()->GetTransform().LocalAngle()), 180, 0.5f);
    stick.SetCheckArea(nullptr);
    EXPECT_EQ(strength, 0) << "nobody would tell it of the end";
    Lift();
    stick.SetCheckArea(static_cast<URayBox*>(&area));
    stick.autoResetHandle = true;
    Press(area);
    Move(area, {1, 0});
    Move(area, {80, 0});
    EXPECT_GT(strength, 0);
    stick.SetActive(false);
    EXPECT_EQ(strength, 0);
    EXPECT_EQ(stick.Handle()->LocalPosition(), engine::Vector3()) << "when it is seen again, its handle is back, too";
}

}  // namespace
