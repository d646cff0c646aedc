#include "archive/tables/Tables.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>
#include <set>

#include "archive/ItemGroup.h"
#include "archive/SceneController.h"
#include "archive/ShopManager.h"
#include "core/data/BuffTable.h"
#include "engine/base/Random.h"
#include "engine/system/Files.h"
#include "support/archive/GameTest.h"

using namespace Vantorel;

namespace {

struct TablesTest : test::GameTest {
    /// Loads all tables, one of them changed by `change`. Returns the error's text, which is empty if there is none.
    static std::string LoadWith(const std::string& file, const std::function<void(engine::Json&)>& change) {
        try {
            cfg::Tables tables([&](const std::string& name) {
                auto text = engine::ReadFile(engine::FileRoot::Content, "ConfigDatas/GenDatas/json/" + name + ".json");
                engine::Json json = engine::ParseJson(text.value(), name);
                if (name == file) change(json);
                return json;
            });
            return "";
        } catch (const engine::DataError& problem) {
            return problem.what();
        }
    }
};

TEST_F(TablesTest, BrokenTablesAreNamed) {
    struct {
        const char* file;
        std::function<void(engine::Json&)> change;
        const char* expected;
    } cases[] = {
        {"one_global", [](engine::Json& json) { json[0].erase("bonus_clear_rounds"); }, "missing"},
        {"one_global", [](engine::Json& json) { json.push_back(json[0]); }, "size != 1"},
        {"one_global", [](engine::Json& json) { json = engine::Json(json[0]); }, "expected a list"},
        {"buff_chiptb", [](engine::Json& json) { json[0]["rarity"] = 77; }, ""},  // an enum value without a name is allowed
        {"buff_chiptb", [](engine::Json& json) { json[0]["rarity"] = "Rare?"; }, "[0].rarity"},
        {"buff_chiptb", [](engine::Json& json) { json[1]["id"] = json[0]["id"]; }, "same key"},
        {"item_randomgrouptb", [](engine::Json& json) { json[1]["type"] = json[0]["type"]; }, "same key"},
        {"buff_circuitboardtb", [](engine::Json& json) { json[0]["cost"] = {{500001, 5}, {500001, 6}}; }, "[0].cost"},
        {"level_mainlinetb", [](engine::Json& json) { json.push_back(json[0]); }, "same key"},
    };
    for (const auto& entry : cases) {
        std::string problem = LoadWith(entry.file, entry.change);
        if (*entry.expected) EXPECT_NE(problem.find(entry.expected), std::string::npos) << entry.file << ": " << problem;
        else EXPECT_EQ(problem, "");
    }
}

TEST_F(TablesTest, ABrokenBuffTableIsNamedAndTheGameGoesOn) {
    engine::SetFileText(engine::FileRoot::Content, "ConfigDatas/Export/Data/BuffEntityTable", R"({"global": {"atk": "much"}})");
    EXPECT_THROW(static_cast<void>(Tb::buffTb()), engine::DataError);
    EXPECT_FALSE(Tb::chipTb().chips.empty());
}

TEST_F(TablesTest, ADrawBySeedIsTheSameAndDisturbsNothing) {
    const auto* chests = Tb::Inst().RandomGroupTb.GetById(21);
    engine::GameRandom().Seed(7);
    float undisturbed = engine::GameRandom().Value();
    engine::GameRandom().Seed(7);
    auto first = chests->GetRandomResult(123), second = chests->GetRandomResult(123);
    EXPECT_EQ(first.Goods.Buffs, second.Goods.Buffs);
    EXPECT_EQ(engine::GameRandom().Value(), undisturbed);
}

TEST_F(TablesTest, WhenEveryChipIsFullADrawGivesAPart) {
    for (int level = 0; level < 5; ++level)
        for (int chip : {1001, 1002, 1003, 1009}) ArchiveUtil::Chip().UpgradeOrGetNewChip(chip);
    auto drawn = Tb::Inst().RandomGroupTb.GetById(12)->GetRandomResult(5);
    EXPECT_EQ(drawn.Goods.Items.Get(ItemType::SkillUpgrade), 1);
    EXPECT_TRUE(drawn.Goods.Buffs.empty());
    EXPECT_EQ(drawn.NewPrice.Get(ItemType::Coin), 400);
}

TEST_F(TablesTest, AMalformedRandomGroupGivesAPartForNothing) {
    cfg::Item::RandomGroup group;
    group.SubId_Ref = {Tb::Inst().SubRandomGroupTb.GetOrDefault(1), nullptr};
    group.Weight = {1};
    ExpectLog("Length Error");
    auto drawn = group.GetRandomResult(5);
    EXPECT_EQ(drawn.Goods.Items.Get(ItemType::SkillUpgrade), 1);
    EXPECT_TRUE(drawn.NewPrice.empty());
}

TEST_F(TablesTest, OfflineGainFollowsTheFurthestLevelThatThePlanHas) {
    const auto& gains = Tb::Inst().AfkGainTb;
    int last = gains.DataList().back().Level;
    ArchiveUtil::SetMaxLevel(2, 1);
    int chapter2 = gains.CurrentAfkGain().Level;
    for (auto [major, sub, row] : {std::tuple(1, 1, 0), {1, 2, 1}, {1, 99, chapter2 - 1}, {99, 1, last}}) {
        ArchiveUtil::SetMaxLevel(major, sub);
        EXPECT_EQ(gains.CurrentAfkGain().Level, row) << major << "-" << sub;
    }
}

TEST_F(TablesTest, OfflineTimePaysByTheHourAndKeepsItsDropAfterAWait) {
    cfg::Item::AfkGain gain;
    gain.CoinPerHour = 100;
    gain.DropPerHour.Set(0, 11);  // group 11 gives coins
    int wait = Tb::Inst().Global.AfkCdMinute * 60;
    int drop = Tb::Inst().RandomGroupTb.GetById(11)->GetRandomResult(3).Goods.Items.Get(ItemType::Coin);
    ASSERT_GT(drop, 0);
    EXPECT_EQ(gain.CurrentAward(wait, 3).Items.Get(ItemType::Coin), 16);
    EXPECT_EQ(gain.CurrentAward(wait + 36, 3).Items.Get(ItemType::Coin), 17 + drop);
    EXPECT_EQ(gain.CurrentAward(-500, 3).Items.Get(ItemType::Coin), 0);
    EXPECT_EQ(gain.CurrentAward(100 * 3600, 3).Items.Get(ItemType::Coin), 1200 + drop);  // only 12 hours count
}

TEST_F(TablesTest, DevelopersGetALongNightAndAQuickPayForItsStamina) {
    const auto& gain = Tb::Inst().AfkGainTb.CurrentAfkGain();
    int night = gain.CurrentAward(22 * 3600, 200).Items.Get(ItemType::Coin), quick = gain.QuickAward(123).Items.Get(ItemType::Coin);
    int coins = ItemUtil::Count(ItemType::Coin), stamina = ItemUtil::Count(ItemType::Vitality);
    ShopManager::AfkTest();
    EXPECT_EQ(ItemUtil::Count(ItemType::Coin), coins + night + quick);
    EXPECT_EQ(ItemUtil::Count(ItemType::Vitality), stamina - Tb::Inst().Global.AfkQuickVitality);
    ItemUtil::Use(ItemType::Vitality, ItemUtil::Count(ItemType::Vitality));
    coins = ItemUtil::Count(ItemType::Coin);
    ShopManager::AfkTest();
    EXPECT_EQ(ItemUtil::Count(ItemType::Coin), coins + night);
}

TEST_F(TablesTest, ADaysOffersAreDrawnApart) {
    auto drawn = [](DisplayAreaType slot, int seed) {
        const auto* offer = Tb::Inst().ShopItemTb.SelectFinalItem(slot);
        auto data = offer->ArchiveData();
        data.seed = seed;
        ArchiveUtil::UpdateShopItem(offer->Id, data, false);
        ItemBuffGroup goods = offer->GetFinalGroup().Goods;
        return goods.Buffs.empty() ? static_cast<int>(goods.Items.begin()->first) : goods.Buffs.front();
    };
    std::set<std::pair<int, int>> pairs;
    for (int seed = 0; seed < 300; ++seed) pairs.emplace(drawn(DisplayAreaType::DaliyShop2, seed), drawn(DisplayAreaType::DaliyShop6, seed));
    EXPECT_EQ(pairs.size(), 16) << "each of four parts comes with each of four aids";
}

TEST_F(TablesTest, ASlotShowsTheFirstRowEvenSoldOut) {
    engine::SetFileText(engine::FileRoot::Content, "ConfigDatas/GenDatas/json/item_shopitemtb.json", R"([
        {"id":1,"priority":10,"items":{"goods":{"items":[[500002,1]],"buffs":[]},"price_off":0,"new_price":[[500001,5]]},"random_items":0,"condition":"","limit":1,"display_area":401,"rarity":0},
        {"id":2,"priority":5,"items":{"goods":{"items":[],"buffs":[]},"price_off":0,"new_price":[[500001,5]]},"random_items":0,"condition":"","limit":1,"display_area":401,"rarity":0}])");
    const auto& shop = Tb::Inst().ShopItemTb;
    const auto* row = shop.SelectFinalItem(DisplayAreaType::BuyCoin1);
    ASSERT_EQ(row->Id, 1);
    int seed = row->ArchiveData().seed;
    SetTime(START + 10);
    bool free = false;
    EXPECT_TRUE(ShopManager::CheckBuyItem(*row, free));
    EXPECT_EQ(ItemUtil::Count(ItemType::Coin), 995);
    EXPECT_EQ(ItemUtil::Count(ItemType::Diamond), 1);
    EXPECT_EQ(shop.SelectFinalItem(DisplayAreaType::BuyCoin1)->Id, 1);
    EXPECT_EQ(row->ArchiveData().seed, seed);
    EXPECT_FALSE(ShopManager::CheckBuyItem(*row, free));
}

