// Buffs that a player holds: how they are saved and added up, and their texts. Also the buffs with which a level begins.

#include "core/data/BuffTable.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "archive/tables/Tables.h"
#include "engine/base/Random.h"
#include "engine/scene/ContentCheck.h"
#include "engine/system/Files.h"
#include "support/archive/GameTest.h"

using namespace Vantorel;

namespace {
class BuffTable : public test::GameTest {};
}  // namespace

TEST_F(BuffTable, AHeldBuffFitsIntoOneNumber) {
    for (BuffData buff : {BuffData{21473, 999, 99}, BuffData{101, 2, 1}}) EXPECT_EQ(BuffData::LoadKey(buff.SaveKey()), buff);
    EXPECT_EQ(BuffData::LoadKey(BuffData{5, 1, 100}.SaveKey()), (BuffData{5, 2, 0})) << "a hundred is too many";
}

TEST_F(BuffTable, HoldingsOfOneBuffJoin) {
    BuffDict held;
    held.AddBuff({101, 0, 1});
    held.AddBuff({101, 2, 1});
    EXPECT_EQ(*held.Find(101), (BuffData{101, 0, 2}));
    held.AddBuffOrUpgradeTo({101, 9, 5});
    EXPECT_EQ(*held.Find(101), (BuffData{101, 2, 2})) << "not above the last level";
    ExpectLog("New Level Less Then Old Level");
    held.AddBuffOrUpgradeTo({101, 2, 1});
    EXPECT_EQ(*held.Find(101), (BuffData{101, 2, 2}));
    held.RemoveBuff({101, 0, 3});
    EXPECT_FALSE(held.Find(101));

    EXPECT_EQ((BuffData{101, 2, 1}.Upgrade(1).level), 2);
    EXPECT_EQ((BuffData{204, 0, 1}.RarityInRogue()), 3) << "an epic";
    EXPECT_EQ((BuffData{101, 2, 1}.RarityInRogue()), 2);
}

TEST_F(BuffTable, TextsShowTheNumbersOfLevels) {
    BuffEntity buff = *Tb::buffTb().GetBuff(102);  // the texts of its levels contain 3, 5 and 8
    auto has = [](const std::string& text, std::string_view part) { return text.find(part) != std::string::npos; };
    std::string next = buff.GetCurToNextDetail(0, "white", "lime");
    EXPECT_TRUE(has(next, "<color=white>3</color>-><color=lime>5</color>")) << next;
    EXPECT_EQ(buff.GetCurToNextDetail(-1, "white", "lime"), next);
    EXPECT_FALSE(has(buff.GetCurToNextDetail(2, "white", "lime"), "->"));
    std::string all = buff.GetAllLevelHighLightSelfDetail(1, "red", "grey");
    EXPECT_TRUE(has(all, "<color=grey>3</color>/<color=red>5</color>/<color=grey>8</color>")) << all;
    buff.formatInfo.clear();
    EXPECT_FALSE(has(buff.GetCurToNextDetail(0, "white", "lime"), "color"));
}

TEST_F(BuffTable, MissingBuffsAndLevelsAreReported) {
    ExpectLog("Buff Key Error : 7");
    EXPECT_FALSE(Tb::buffTb().GetBuffInst({7, 0, 1}));
    ExpectLog("Buff Key Error : 7 level-3");
    EXPECT_TRUE(Tb::buffTb().GetBuffDescription({7, 3, 1}).formats.empty());
    ExpectLog("Buff Level Error : 102");
    EXPECT_EQ(Tb::buffTb().GetBuffInst({102, 3, 1}), Tb::buffTb().GetBuffInst({102, 2, 1}));
}

TEST_F(BuffTable, TheDaysBuffAndDebuffShareNoTag) {
    std::set<int> debuffs;
    for (int seed = 0; seed < 100; ++seed) {
        auto before = engine::GameRandom().GetState();
        auto chosen = BuffUtils::SelectLevelEntry(seed, 1, 1);
        EXPECT_EQ(engine::GameRandom().GetState(), before);
        EXPECT_EQ(BuffUtils::SelectLevelEntry(seed, 1, 1), chosen);
        ASSERT_EQ(chosen.size(), 2u);
        EXPECT_EQ(chosen[0].entity()->owner, OwnerGroup::LevelEntryBuff);
        EXPECT_EQ(chosen[1].entity()->owner, OwnerGroup::LevelEntryDebuff);
        EXPECT_FALSE(Any(chosen[0].allTags() & chosen[1].allTags()));
        debuffs.insert(chosen[1].id);
    }
    EXPECT_EQ(debuffs.size(), 5u);
    EXPECT_EQ(BuffUtils::SelectLevelEntry(1, 9, 0).size(), 3u) << "there are no more";
}

TEST_F(BuffTable, TheCheckerNamesAChipWithMoreLevelsThanItsBuff) {
    const std::string file = "ConfigDatas/GenDatas/json/buff_chiptb.json";
    engine::Json chips = engine::ParseJson(engine::ReadFile(engine::FileRoot::Content, file).value(), file);
    auto& soles = *std::ranges::find_if(chips, [](const engine::Json& chip) { return chip["id"] == 1009; });
    soles["ability"].back()["equip"]["buff_ability"]["data"] = {{521, 5}};
    engine::SetFileText(engine::FileRoot::Content, file, engine::JsonText(chips));
    ExpectLog("tables/chips.json: chip 1009: needs level 6 of buff 521, which has only 5");
    engine::RunContentChecks("tables");
}

TEST_F(BuffTable, TheCheckerNamesWhatWouldNeverActOrAlways) {
    engine::SetFileText(engine::FileRoot::Content, "ConfigDatas/Export/Data/BuffEntityTable", R"({ "global": { "windLength": 1 }, "buffs": [
        [1, { "ID": 1, "comments": "Late", "buff": [{ "kind": "ConditionActionBuffInst", "triggerType": "StartShooting" }] }],
        [2, { "ID": 2, "comments": "Often", "buff": [{ "kind": "ConditionActionBuffInst", "triggerType": "RoundEnd", "rule": { "triggerProbability": 15 } }] }]
    ] })");
    ExpectLog("buffs.json: buffs.1 Late: triggerType: StartShooting never triggers");
    ExpectLog("buffs.json: buffs.2 Often: triggerProbability: expected 1 at most, found 15");
    engine::RunContentChecks("buffs");
}
