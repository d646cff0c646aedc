#include "panels/meta/ChipUnboxPanel.h"

#include "archive/ArchiveUtil.h"
#include "archive/LevelNumber.h"
#include "archive/UnlockArchive.h"
#include "core/Language.h"
#include "engine/media/Sound.h"
#include "panels/GUIConst.h"
#include "panels/UIManager.h"
#include "support/archive/Features.h"
#include "support/panels/GameUiTest.h"

using namespace Vantorel;

namespace {

class ChipUnboxPanelTest : public test::HomeUiTest {
protected:
    ChipUnboxPanel& Reveal(std::optional<ChipData> chip, const std::string& feature = "", engine::Vector2 button = {}) {
        auto info = std::make_shared<ChipUnboxInfo>();
        info->chipData = chip;
        if (!chip) info->unlock = UnlockSystemData{nullptr, feature, button};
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

TEST_F(ChipUnboxPanelTest, WhoIsQuickSeesAndHearsEachOne) {
    auto& panel = Reveal(ChipData{1001, 0});
    Reveal(ChipData{1002, 0});
    Run(0.6f);
    for (int half = 0; half < 2; ++half) Tap("ChipUnboxPanel/CloseButton");
    ASSERT_TRUE(Panels().HasUIIns(GUIConst::CHIP_UNBOX_PANEL));
    EXPECT_EQ(panel.chipButton->chipData.id, 1002);
    EXPECT_LT(panel.chipButton->GetTransform().LocalScale().x, 0.9f) << "it has yet to spring up";
}

// The icon of each new feature flies to its own button. The next feature opens only when the last icon has landed.
TEST_F(ChipUnboxPanelTest, RevealsFollowOneAnother) {
    test::WinUntil(ExternalSystem::AfkGain);
    auto isNextOpen = [] { return UnlockUtil::IsUnlock(ExternalSystem::AfkGain); };
    const std::pair<const char*, engine::Vector2> FEATURES[] = {{"tab_shop", {200, 150}}, {"skin_board", {900, 150}}};
    engine::Ref<ChipUnboxPanel> panel = &Reveal(ChipData{1001, 0});
    for (const auto& [name, button] : FEATURES) Reveal({}, name, button);
    EXPECT_TRUE(panel->Info<ChipUnboxInfo>()->chipData);
    CloseReveal();
    for (const auto& [name, button] : FEATURES) {
        Run(0.1f);
        EXPECT_EQ(std::ranges::count(engine::Sounds::TakePlayed(), "ui/rare"), 1) << "a reveal is heard";
        ASSERT_TRUE(panel && panel->Info<ChipUnboxInfo>()->unlock);
        EXPECT_EQ(panel->unlockText->Text(), Language::GetTextByKey(name));
        EXPECT_FALSE(isNextOpen()) << name;
        CloseReveal();
        Run(0.95f);
        const auto& icons = Panels().effectCanvas->GetObject().Children();
        ASSERT_EQ(icons.size(), 1u);
        EXPECT_FALSE(isNextOpen()) << "its window would open under the icon";
        EXPECT_NEAR(Panels().UI2ScreenPosition(icons[0]->GetTransform().Position()).x, button.x, 300) << "it starts a little aside, anywhere";
        Run(0.3f);
    }
    EXPECT_TRUE(isNextOpen());
}

}  // namespace
