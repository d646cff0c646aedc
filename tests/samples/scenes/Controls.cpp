// The controls of the UI framework: what a player presses, drags, types into or reads a value from.
#include "Sample.h"
#include "engine/canvas/Canvas.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Template.h"
#include "engine/scene/Tween.h"
#include "ui/controls/UAutoComplete.h"
#include "ui/controls/UButton.h"
#include "ui/controls/UColorPicker.h"
#include "ui/controls/UCountDown.h"
#include "ui/controls/UHealthbar.h"
#include "ui/controls/UInputField.h"
#include "ui/controls/UJoyStick.h"
#include "ui/controls/UNumSelector.h"
#include "ui/controls/UPagination.h"
#include "ui/controls/UProgress.h"
#include "ui/controls/UScrollbar.h"
#include "ui/controls/USelector.h"
#include "ui/controls/USlider.h"
#include "ui/controls/USwitcher.h"
#include "ui/drawables/UImage.h"
#include "ui/drawables/UText.h"
#include "ui/widgets/URayBox.h"

using namespace engine;
using namespace Lumora;

namespace {

/// Copies a template of `ui/`. `place`: position of its middle, from the middle of the screen.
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

UOptionContent::Options MakeOptions(std::initializer_list<const char*> labels) {
    UOptionContent::Options options;
    for (const char* label : labels) {
        options.push_back(std::make_shared<FListItem>());
        options.back()->label = label;
    }
    return options;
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
    languages.SetOptions(MakeOptions({"English", "German", "French"}));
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

/// Drop-downs, pages, small displays, and all states of a button. On touch screens, buttons never get the states "highlight" and "focus".
SAMPLE(more_controls, 1.2f) {
    samples::MakeInterface();
    auto& pages = Put<UPagination>("pages", {0, 880});
    pages.SetTotalSize(6);
    auto& languages = Put<USelector>("selector", {0, 770});
    languages.SetOptions(MakeOptions({"English", "German", "French", "Spanish", "Dutch"}));

    auto& card = Put<UComponent>("card", {0, 170});
    card.SetSizeY(760);
    auto place = [&card](const char* name, Vector2 where) -> UComponent& {
        auto& made = Put<UComponent>(name, {});
        made.GetObject().SetParent(&card.GetChild("Content", 1)->GetObject(), Place::KeepLocal);
        made.SetAnchoredPosition(where);
        return made;
    };
    struct Reward {
        const char *icon, *count;
        Color color;
    };
    const Reward REWARDS[] = {{"icons/coin", "240", {0.56f, 0.65f, 0.81f, 1}}, {"icons/gem", "20", {0.7f, 0.4f, 1, 1}}, {"icons/bulb", "5", {0.25f, 0.64f, 1, 1}}};
    float x = -200;
    for (const Reward& reward : REWARDS) {
        UComponent& cell = place("cell", {x, 190});
        dynamic_cast<UImage*>(cell.Icon())->SetSprite(Load<Sprite>(reward.icon));
        cell.Title()->SetText(reward.count);
        cell.Background()->SetColor(reward.color);
        x += 200;
    }
    auto& search = static_cast<UAutoComplete&>(place("input_complete", {0, 20}));
    search.onAutoComplete = [](const std::string& text) {
        UAutoComplete::Candidates found;
        for (const char* toy : {"Bat", "Bear", "Bell", "Clock", "Cube", "Slime"})
            if (!text.empty() && text != toy && std::string(toy).starts_with(text)) found.push_back(toy);
        return found;
    };
    place("button_green", {0, -150}).Title()->SetText("Claim");

    const char* states[] = {"normal", "pressed", "disabled", "highlight", "focus"};
    Vector2 at{-270, -420};
    for (const char* state : states) {
        UButton& button = PutButton("button_keys", at, state);
        TweenValue(0, 1, 0.1f, [](float) {}).SetOwner(&button).OnComplete([&button, state] { button.TryChangePage("button", state); });
        at = at.x < 0 ? Vector2{270, at.y} : Vector2{-270, at.y - 160};
    }
    UButton& open = PutButton("button", {270, -840}, "Help");
    open.Tooltip().SetEnabled(true);
    open.Tooltip().onRenderTooltip.AddListener([](UButton*, UComponent* bubble) { bubble->Title()->SetText("It says what it does."); });
    open.Tooltip().Open();
}

}  // namespace
