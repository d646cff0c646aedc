// What the game reports to analytics about a battle.

#include "battle/BattleRecords.h"

#include <gmock/gmock.h>

#include <nlohmann/json.hpp>
#include <numeric>

#include "archive/GameUtil.h"
#include "archive/SaveUtil.h"
#include "archive/SceneController.h"
#include "battle/combat/BuffManager.h"
#include "core/BattleReport.h"
#include "core/PlatformPort.h"
#include "engine/base/Json.h"
#include "engine/system/Preferences.h"
#include "support/battle/BattleTest.h"

using namespace Vantorel;
using engine::Json;
using testing::ElementsAre;

namespace {

struct Records : test::BattleTest, PlatformPort {
    Records() { PlatformPort::Install(this); }
    ~Records() override { PlatformPort::Install(nullptr); }
    void LogBattleRound() override { rounds.push_back(BattleReport::Get().round()); }
    void LogBattleFinish(GameState state) override { ends.push_back(BattleReport::Get().finish(state)); }
    void Track(std::string_view event) override { events.emplace_back(event); }

    static std::vector<std::string> Keys(const Json& object) {
        std::vector<std::string> keys;
        for (const auto& [key, value] : object.items()) keys.push_back(key);
        return keys;
    }
    std::vector<Json> rounds, ends;
    std::vector<std::string> events;
};

}  // namespace

TEST_F(Records, ARoundIsToldBeforeItsCountsJoinTheLevels) {
    Put(BrickType::SlimeBrick, 3, 3, 1);
    BaseBrick& brick = Put(BrickType::SimpleBrick, 5, 2, 1);
    HitContext hit = Hit(brick);
    hit.damageType = DamageType::StarHit | DamageType::Fire;
    brick.SetDamage(5, hit, 1);
    StatisticsManager::Instance()->RoundEnd();
    ASSERT_EQ(rounds.size(), 1u);
    const Json& round = rounds[0];
    EXPECT_THAT(Keys(round), ElementsAre("character", "damage", "brickKill", "action", "timestamp", "plan", "level", "levelType", "levelState",
                                         "levelVersion", "buffs", "combos", "brickNumber", "bricks"));
    auto kills = round["brickKill"]["killCnt"].get<std::vector<int>>();
    EXPECT_EQ(kills.size(), static_cast<size_t>(BrickType::End));
    EXPECT_EQ(std::accumulate(kills.begin(), kills.end(), 0), 1);
    EXPECT_THAT(Keys(round["damage"]["damageByType"]), ElementsAre("StarHit, Fire"));
    EXPECT_THAT(Keys(round["damage"]["damageByBrick"]), ElementsAre("SimpleBrick"));
    EXPECT_EQ(round["levelType"], "MainLine");
    EXPECT_EQ(round["brickNumber"], 1);
    EXPECT_EQ(round["bricks"][0]["type"], static_cast<int>(BrickType::SlimeBrick));

    StatisticsManager::Instance()->RoundEnd();
    EXPECT_EQ(rounds[1]["brickKill"]["totalCnt"], 0);
}

TEST_F(Records, AnEndNamesItsWay) {
    const Json end = BattleReport::Get().finish(GameState::Pause);
    EXPECT_THAT(Keys(end), ElementsAre("plan", "level", "levelType", "levelState", "levelVersion", "coins", "roundCount", "hpReduce", "brickCount",
                                       "brickNearestDis", "state", "time", "totalDamage", "buffs", "fpsAverage", "playTime"));
    EXPECT_EQ(end["state"], "Pause");
    EXPECT_THAT(BattleReport::Get().context(), testing::HasSubstr("\nRound: 1\nState: Idle"));

    Put(BrickType::SimpleBrick, 8, 2);
    GameUtil::BackToMenu();
    ASSERT_EQ(ends.size(), 1u);
    EXPECT_EQ(ends[0]["brickCount"], 1) << "told before the field is cleared";
}

TEST_F(Records, ThePlayTimeOfFaithfulPlayersStillGrows) {
    constexpr float WEEK = 7 * 24 * 3600;  // as long as all the player's battles together
    engine::Preferences::Set(SaveConst::keyPlayTime, WEEK);
    Run(60);
    EXPECT_NEAR(BattleReport::Get().finish(GameState::Pause)["playTime"].get<float>() - WEEK, 60, 2);
}

TEST_F(Records, TheyNameAllBuffsOfTheBattle) {
    constexpr int CHIP = 527, PICKED = 101;
    auto before = BattleReport::Get().round()["buffs"].size();
    for (int buff : {CHIP, PICKED}) BuffManager::Instance()->AddBuff({buff, 1, 1});
    auto buffs = BattleReport::Get().round()["buffs"].get<std::vector<int>>();
    ASSERT_EQ(buffs.size(), before + 2);
    EXPECT_EQ(buffs[before], CHIP * 100000 + 101);
    EXPECT_EQ(buffs[before + 1], PICKED * 100000 + 101);
}

TEST_F(Records, AVictoryOfTheMainLineIsASection) {
    Game().GameVictory();
    EXPECT_THAT(events, testing::Contains("section" + SceneController::CurrentLevel().displayName));
}
