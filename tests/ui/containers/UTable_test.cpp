#include "ui/containers/UTable.h"

#include <fmt/core.h>

#include <random>

#include "support/ui/UiTest.h"
#include "ui/containers/UList.h"

using namespace Lumora;
using EColType = FTableCol::EColType;

namespace {

struct Toy : ITableItem {
    Toy(std::string name, int price) : name(std::move(name)), price(price) {}
    std::string name;
    int price;
};
int PriceOf(const ITableItem& row) { return static_cast<const Toy&>(row).price; }
const std::string& NameOf(const ITableItem& row) { return static_cast<const Toy&>(row).name; }

/// A table of 400 x 300. Its header and its rows are 50 high.
class TableTest : public test::UiTest {
protected:
    void Open(const std::string& settings = "", bool isVirtual = true) {
        const std::string popup = R"({ "rect": { "size": [200, 200] }, "components": { "UComponent": {} }, "children": [
            { "name": "List", "rect": { "size": [200, 200] }, "components": { "UList": { "visibility": "Visible", "templateTool": { "rawItems": [ { "inside": "Value" } ] },
                "scrollTool": { "scrollType": "Vertical" }, "layoutTool": { "layoutType": "Vertical" } } }, "children": [
              { "name": "Value", "rect": { "size": [200, 60] }, "components": { "UButton": { "visibility": "Visible", "enabledDraggingClick": false } },
                "children": [ { "rect": { "size": [200, 60] }, "components": { "URayBox": { "visibility": "Visible" } } } ] } ] } ] })";
        popup_ = engine::ParseTemplate(popup, "popup");
        Config().selectorPopup = FWidgetTemplate(popup_->Prototype()->Get<UWidget>());
        table = &MakeWidget<UTable>(fmt::format(
            R"({{ "rect": {{ "size": [400, 300] }}, "components": {{ "UTable": {{ "visibility": "Visible", "rowTemplate": {{ "inside": "Row" }},
            "templateTool": {{ "rawItems": [ {{ "inside": "Head" }}, {{ "inside": "Cell" }} ] }}, "maskTool": {{ "maskType": "{}" }} {} }} }}, "children": [
            {{ "name": "Row", "rect": {{ "size": [10, 10] }}, "components": {{ "UButton": {{}} }}, "children": [ {{ "name": "Background", "rect": {{}}, "components": {{ "UImage": {{}} }} }} ] }},
            {{ "name": "Cell", "rect": {{ "size": [10, 10] }}, "components": {{ "UButton": {{}} }} }},
            {{ "name": "Head", "rect": {{ "size": [10, 10] }}, "components": {{ "UButton": {{ "visibility": "Visible", "controllerList": [
                {{ "controllerName": "sort", "pages": ["default", "forward", "reverse"] }}, {{ "controllerName": "expand", "pages": ["closed", "opened"] }} ] }} }},
              "children": [ {{ "rect": {{ "anchorMin": [0, 0], "anchorMax": [1, 1], "size": [0, 0] }}, "components": {{ "URayBox": {{ "visibility": "Visible" }} }} }} ] }} ] }})",
            isVirtual ? "Rect" : "None", settings));
    }
    static FTableCol Column(float width, EColType type = EColType::Default) {
        FTableCol column;
        column.width = width;
        column.colType = type;
        column.elementTemplateIndex = 1;
        return column;
    }
    void Fill(std::vector<FTableCol> columns, std::vector<Toy> toys) {
        table->SetColData(std::move(columns));
        UTable::Rows rows;
        for (Toy& toy : toys) rows.push_back(std::make_shared<Toy>(std::move(toy)));
        table->SetTable(rows);
        Step(2);
    }
    /// Fills the table with names, by which it can be filtered, and prices, by which it can be sorted.
    void FillShop() {
        FTableCol name = Column(1, EColType::Filter), price = Column(1, EColType::Sort);
        name.onValidateRow = [](const FTableCol& column, const ITableItem& row) { return NameOf(row).starts_with(column.filterKey); };
        name.onRenderFilterPopup = [](FTableCol& column, UComponent&, UList& values) {
            UList::Records letters;
            for (const char* letter : {"a", "b"}) {
                letters.push_back(std::make_shared<FListItem>());
                letters.back()->id = letter;
                letters.back()->selected = column.filterKey == letter;
            }
            values.SetList(letters);
        };
        price.onSortRow = [](const ITableItem& a, const ITableItem& b, const FTableCol& column) {
            return (PriceOf(a) - PriceOf(b)) * (column.IsReverseMode() ? -1 : 1);
        };
        Fill({name, price, price}, {{"ant", 30}, {"bee", 10}, {"ape", 40}, {"bat", 20}});
    }
    /// Returns the names of the rows that show, from top to bottom. Expects each row in its place.
    std::string Shown() const {
        std::vector<std::string> rows(table->itemData.size());
        for (size_t i = 0; i < rows.size(); ++i) {
            const UTableRow* row = table->GetChildAt(static_cast<int>(i));
            if (!row) continue;
            EXPECT_EQ(table->GetChildIndex(*row), i);
            EXPECT_EQ(table->GetCachedTransAtIndex(table->GetChildSortIndex(*row)).inset[1], -row->GetRectTransform()->AnchoredPosition().y - 25);
            rows[static_cast<size_t>(table->GetChildSortIndex(*row))] = NameOf(*table->itemData[i]) + " ";
        }
        std::string shown;
        for (const std::string& row : rows) shown += row;
        return shown;
    }
    UButton& Head(int column) const { return *table->Header().GetColumn(column)->colButton; }

    engine::Ref<UTable> table;

