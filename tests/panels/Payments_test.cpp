// Price and goods are saved together, in the frame of the tap. So a player who closes the game right after it has paid and received, or neither.
#include <nlohmann/json.hpp>

#include "archive/PanelInfos.h"
#include "archive/ShopManager.h"
#include "archive/UnlockArchive.h"
#include "battle/GameData.h"
#include "engine/base/Json.h"
#include "engine/system/Files.h"
#include "panels/GUIConst.h"
#include "panels/meta/CircuitPopoutPanel.h"
#include "panels/meta/PlayPanel.h"
#include "panels/meta/TalentPanel.h"
#include "support/panels/GameUiTest.h"

using namespace Vantorel;

namespace {

class PaymentsTest : public test::HomeUiTest {
protected:
    PaymentsTest() {
        for (ItemType item : {ItemType::Diamond, ItemType::Coin, ItemType::Vitality}) ItemUtil::Get(item, 5000);
        ArchiveUtil::UnlockSystemData().Unlock(ExternalSystem::ClearBricks);
        ArchiveUtil::afkData().Init();
        ArchiveUtil::MakeModify();
    }

    /// Returns what the player owns according to the saved player record.
    static engine::Json Saved() {
        engine::Json record = engine::ParseJson(engine::ReadFile(engine::FileRoot::Data, "playerdata").value(), "playerdata"), owned;
        for (const char* part : {"CoinNumber", "items", "vitality", "signin", "abilities", "CharacterBuffs", "character"})
            owned[part] = record.at(part);
        owned["offline"] = record.at("metaData").at("afkData");
        return owned;
    }
    /// Expects that `pay` changes what the player owns, that the change is saved at once, and that nothing is added later.
    void ExpectPaidAtOnce(const std::function<void()>& pay) {
        const engine::Json before = Saved();
        pay();
        const engine::Json after = Saved();
        EXPECT_NE(after, before);
        Run(3);
        Panels().CloseDownTo(GUIConst::MAIN_PANEL);
        Run(1);
        ArchiveUtil::MakeModify();
        EXPECT_EQ(Saved(), after);
    }
};

TEST_F(PaymentsTest, OfTapsAreSavedAtOnce) {
    const LevelNumber& level = SceneController::GetLevels(LevelType::MainLine)[0];
    const char* claim = "qitianlayout/day1/normal/button1/CommonSmallBtn";
    const struct {
        const char* panel;
        std::shared_ptr<BaseInfo> info;
        const char* button;
    } CASES[] = {
        {GUIConst::VITALITY_PANEL, nullptr, "TanKuang1/button"},
        {GUIConst::OFFLINE_PANEL, nullptr, "CommonBigBtn_2"},
        {GUIConst::OFFLINE_FAST_PANEL, nullptr, "BuyBtn"},
        {GUIConst::PLAY_PANEL, std::make_shared<PlayInfo>(LevelType::MainLine, 0, level), "tankuangcommon/Items/reward/First/Button/Title"},
        {GUIConst::CIRCUIT_POPOUT_PANEL, std::make_shared<CircuitPopoutInfo>(CircuitNodeData(1, 1).id), "ButtonLayout/UpgradeButton"},
        {GUIConst::SIGNIN_PANEL, std::make_shared<SigninInfo>(SigninMode::SevenDaysSignin), claim},
        {GUIConst::SIGNIN_PANEL, std::make_shared<SigninInfo>(SigninMode::ActivitySignin), claim},
        {GUIConst::SHOP_PANEL, nullptr, "Mall/ScrollRect/View/Content/kaibaoxiang/NormalEgg/Buy"},
    };
    for (const auto& [panel, info, button] : CASES) {
        SCOPED_TRACE(panel);
        Open<BasePanel>(panel, info);
        Run(0.7f);
        ExpectPaidAtOnce([&] { Tap(std::string(panel) + "/" + button); });
    }
    auto& abilities = Open<TalentPanel>(GUIConst::TALENT_PANEL);
    Run(0.5f);
    Tap(*abilities.abilities[UpgrageType::Normal]);
    Run(0.5f);
    ExpectPaidAtOnce([&] { Tap(*abilities.upgradeButton); });
}

TEST_F(PaymentsTest, OfAdvertsAreSavedAtOnce) {
    const std::pair<RewardType, const char*> CASES[] = {{RewardType::Items, "500003:15"},  {RewardType::Upgrade, "1"},
                                                        {RewardType::NormalEgg, "10031"},  {RewardType::UpgradeCircuit, "101"},
                                                        {RewardType::AfkQuickReward, "1"}, {RewardType::Account, "500002:100"}};
    for (const auto& [reward, message] : CASES) {
        const std::string name = engine::NameOf(reward);
        SCOPED_TRACE(name);
        const engine::Json order = {{"order_type", 2}, {"reward_goodscount", static_cast<int>(reward)}, {"reward_goodsid", message}};
        ExpectPaidAtOnce([&] { PaymentUtil::DealWithPayment(engine::JsonText({{"result", 1}, {"payment_list", {{name, order}}}})); });
    }
}

using BattlePaymentsTest = test::BattleUiTest;

TEST_F(BattlePaymentsTest, OfPowerUpsAreSavedAtOnce) {
    Game().InitAllInstance();  // opens the panel of the battle
    Until(StateName::Idle);
    BattleTest::Put(BrickType::SimpleBrick, 3, 3, 40);
    BattleTest::Put(BrickType::SimpleBrick, 8, 3, 40);
    for (auto [type, button] : {std::pair(PropTypeNew::SightingLine, "AimLine"),
                                {PropTypeNew::ClearBricks, "Broom"},
                                {PropTypeNew::GetProp, "Gift"},
                                {PropTypeNew::LegendBuffs, "Cards"}}) {
        SCOPED_TRACE(button);
        ArchiveUtil::UnlockSystemData().Unlock(UnlockUtil::ToSystem(type));
        PropRT& slot = PropsManager::Instance()->GetRT(type);
        slot.Init(type);
        ItemUtil::Get(slot.costItem, slot.cost);
        Run(0.5f);
        Tap(std::string("GamePanel/Shelf/Free/") + button);
        EXPECT_EQ(ItemUtil::Count(slot.costItem), 0);
        auto left = GameData::Load();
        ASSERT_TRUE(left);
        EXPECT_EQ(left->props.slots[static_cast<size_t>(type)].usedCnt, 1);
        Run(2);
    }
}

}  // namespace
