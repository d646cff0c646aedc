// The cells that show items, chips, bundles and prices.
#include "archive/ItemGroup.h"
#include "core/Language.h"
#include "panels/CommonBubble.h"
#include "panels/ItemLayout.h"
#include "panels/SmallItem.h"
#include "support/panels/GameUiTest.h"
#include "ui/controls/UProgress.h"
#include "ui/drawables/UImage.h"
#include "ui/drawables/UText.h"

using namespace Vantorel;

namespace {

class CellsTest : public test::HomeUiTest {
protected:
    engine::Object& MakeOnCanvas(const std::string& text) { return Make(text, &Panels().canvas->GetObject()); }
    SmallItem& MakeSmall() {
        return *MakeOnCanvas(
                    R"({ "name": "Group", "rect": { "size": [400, 100] }, "components": { "ULayoutBox": {}, "SmallItemGroup": { "self": ".", "cell": "Cell" } }, "children": [
            { "name": "Cell", "rect": { "size": [100, 100] }, "components": { "UWidget": {}, "SmallItem": { "self": ".:UWidget", "icon": "Icon", "title": "Title", "num": "Num" } }, "children": [
                { "name": "Icon", "rect": {}, "components": { "UImage": {} } }, { "name": "Title", "rect": {}, "components": { "UText": {} } }, { "name": "Num", "rect": {}, "components": { "UText": {} } } ] } ] })")
                    .FindChild("Cell")
                    ->Get<SmallItem>();
    }
};

TEST_F(CellsTest, Prices) {
    ItemUtil::Get(ItemType::PropClearBricks, 3);
    SmallItem& cell = MakeSmall();
    struct Case {
        ItemType type;
        int price;
        const char* text;
    };
    for (const Case& price : {Case{ItemType::Diamond, 200, "200"},
                              {ItemType::PropClearBricks, 5, "3/5"},
                              {ItemType::Ad, 2, "(2)"},
                              {ItemType::PropClearBricks, 0, "FREE"}}) {
        cell.InitPrice(price.type, price.price);
        EXPECT_EQ(cell.num->Text(), price.text);
    }
    EXPECT_EQ(cell.icon->GetSprite()->Path(), "icons/broom");
}

TEST_F(CellsTest, SmallCellsShowOneThingEach) {
    SmallItem& cell = MakeSmall();
    ItemBuffGroup bundle;
    bundle.Add(ItemType::Coin, 20);
    cell.InitItemBuff(bundle, "+", "!");
    EXPECT_EQ(cell.num->Text(), "+20!");
    bundle.Buffs = {1003};
    ExpectLog("Group Error");
    cell.InitItemBuff(bundle, "", "");

    auto& group = *cell.GetObject().Parent()->Get<SmallItemGroup>();
    for (int i = 0; i < 2; ++i) group.InitItemBuff(bundle, "x");  // the second takes the place of the first
    Step();
    ASSERT_EQ(group.Cells().size(), 2u);
    EXPECT_EQ(group.self->GetObject().Children().size(), 3u);
    EXPECT_EQ(group.Cells()[0]->num->Text(), "x20");
    EXPECT_EQ(group.Cells()[1]->title->Text(), ChipData::AsOwned(1003).name());
    EXPECT_EQ(group.Cells()[1]->icon->GetSprite()->Path(), "icons/chip_1003");
}

TEST_F(CellsTest, ABarWithoutAnythingInItIsEmpty) {
    auto& bar = *MakeOnCanvas(R"({ "template": "ui/progress" })").Get<Lumora::UProgress>();
    for (auto [value, isEmpty] : {std::pair(0.0f, true), {50.0f, false}}) {
        bar.ResetValue(value, value, 0, 100);
        Step();
        for (Lumora::UImage* part : {bar.Fill(), bar.Fx()}) EXPECT_EQ(part->RectSize().x <= 0, isEmpty) << value;
    }
}

TEST_F(CellsTest, ATapTellsWhatARewardIsGoodFor) {
    auto& row =
        *MakeOnCanvas(R"({ "rect": { "size": [600, 200] }, "components": { "ULayoutBox": {}, "ItemLayout": { "layout": ".", "cell": "Cell" } },
        "children": [ { "template": "ui/reward", "name": "Cell", "active": false } ] })")
             .Get<ItemLayout>();
    ItemBuffGroup bundle;
    bundle.Add(ItemType::Coin, 20);
    row.SetItems(bundle);
    bundle.Buffs = {1003};
    row.SetItems(bundle);
    Step(2);
    ASSERT_EQ(row.Rewards().size(), 2u);
    auto bubbleOf = [this](RewardItem& cell) {
        Tap(cell.Button());
        auto bubbles = Panels().canvas->GetObject().GetAllInChildren<CommonBubble>();
        return bubbles.empty() ? "" : bubbles.back()->GetObject().FindChild("Title")->Get<Lumora::UText>()->Text();
    };
    EXPECT_EQ(bubbleOf(*row.Rewards()[0]), Language::GetTextByKey("item_500001_text"));
    const std::string atFirst = bubbleOf(*row.Rewards()[1]);
    EXPECT_NE(atFirst.find("\n"), std::string::npos);

    for (int time = 0; time < 2; ++time) ArchiveUtil::Chip().UpgradeOrGetNewChip(1003);
    row.SetItems(bundle);
    Run(0.3f);  // the new cell lies where the old one was tapped: an immediate tap would be a double tap
    const std::string raised = bubbleOf(*row.Rewards()[1]);
    EXPECT_GE(raised.size(), atFirst.size()) << "a raised chip has its words, too: " << raised;
    EXPECT_NE(raised, atFirst);
}

}  // namespace