private:
    std::unique_ptr<engine::Template> popup_;
};

TEST_F(TableTest, ColumnsShareWhatIsLeft) {
    struct Case {
        const char* alignment;
        std::vector<float> widths;
        std::vector<float> edges;  ///< where each column begins, and the last one ends
    };
    for (const auto& [alignment, widths, edges] :
         {Case{"Left", {100, 0.5f, 0.5f}, {0, 100, 250, 400}}, Case{"Center", {100, 100}, {100, 200, 300}},
          Case{"Right", {100, 100}, {200, 300, 400}}, Case{"Fill", {100, 100}, {0, 100, 200}}, Case{"Left", {300, 200, 1}, {0, 300, 500, 500}}}) {
        Open(fmt::format(R"(, "layoutTool": {{ "horizontalAlignment": "{}" }})", alignment));
        std::vector<FTableCol> columns;
        for (float width : widths) columns.push_back(Column(width));
        Fill(columns, {{"ant", 1}});
        const UTableRow& row = *table->GetChildAt(0);
        EXPECT_EQ(row.RectSize(), Vector2(400, 50));
        for (size_t i = 0; i < widths.size(); ++i)
            for (const UComponent* widget :
                 {static_cast<const UComponent*>(&Head(static_cast<int>(i))), static_cast<const UComponent*>(row.rowElements[i].Get())}) {
                EXPECT_EQ(widget->AnchoredPosition().x, edges[i]) << alignment;
                EXPECT_EQ(widget->RectSize(), Vector2(edges[i + 1] - edges[i], 50)) << alignment;
            }
    }
}

TEST_F(TableTest, ThePaddingIsFlippedWithTheTable) {
    for (bool isVirtual : {true, false}) {
        Open(R"(, "layoutTool": { "flipHorizontal": true, "flipVertical": true, "padding": { "left": 30, "right": 10, "top": 20 } })", isVirtual);
        Fill({Column(1)}, {{"ant", 1}});
        const UTableRow& row = *table->GetChildAt(0);
        EXPECT_EQ(row.RectSize(), Vector2(360, 50));
        const Vector2 middle = table->GetTransform().ToLocal(row.Position()).XY();
        EXPECT_NEAR(middle.x + 180, 200 - 30, 0.01f) << "the left padding is to the right of the row";
        EXPECT_NEAR(middle.y + 25, 150 - 50, 0.01f) << "the upper padding is below the row, which touches the header";
        EXPECT_EQ(Head(0).AnchoredPosition().x, 10) << "the header stands above its cells";
    }
}

