#include "panels/GmPanel.h"

#include <gtest/gtest.h>

#include "archive/ArchiveUtil.h"
#include "battle/combat/BuffManager.h"
#include "engine/scene/Time.h"
#include "panels/GUIConst.h"
#include "panels/battle/GamePanel.h"
#include "support/panels/GameUiTest.h"

using namespace Vantorel;

namespace {

using GmPanelTest = test::HomeUiTest;

TEST_F(GmPanelTest, GivesItemsAndMovesActivities) {
    Open<GmPanel>(GUIConst::GM_PANEL);
    while (Widget<Lumora::UText>("GmPanel/AddItemLayout/itemSelector/itemText").Text() != "RareEgg")
        Tap("GmPanel/AddItemLayout/itemSelector/rightButton");
    auto& count = Widget<Lumora::UInputField>("GmPanel/AddItemLayout/addItemInputField");
    for (const char* text : {"many", "3"}) {
        count.SetText(text);
        Tap("GmPanel/AddItemLayout/ItemPurchaseBtn");
    }
    for (const char* eggs : {"items[RareEgg] + 2", "this.items[RareEgg] + 2"}) EXPECT_EQ(ArchiveUtil::Eval(eggs), "5");
    EXPECT_EQ(ArchiveUtil::Eval("RareEgg"), "500202");

    Tap("GmPanel/RookieTaskAddDayBtn");
    EXPECT_FALSE(ArchiveUtil::CheckActivityUnlock("RookieTask"));
    Tap("GmPanel/UnlockAllActivityBtn");
    Tap("GmPanel/RookieTaskAddDayBtn");
    EXPECT_EQ(ArchiveUtil::RookieTaskUnlockDay(), 2);
    Tap("GmPanel/lockAllActivityBtn");
    EXPECT_FALSE(ArchiveUtil::CheckActivityUnlock("RookieTask"));
    EXPECT_FALSE(ArchiveUtil::CheckFirstUnlockActivity("RookieTask"));

    for (int i = 0; i < 12; ++i) Tap("GmPanel/AccBallBtn");
    EXPECT_EQ(engine::Time::Scale(), 10);
    Tap("GmPanel/AddBuffBtn");
    Tap("GmPanel/CommonCloseBtn");
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::GM_PANEL));
}

using GmPanelInBattle = test::BattleUiTest;

TEST_F(GmPanelInBattle, GivesBuffs) {
    Open<GamePanel>(GUIConst::GAME_PANEL);
    Open<GmPanel>(GUIConst::GM_PANEL);
    auto& words = Widget<Lumora::UInputField>("GmPanel/addBuffInputField");
    words.SetText("224;0");
    Tap("GmPanel/AddBuffBtn");
    EXPECT_TRUE(words.Text().ends_with("15001;1;1"));
    EXPECT_FALSE(BuffManager::Instance()->CurAllBuffs().Find(224));
    words.SetText("224;0;1");
    Tap("GmPanel/AddBuffBtn");
    EXPECT_TRUE(BuffManager::Instance()->CurAllBuffs().Find(224));
}

}  // namespace
