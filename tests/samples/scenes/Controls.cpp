// Everything that a player presses, drags, types into or reads a value from.
#include "Sample.h"
#include "engine/canvas/Canvas.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Template.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/controls/UColorPicker.h"
#include "ui/framework/controls/UCountDown.h"
#include "ui/framework/controls/UHealthbar.h"
#include "ui/framework/controls/UInputField.h"
#include "ui/framework/controls/UJoyStick.h"
#include "ui/framework/controls/UNumSelector.h"
#include "ui/framework/controls/UProgress.h"
#include "ui/framework/controls/UScrollbar.h"
#include "ui/framework/controls/USlider.h"
#include "ui/framework/controls/USwitcher.h"
#include "ui/framework/drawables/UText.h"
#include "ui/framework/widgets/URayBox.h"

using namespace engine;
using namespace Lumora;

namespace {

/// A copy of a template, from the middle of the screen.
template <class T>
T& Put(const char* name, Vector2 place) {
    Object& made = Copy(*Load<Template>(std::string("ui/") + name), &UWidget::RootCanvas()->GetObject());
    T& control = *made.Get<T>();
    control.SetAnchoredPosition(place);
    return control;
}

UButton& PutButton(const char* name, Vector2 place, const char* title) {
    UButton& button = Put<UButton>(name, place);
    button.Title()->SetText(title);
    return button;
}

SAMPLE(controls, 1.2f) {
    samples::MakeInterface();

    PutButton("button", {-270, 850}, "Play");
    ButtonTooltip& tooltip = PutButton("button_blue", {270, 850}, "Settings").Tooltip();
    tooltip.SetEnabled(true);
    tooltip.SetMode(ETooltipMode::Click);
    tooltip.onRenderTooltip.AddListener([](UButton*, UComponent* bubble) { bubble->Title()->SetText("Sound, language and more"); });
    PutButton("button_pink", {-270, 700}, "Double it");
    PutButton("button_coral", {270, 700}, "Give up").SetInteractable(false);
    PutButton("toggle", {-270, 580}, "Music").SetIsSelected(true);
    PutButton("toggle", {270, 580}, "Shake the phone");

    auto& progress = Put<UProgress>("progress", {-270, 490});
    auto& slider = Put<USlider>("slider", {270, 490});
    slider.onValueChanged.AddListener([&progress](float value) { progress.SetNormalizedValue(value); });
    slider.SetValue(0.6f);

    auto& health = Put<UHealthbar>("healthbar", {-270, 420});
    health.ResetValue(80, 100, 1, 0, 20, 0);
    health.ProgressHp(45);
    Put<UCountDown>("countdown", {270, 420}).Play(65);

    Put<UInputField>("input", {0, 310}).SetCharacterLimit(16);
    Put<UInputField>("input_password", {0, 200}).SetText("secret");
    auto& text = Put<UInputField>("input_multi", {0, 40});
    text.SetSizeY(190);
    text.SetText("Toys that will not sleep\nget marbles of light.");

    auto& languages = Put<USwitcher>("switcher", {0, -130});
    USwitcher::Options options;
    for (const char* label : {"English", "German", "French"}) {
        options.push_back(std::make_shared<FListItem>());
        options.back()->label = label;
    }
    languages.SetOptions(options);
    languages.SetSelectedIndex(1);
    Put<UNumSelector>("number", {0, -250}).SetValue(3);
    Put<UWidget>("key", {-400, -450});
    Put<UScrollbar>("scrollbar", {500, 60});

    auto& picker = Put<UColorPicker>("color_picker", {60, -560});
    picker.SetColorCode("#58D67C");
    auto& joystick = Put<UJoyStick>("joystick", {-380, -780});
    joystick.showArea = &UWidget::RootCanvas()->GetObject();
    Object& area = samples::Make(R"({ "rect": { "position": [-380, -780], "size": [300, 300] }, "components": { "URayBox": { "visibility": "Visible" } } })",
                                 &UWidget::RootCanvas()->GetObject());
    joystick.SetCheckArea(area.Get<URayBox>());
}

}  // namespace
