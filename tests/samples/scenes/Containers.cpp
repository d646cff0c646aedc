// What scrolls, lays out and recycles.
#include <fmt/core.h>

#include "Sample.h"
#include "engine/canvas/Canvas.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Template.h"
#include "ui/framework/containers/UCentralList.h"
#include "ui/framework/containers/UList.h"

using namespace engine;
using namespace Lumora;

namespace {

template <class T>
T& Put(const char* name, Vector2 place) {
    T& made = *Copy(*Load<Template>(std::string("ui/") + name), &UWidget::RootCanvas()->GetObject()).Get<T>();
    made.SetAnchoredPosition(place);
    return made;
}

/// Toys, each with its picture.
UList::Records Toys(int count) {
    constexpr const char* TOYS[] = {"bat", "bonus_slime", "armoured", "bonus", "add_ball", "around"};
    UList::Records records;
    for (int i = 0; i < count; ++i) {
        auto record = std::make_shared<FListItem>();
        record->id = std::to_string(i);
        record->label = fmt::format("Toy {}", i + 1);
        record->icon = Load<Sprite>(fmt::format("bricks/{}", TOYS[i % 6]));
        records.push_back(record);
    }
    return records;
}

void ShowIcon(UButton* button, int, IListItem* record) {
    static_cast<UImage*>(button->Icon())->SetSprite(static_cast<FListItem*>(record)->icon.Get());
}

SAMPLE(lists, 1.5f) {
    samples::MakeInterface();

    auto& lines = Put<UList>("list", {0, 440});
    lines.SetSize({960, 860});
    lines.Selection().groupType = EGroupType::Radio;
    lines.onRenderItem.AddListener(&ShowIcon);
    lines.SetList(Toys(10000));
    lines.SelectItem(2, false);

    auto& cards = Put<UList>("grid", {0, -480});
    cards.SetSize({960, 820});
    cards.Selection().groupType = EGroupType::Check;
    cards.Selection().checkMax = 3;
    cards.onRenderItem.AddListener(&ShowIcon);
    cards.SetList(Toys(50));
    cards.SelectItem(1, false);
    cards.SelectItem(3, false);
}

SAMPLE(picker, 1.0f) {
    samples::MakeInterface();
    auto& ages = Put<UCentralList>("picker", {0, 0});
    UCentralList::Records records;
    for (int i = 1; i <= 100; ++i) {
        records.push_back(std::make_shared<FListItem>());
        records.back()->label = std::to_string(i);
    }
    ages.SetList(records);
    ages.SelectItem(15, true);
}

}  // namespace