TEST_F(TableTest, APressOnTheHeaderSorts) {
    for (bool isVirtual : {true, false}) {
        Open("", isVirtual);
        int presses = 0;
        table->onPreProcessData.AddListener({[&](UTable::Rows&, bool isPress) { presses += isPress; }});
        FillShop();
        EXPECT_EQ(Shown(), "ant bee ape bat ");
        for (const auto& [shown, page] :
             {std::pair{"ape ant bat bee ", 2}, {"bee bat ant ape ", 1}, {"ant bee ape bat ", 0}, {"ape ant bat bee ", 2}}) {
            Tap(Head(1));
            EXPECT_EQ(Shown(), shown);
            EXPECT_EQ(Head(1).CurrentPage("sort"), page);
            EXPECT_EQ(Head(1).IsSelected(), page != 0);
        }
        std::string told;
        for (int column : {1, 2})
            Head(column).onSelectChanged.AddListener({[&, column](UButton*, bool isOn) { told += fmt::format("{}{} ", column, isOn ? "+" : "-"); }});
        Tap(Head(2));
        EXPECT_EQ(told, "2+ 1- ");
        EXPECT_EQ(Head(1).CurrentPage("sort"), 0) << "one column at a time";
        EXPECT_FALSE(Head(1).IsSelected());
        EXPECT_EQ(presses, 5);
        table->GoToIndex(1, true);
        EXPECT_EQ(table->GetData(1)->_sortIndex, 3);
    }
}

TEST_F(TableTest, AFilterOpensBelowItsColumn) {
    Open();
    FillShop();
    const auto choose = [&](int value) {
        Tap(Head(0));
        Run(0.3f);
        EXPECT_EQ(Head(0).CurrentPage("expand"), 1);
        auto* values = Root().GetInChildren<UList>();
        ASSERT_TRUE(values);
        Tap(*values->GetChildAt(value));
        Tap(*values->GetChildAt(1 - value));  // while the filter's list fades out
        Run(0.3f);
        EXPECT_EQ(Head(0).CurrentPage("expand"), 0);
    };
    choose(1);
    EXPECT_EQ(Shown(), "bee bat ");
    EXPECT_TRUE(Head(0).IsSelected());
    Tap(Head(1));
    EXPECT_EQ(Shown(), "bat bee ");
    // If the table is filled again with the same columns, it keeps the buttons of its header.
    const UButton* head = &Head(0);
    FillShop();
    EXPECT_EQ(&Head(0), head);
    EXPECT_EQ(Shown(), "ant bee ape bat ");
    choose(0);
    EXPECT_EQ(Shown(), "ant ape ");
    choose(0);
    EXPECT_EQ(Shown(), "ant bee ape bat ") << "taken back";
    EndEngine();
}

TEST_F(TableTest, ARowHasToPassAllFilters) {
    Open();
    FTableCol name = Column(1, EColType::Filter), price = Column(1, EColType::Filter);
    name.filterKey = price.filterKey = "some";
    name.onValidateRow = [](const FTableCol&, const ITableItem& row) { return NameOf(row) != "ant"; };
    price.onValidateRow = [](const FTableCol&, const ITableItem& row) { return PriceOf(row) > 10; };
    Fill({name, price}, {{"ant", 30}, {"bee", 10}, {"ape", 40}});
    EXPECT_EQ(Shown(), "ape ");
}

