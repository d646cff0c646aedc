// Containers with many rows or cards: lists, a table and a tree, and popups with lists.
#include <fmt/core.h>

#include <algorithm>

#include "Sample.h"
#include "engine/canvas/Canvas.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Template.h"
#include "engine/system/Probe.h"
#include "ui/containers/UCentralList.h"
#include "ui/containers/UList.h"
#include "ui/containers/ULoopList.h"
#include "ui/containers/UTable.h"
#include "ui/containers/UTree.h"
#include "ui/controls/USelector.h"
#include "ui/drawables/UText.h"

using namespace engine;
using namespace Lumora;

namespace {

/// Returns the price in the table's first row, or -1 if the filter hides all rows.
int FirstPrice(const UTable& table);
/// Returns the number of the first visible card, from 1, or 0 if there is none.
int FirstCard(const UList& list) {
    int first, last;
    return list.TryGetVisualRange(first, last) ? first + 1 : 0;
}
int CountNodes(const UTree& tree) {
    int count = 0;
    tree.ForEachButton([&](const UButton&, int) { ++count; });
    return count;
}

// --- Values for scripts ---

Ref<ListContainer> shownList;
Ref<UList> shownPages;
Ref<UTable> shownTable;
Ref<UTree> shownTree;
Ref<USelector> shownSelector;
AT_START = RegisterProbe("chosen", [] { return shownList ? std::to_string(shownList->SelectedIndex() + 1) : ""; }) &&
                     RegisterProbe("cards", [] { return shownPages ? std::to_string(FirstCard(*shownPages)) : ""; }) &&
                     RegisterProbe("price", [] { return shownTable ? std::to_string(FirstPrice(*shownTable)) : ""; }) &&
                     RegisterProbe("nodes", [] { return shownTree ? std::to_string(CountNodes(*shownTree)) : ""; }) &&
                     RegisterProbe("option", [] { return shownSelector ? std::to_string(shownSelector->SelectedIndex() + 1) : ""; });

template <class T>
T& PutList(const char* name, Vector2 place) {
    T& made = *Copy(*Load<Template>(std::string("ui/") + name), &UWidget::RootCanvas()->GetObject()).Get<T>();
    made.SetAnchoredPosition(place);
    return made;
}

constexpr const char* TOYS[] = {"bat", "bonus_slime", "armoured", "bonus", "add_ball", "around"};

/// Returns the records of a list, each with a name and an icon.
UList::Records Toys(int count) {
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

    auto& lines = PutList<UList>("list", {0, 620});
    lines.SetSize({960, 560});
    lines.Selection().groupType = EGroupType::Radio;
    lines.onRenderItem.AddListener(&ShowIcon);
    lines.SetList(Toys(10000));
    lines.SelectItem(2, false);

    auto& shelf = PutList<UList>("shelf", {0, 130});
    shelf.onRenderItem.AddListener(&ShowIcon);
    shelf.SetList(Toys(14));
    shownPages = &shelf;

    auto& cards = PutList<UList>("grid", {0, -530});
    cards.SetSize({960, 780});
    cards.Selection().groupType = EGroupType::Check;
    cards.Selection().checkMax = 3;
    cards.onRenderItem.AddListener(&ShowIcon);
    cards.SetList(Toys(50));
    cards.SelectItem(1, false);
    cards.SelectItem(3, false);
}

SAMPLE(picker, 1.0f) {
    samples::MakeInterface();
    auto& ages = PutList<UCentralList>("picker", {0, 0});
    UCentralList::Records records;
    for (int i = 1; i <= 100; ++i) {
        records.push_back(std::make_shared<FListItem>());
        records.back()->label = std::to_string(i);
    }
    ages.SetList(records);
    ages.SelectItem(15, true);
    shownList = &ages;
}

SAMPLE(carousel, 1.0f) {
    samples::MakeInterface();
    auto& cards = PutList<ULoopList>("carousel", {0, 300});
    cards.onRenderItem.AddListener(&ShowIcon);
    cards.SetList(Toys(8));
    cards.SelectItem(7, false);
    shownList = &cards;

    auto& few = PutList<ULoopList>("carousel", {0, -300});  // fewer cards than fit into the view
    few.onRenderItem.AddListener(&ShowIcon);
    few.SetList(Toys(3));
    few.SelectItem(1, false);
}

// --- Table ---

struct Offer final : ITableItem {
    int toy = 0, price = 0, owned = 0;
};
const Offer& OfferOf(const ITableItem& row) { return static_cast<const Offer&>(row); }

template <int Offer::*Field>
int Compare(const ITableItem& a, const ITableItem& b, const FTableCol& column) {
    return (OfferOf(a).*Field - OfferOf(b).*Field) * (column.IsReverseMode() ? -1 : 1);
}

int FirstPrice(const UTable& table) {
    const auto first = std::find_if(table.itemData.begin(), table.itemData.end(), [](const auto& row) { return row->_sortIndex == 0; });
    return first == table.itemData.end() ? -1 : OfferOf(**first).price;
}

void ShowOffer(ITableItem* row) {
    const auto& cells = row->_item->rowElements;
    const Offer& offer = OfferOf(*row);
    static_cast<UImage*>(cells[0]->Icon())->SetSprite(Load<Sprite>(fmt::format("bricks/{}", TOYS[offer.toy])));
    cells[1]->Title()->SetText(fmt::format("Toy {}", row->_index + 1));
    cells[2]->Title()->SetText(std::to_string(offer.price));
    cells[3]->Title()->SetText(std::to_string(offer.owned));
}

/// Fills the list of the column's filter with all kinds.
void ShowKinds(FTableCol& column, UComponent&, UList& values) {
    UList::Records kinds;
    for (const char* toy : TOYS) {
        kinds.push_back(std::make_shared<FListItem>());
        kinds.back()->id = kinds.back()->label = toy;
        kinds.back()->selected = column.filterKey == toy;
    }
    values.SetList(kinds);
}

SAMPLE(table, 0.5f) {
    samples::MakeInterface();
    auto& table = PutList<UTable>("table", {0, 0});
    constexpr int HEAD = 0, FILTER = 1, TEXT = 2, PICTURE = 3;
    using EColType = FTableCol::EColType;
    FTableCol kind{.title = "Kind", .width = 200, .colTemplateIndex = FILTER, .elementTemplateIndex = PICTURE, .colType = EColType::Filter};
    kind.onValidateRow = [](const FTableCol& column, const ITableItem& row) { return column.filterKey == TOYS[OfferOf(row).toy]; };
    kind.onRenderFilterPopup = &ShowKinds;
    FTableCol name{.title = "Name", .width = 1, .colTemplateIndex = HEAD, .elementTemplateIndex = TEXT};
    FTableCol price{.title = "Price", .width = 220, .colTemplateIndex = HEAD, .elementTemplateIndex = TEXT, .colType = EColType::Sort};
    price.onSortRow = &Compare<&Offer::price>;
    FTableCol owned{.title = "Owned", .width = 220, .colTemplateIndex = HEAD, .elementTemplateIndex = TEXT, .colType = EColType::Sort};
    owned.onSortRow = &Compare<&Offer::owned>;
    table.onRenderRow.AddListener(&ShowOffer);
    table.SetColData({kind, name, price, owned});
    UTable::Rows rows;
    for (int i = 0; i < 200; ++i) {
        auto offer = std::make_shared<Offer>();
        offer->toy = i % 6;
        offer->price = i * 37 % 90 * 10;
        offer->owned = i * 13 % 7;
        rows.push_back(offer);
    }
    table.SetTable(rows);
    shownTable = &table;
}

// --- Tree ---

SAMPLE(tree, 0.5f) {
    samples::MakeInterface();
    auto& tree = PutList<UTree>("tree", {0, 0});
    constexpr const char* SHELVES[] = {"Upper shelf", "Lower shelf", "Toy box", "Under the bed"};
    UTree::Records records;
    const auto add = [&](const std::string& label, const char* toy, int depth) {
        auto record = std::make_shared<FTreeItem>();
        record->label = label;
        record->icon = Load<Sprite>(std::string("bricks/") + toy);
        record->depth = record->tIndex = depth;
        records.push_back(record);
    };
    for (int shelf = 0; shelf < 4; ++shelf) {
        add(SHELVES[shelf], TOYS[shelf], 0);
        for (int i = 0; i < 3 + shelf * 2; ++i) add(fmt::format("Toy {}", i + 1), TOYS[(i + shelf) % 6], 1);
    }
    records[0]->expanded = records[4]->expanded = true;
    tree.onRenderItem.AddListener([](UButton* button, int, ITreeItem* record) {
        static_cast<UImage*>(button->Icon())->SetSprite(static_cast<FTreeItem*>(record)->icon.Get());
    });
    tree.SetList(records);
    shownTree = &tree;
}

// --- Popups ---

void Explain(ButtonTooltip& tooltip, const char* words) {
    tooltip.SetEnabled(true);
    tooltip.SetMode(ETooltipMode::Click);
    tooltip.onRenderTooltip.AddListener([words](UButton*, UComponent* bubble) { bubble->Title()->SetText(words); });
}

/// A tooltip above and one below a button, a list that shows the tooltips of all its rows at the same position, and an open drop-down.
SAMPLE(popups, 0.5f) {
    samples::MakeInterface();
    struct Case {
        Vector2 place;
        EPopupDirection direction;
    };
    for (const Case& shown : {Case{{-270, 640}, EPopupDirection::Up}, Case{{270, 760}, EPopupDirection::Down}}) {
        auto& button = PutList<UButton>("button_blue", shown.place);
        button.Title()->SetText("Ask");
        button.Tooltip().popupTool.popupDirection = shown.direction;
        button.Tooltip().popupTool.padding = 24;
        Explain(button.Tooltip(), "Marbles of light");
        button.Tooltip().Open();
    }

    auto& selector = PutList<USelector>("selector", {0, 400});
    selector.hideOnClick = true;
    selector.options = Toys(12);
    selector.SetSelectedIndex(1);
    selector.PopupTool().OpenPopup();
    shownSelector = &selector;

    auto& lines = *samples::Make(R"({ "template": "ui/list", "rect": { "position": [0, -560], "size": [960, 500] }, "components": { "UList": {
        "parentPopupTool": { "active": true, "popupDirection": "Up", "horizontalAlignment": "Center", "offset": [0, 20] } } } })", &UWidget::RootCanvas()->GetObject()).Get<UList>();
    lines.onRenderItem.AddListener(&ShowIcon);
    lines.onRenderItem.AddListener([](UButton* button, int, IListItem*) { Explain(button->Tooltip(), "One of the toys"); });
    lines.SetList(Toys(3));
    lines.GetChildAt(1)->Tooltip().Open();
}

}  // namespace
