#include "panels/meta/VitalityPanel.h"

#include "core/PlatformPort.h"
#include "panels/GUIConst.h"
#include "support/panels/GameUiTest.h"

using namespace Vantorel;

namespace {

class VitalityPanelTest : public test::HomeUiTest {
protected:
    VitalityPanelTest() { ItemUtil::Use(ItemType::Vitality, ItemUtil::Count(ItemType::Vitality) - 4); }
};

TEST_F(VitalityPanelTest, StaminaIsBoughtNotLent) {
    ItemUtil::Get(ItemType::Diamond, 199 - ItemUtil::Count(ItemType::Diamond));
    Open<VitalityPanel>(GUIConst::VITALITY_PANEL);
    Run(0.7f);
    Tap("VitalityPanel/TanKuang1/button");
    EXPECT_EQ(ItemUtil::Count(ItemType::Diamond), 199);
    EXPECT_EQ(ItemUtil::Count(ItemType::Vitality), 4);
    Tap("VitalityPanel/CommonCloseBtn");

    ItemUtil::Get(ItemType::Diamond, 1);
    Open<VitalityPanel>(GUIConst::VITALITY_PANEL);
    Tap("VitalityPanel/TanKuang1/button");
    EXPECT_EQ(ItemUtil::Count(ItemType::Diamond), 200) << "the player has pressed \"Play\" twice";
    Run(0.7f);
    Tap("VitalityPanel/TanKuang1/button");
    EXPECT_EQ(ItemUtil::Count(ItemType::Diamond), 0);
    EXPECT_EQ(ItemUtil::Count(ItemType::Vitality), 64);
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::VITALITY_PANEL));
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::REWARD_PANEL);
}

TEST_F(VitalityPanelTest, AnAdvertPromisesSome) {
    struct Adverts : PlatformPort {
        void LoadAd(int type, int reward, std::string message) override {
            asked = std::to_string(type) + " " + std::to_string(reward) + " " + message;
        }
        std::string asked;
    } adverts;
    PlatformPort::Install(&adverts);
    Open<VitalityPanel>(GUIConst::VITALITY_PANEL);
    Tap("VitalityPanel/TanKuang2/button");
    PlatformPort::Install(nullptr);
    EXPECT_EQ(adverts.asked, "4 1 500003:15");
    EXPECT_EQ(ItemUtil::Count(ItemType::Vitality), 4);
    EXPECT_TRUE(Panels().HasUIIns(GUIConst::VITALITY_PANEL));
}

}  // namespace