TEST_F(TableTest, ItSurvivesAnyComparison) {
    Open();
    std::minstd_rand random(7);
    for (const auto& answer :
         std::vector<std::function<int()>>{[] { return -1; }, [] { return 1; }, [&] { return static_cast<int>(random() % 3) - 1; }}) {
        FTableCol column = Column(1, EColType::Sort);
        column.sortMode = FTableCol::ESortMode::Forward;
        column.onSortRow = [&](const ITableItem&, const ITableItem&, const FTableCol&) { return answer(); };
        UTable::Rows shown;
        table->onPreProcessData.SetListener({[&](UTable::Rows& rows, bool) { shown = rows; }});
        Fill({column}, std::vector<Toy>(101, Toy("ant", 1)));
        std::sort(shown.begin(), shown.end());
        EXPECT_EQ(std::unique(shown.begin(), shown.end()) - shown.begin(), 101);
    }
}

TEST_F(TableTest, OnlyWhatShowsHasRows) {
    Open(R"(, "enabledZebraColor": true, "zebraColor": "#FF0000", "zebraCrossingColor": "#0000FF")");
    std::vector<Toy> toys;
    for (int i = 0; i < 1000; ++i) toys.emplace_back(std::to_string(i), i);
    Fill({Column(1)}, toys);
    const size_t made = table->GetObject().GetAllInChildren<UTableRow>(engine::Inactive::Included).size();
    EXPECT_LT(made, 8u);
    const auto colorOf = [&](int index) { return static_cast<UImage*>(table->GetChildAt(index)->rowButton->Background())->GetColor().ToText(); };
    EXPECT_EQ(colorOf(0), "#FF0000FF");
    table->GoToIndex(501, true);
    EXPECT_EQ(Shown(), "501 502 503 504 505 ");
    EXPECT_EQ(colorOf(501), "#0000FFFF");
    EXPECT_FALSE(table->GetChildAt(0));
    table->GoToIndex(-1, true);
    EXPECT_EQ(Shown(), "995 996 997 998 999 ");
    EXPECT_EQ(table->GetObject().GetAllInChildren<UTableRow>(engine::Inactive::Included).size(), made);
}

TEST_F(TableTest, RowsSnapToTheEdgeOnlyIfAsked) {
    for (bool isOn : {true, false}) {
        Root().SetActive(false);  // the table isn't initialised yet
        Open(isOn ? "" : R"(, "itemSnapping": true)");
        table->SetItemSnapping(isOn);
        Root().SetActive(true);
        Fill({Column(1)}, std::vector<Toy>(20, Toy("ant", 1)));
        table->GoToPos({0, 130}, true);
        Run(2);
        EXPECT_NEAR(table->GetViewRange().y, isOn ? 150 : 130, 0.02f);
    }
}

TEST_F(TableTest, WhatIsAskedForWhileItIsOffHappensOnce) {
    Open();
    table->SetActive(false);
    int columns = 0, rows = 0;
    table->onRenderCol.AddListener({[&](FTableCol*) { ++columns; }});
    table->onRenderRow.AddListener({[&](ITableItem*) { ++rows; }});
    FillShop();
    table->RefreshColData();
    table->ResetColData();
    EXPECT_EQ(columns, 0);
    table->SetActive(true);
    Step(2);
    EXPECT_EQ(columns, 3);
    EXPECT_EQ(rows, 4);
}

TEST_F(TableTest, AColumnWithoutATemplateIsReportedAndKeepsItsRoom) {
    Open();
    ExpectLog("column 0 (id \"\"): there is no template 7");
    FTableCol column = Column(100);
    column.colTemplateIndex = -1;
    column.elementTemplateIndex = 7;
    Fill({column, Column(300)}, {{"ant", 1}});
    EXPECT_FALSE(table->Header().GetColumn(0)->colButton);
    EXPECT_FALSE(table->GetChildAt(0)->rowElements[0]);
    EXPECT_EQ(table->GetChildAt(0)->rowElements[1]->AnchoredPosition().x, 100);
}

}  // namespace
