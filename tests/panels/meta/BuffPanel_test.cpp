#include "panels/meta/BuffPanel.h"

#include <algorithm>

#include "archive/ArchiveUtil.h"
#include "core/Language.h"
#include "core/data/BuffTable.h"
#include "panels/CommonBubble.h"
#include "panels/GUIConst.h"
#include "panels/meta/RogueBuffGroup.h"
#include "support/panels/GameUiTest.h"

using namespace Vantorel;

namespace {

class BuffPanelTest : public test::HomeUiTest {
protected:
    RogueBuffGroup& Group(const std::string& rarity) {
        return *Widget("BuffPanel/scrollrect/View/Content/" + rarity).GetObject().Get<RogueBuffGroup>();
    }
    static RogueBuffButton& Cell(const engine::Ref<Lumora::UButton>& item) { return *item->GetObject().Get<RogueBuffButton>(); }
    /// Taps the cell and returns the text of its bubble.
    std::string BubbleOf(const engine::Ref<Lumora::UButton>& item) {
        Tap(*item);
        Run(0.3f);
        auto bubbles = Panels().canvas->GetObject().GetAllInChildren<CommonBubble>();
        return bubbles.empty() ? "" : bubbles.back()->GetObject().FindChild("Title")->Get<Lumora::UText>()->Text();
    }
};

TEST_F(BuffPanelTest, BuffsKeepTheirSecret) {
    for (int buff : {211, 102}) ArchiveUtil::UnlockBuff(buff);
    Open<BuffPanel>(GUIConst::BUFF_PANEL);
    Run(0.3f);
    const auto& items = Group("Normal").items;
    EXPECT_EQ(Cell(items[0]).buff->ID, 102) << "what is unlocked comes first, in the order of the table";
    EXPECT_EQ(Cell(items[1]).buff->ID, 211);
    EXPECT_EQ(items[0]->Title()->Text(), Language::GetTextByKey("buff_102_name"));
    EXPECT_TRUE(
        std::all_of(items.begin() + 2, items.end(), [](const auto& item) { return item->Title()->Text() == "???" && item->RedKey().empty(); }));

    EXPECT_EQ(BubbleOf(items[2]), "??????????");
    EXPECT_FALSE(ArchiveUtil::HasBuffViewed(Cell(items[2]).buff->ID));
    EXPECT_EQ(BubbleOf(items[0]), BuffTb::Inst().GetBuff(102)->GetAllLevelHighLightDetail());
    EXPECT_TRUE(ArchiveUtil::HasBuffViewed(102));
    EXPECT_FALSE(ArchiveUtil::HasBuffViewed(211));
}

TEST_F(BuffPanelTest, TheFilterShowsOneLine) {
    auto& panel = Open<BuffPanel>(GUIConst::BUFF_PANEL);
    Run(0.3f);
    size_t all = Group("Normal").items.size();
    Tap(*panel.selectBtn);
    Run(0.3f);
    Tap("BuffPanel/shaixuanBtn/xialakuang/Laser");
    EXPECT_EQ(panel.selectBtn->CurrentPage("open"), 0);
    EXPECT_EQ(panel.selectTitle->Text(), Language::GetTextByKey("buffs_Laser"));
    const auto& items = Group("Normal").items;
    EXPECT_TRUE(!items.empty() && items.size() < all);
    for (const auto& item : items) EXPECT_EQ(Cell(item).buff->tag.self, Classify::Laser);
    EXPECT_FALSE(Widget("BuffPanel/scrollrect/View/Content/Epic").IsVisible()) << "no laser is epic";

    engine::Ref<Lumora::UButton> before = items[0];
    Tap(*panel.selectBtn);
    Run(0.3f);
    Tap("BuffPanel/shaixuanBtn/xialakuang/Laser");
    EXPECT_EQ(panel.selectBtn->CurrentPage("open"), 0);
    EXPECT_TRUE(before) << "chosen again, it makes no cell";

    Tap(*panel.selectBtn);
    Run(0.3f);
    EXPECT_EQ(panel.selectBtn->CurrentPage("open"), 1);
    Tap(*before);
    EXPECT_EQ(panel.selectBtn->CurrentPage("open"), 0) << "a touch elsewhere closes it";
    EXPECT_TRUE(before->Tooltip().IsOpen()) << "and the button there hears it";
}

TEST_F(BuffPanelTest, TheArrowClosesIt) {
    Open<BuffPanel>(GUIConst::BUFF_PANEL);
    Tap("BuffPanel/CommonBackBtn");
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::BUFF_PANEL));
}

}  // namespace
