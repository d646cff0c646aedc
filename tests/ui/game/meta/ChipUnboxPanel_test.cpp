#include "ui/game/meta/ChipUnboxPanel.h"

#include "archive/ArchiveUtil.h"
#include "support/ui/GameUiTest.h"
#include "ui/game/FlyIcon.h"
#include "ui/game/GUIConst.h"

using namespace Vantorel;

namespace {

class ChipUnboxPanelTest : public test::HomeUiTest {
protected:
    ChipUnboxPanel& Reveal(std::optional<ChipData> chip, const std::string& feature = "") {
        auto info = std::make_shared<ChipUnboxInfo>();
        info->chipData = chip;
        if (!chip) info->unlock = UnlockSystemData{nullptr, feature, {}};
        return Open<ChipUnboxPanel>(GUIConst::CHIP_UNBOX_PANEL, info);
    }
    void CloseReveal() {
        Run(1);
        Tap("ChipUnboxPanel/CloseButton");
    }
};

TEST_F(ChipUnboxPanelTest, ANewChipSaysWhatItDoesAndAStrongerOneWhatHasChanged) {
    auto& panel = Reveal(ChipData{1001, 0});
    EXPECT_EQ(panel.root->CurrentPage("mode"), 0);
    EXPECT_EQ(panel.text1->Text(), ChipButton::TextOf(ChipData{1001, 0}.Description(&cfg::Buff::ChipAbility::Collect)));
    EXPECT_NE(panel.text2->Text(), "");
    EXPECT_EQ(panel.text3->Text(), "");
    CloseReveal();

    auto& raised = Reveal(ChipData{1001, 1});
    EXPECT_EQ(raised.root->CurrentPage("mode"), 1);
    EXPECT_EQ(raised.lvText->Text(), "LV1");
    EXPECT_EQ(raised.lvText2->Text(), "LV2");
    EXPECT_EQ(raised.chipButton->lvText->Text(), "LV2");
}

TEST_F(ChipUnboxPanelTest, RevealsFollowOneAnother) {
    auto& panel = Reveal(ChipData{1001, 0});
    Reveal({}, "Shop");
    Reveal({}, "Board");
    EXPECT_TRUE(panel.Info<ChipUnboxInfo>()->chipData);
    for (const char* feature : {"Shop", "Board"}) {
        CloseReveal();
        ASSERT_TRUE(panel.Info<ChipUnboxInfo>()->unlock);
        EXPECT_EQ(panel.unlockText->Text(), feature);
    }
    CloseReveal();
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::CHIP_UNBOX_PANEL));
}

}  // namespace