TEST_F(TablesTest, AFirstChestIsOfferedOnceAlsoAfterAClosedGame) {
    ItemUtil::Get(ItemType::Diamond, 100);
    const auto* offer = Tb::Inst().ShopItemTb.SelectFinalItem(DisplayAreaType::NormalEgg);
    EXPECT_EQ(offer->Id, 10008);
    bool free = false;
    ASSERT_TRUE(ShopManager::CheckBuyItem(*offer, free));
    Restart();
    EXPECT_EQ(Tb::Inst().ShopItemTb.SelectFinalItem(DisplayAreaType::NormalEgg)->Id, 10007);
}

TEST_F(TablesTest, ALockedTaskIsNotEvenCounted) {
    cfg::Task::TaskEntry task;
    task.Unlock = {"LevelVictory_All", RecTime::Global, RecVal::Sum, 1};
    task.Complete = {"Combo", RecTime::Global, RecVal::Sum, 1};
    EXPECT_FALSE(task.Success());
    EXPECT_FALSE(ArchiveUtil::Record().Data.Contains("Combo"));
    EXPECT_TRUE((cfg::Task::Condition{"0", RecTime::Global, RecVal::Sum, 50}).IsTrue());
}

TEST_F(TablesTest, AbilitiesAddToTheRun) {
    for (auto [amount, balls] : {std::pair(0.5f, 0), {1.5f, 2}, {2.5f, 2}, {-1.5f, -2}}) {
        cfg::Buff::BaseAbilityGroup ability;
        ability.Data.Set(BaseAbility::InitBall, amount);
        ability.Data.Set(static_cast<BaseAbility>(9), 5);
        GlobalGroup group;
        ability.AddToGlobalGroup(group);
        EXPECT_EQ(group.initBall, balls) << amount;
    }
    cfg::Buff::AbilityGroup old, fresh;
    old.BaseAbility.Data.Set(BaseAbility::Rate, 0.05f);
    fresh.BaseAbility.Data.Set(BaseAbility::Rate, 0.08f);
    auto lines = fresh.GetUpgradeDescription(&old, "grey", "lime");
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_TRUE(lines[0].Description.ends_with("+<color=grey>5.0%</color>-><color=lime>8.0%</color>")) << lines[0].Description;
    EXPECT_TRUE(fresh.GetUpgradeDescription(nullptr, "grey", "lime").empty());
    cfg::Buff::AbilityGroup attack;
    attack.BaseAbility.Data.Set(BaseAbility::SkillDamage, 0.03f);
    lines = attack.GetNewDescription(nullptr, "lime");
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_EQ(lines[0].Description, "Element attack (not on big ones) +<color=lime>3.0%</color>");
}

TEST_F(TablesTest, GlobalBuffsComeAndGoWithoutATrace) {
    GlobalGroup base = Tb::buffTb().global, run = base, buff;
    buff.atk = 0.5f;
    buff.fireLayer = 2;
    buff.bombRule = {.triggerProbability = 0.1f, .limitUseTime = true, .maxUseTime = 1};
    run.Add(buff);
    EXPECT_EQ(run.bombRule.maxUseTime, 2);
    run.Minus(buff);
    EXPECT_NEAR(run.bombRule.triggerProbability, base.bombRule.triggerProbability, 1e-6);
    run.bombRule.triggerProbability = base.bombRule.triggerProbability;
    run.atk = base.atk;
    EXPECT_EQ(engine::WriteJsonText(run), engine::WriteJsonText(base));
}

TEST_F(TablesTest, NumbersReadTheSameInEveryLocale) {
    setlocale(LC_ALL, "de_DE.UTF-8");
    for (auto [number, text] : {std::pair(9999.2f, "10000"), {10000.0f, "10.0K"}, {1234567.0f, "1.2M"}, {999999.9f, "1,000.0K"}, {0.2f, "1"}})
        EXPECT_EQ(SceneController::FixNumberToInt(number), text);
    setlocale(LC_ALL, "C");
}

}  // namespace
