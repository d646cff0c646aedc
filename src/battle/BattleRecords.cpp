#include "battle/BattleRecords.h"

#include <fmt/core.h>

#include <map>
#include <nlohmann/json.hpp>

#include "archive/ArchiveUtil.h"
#include "archive/GameUtil.h"
#include "archive/SaveUtil.h"
#include "archive/SceneController.h"
#include "battle/Character.h"
#include "battle/GameManager.h"
#include "battle/StateMachine.h"
#include "battle/StatisticsManager.h"
#include "battle/bricks/BrickManager.h"
#include "battle/combat/BuffManager.h"
#include "core/BattleReport.h"
#include "engine/base/Json.h"
#include "engine/system/Preferences.h"

namespace Vantorel {

using engine::Json;

namespace {

/// Returns the enumerator's name. If the value combines several flags, as the damage type of a hit may, returns all their names: "StarHit, Fire".
template <class E>
std::string NamesOf(E value) {
    if constexpr (engine::FlagEnum<E>) {
        const bool isMixed = !engine::EnumOf<E>().NameOf(static_cast<int64_t>(value));
        if (isMixed) {
            std::string names;
            for (int bit = 0; bit < 31; ++bit)
                if (E kind = static_cast<E>(1 << bit); Any(value & kind)) names += (names.empty() ? "" : ", ") + engine::NameOf(kind);
            return names;
        }
    }
    return engine::NameOf(value);
}

template <class E, class Number>
Json ByName(const std::map<E, Number>& counts) {
    Json json = Json::object();
    for (const auto& [key, count] : counts) json[NamesOf(key)] = count;
    return json;
}

Json Counts(const StatisticsData& round) {
    const auto& [character, damage, brickKill, action] = round;
    return {{"character",
             {{"energyFull", character.energyFull},
              {"startAcc", character.startAcc},
              {"niceCombo", character.niceCombo},
              {"comboCnt", character.comboCnt},
              {"dieCnt", character.dieCnt},
              {"evolutionCnt", character.evolutionCnt},
              {"propsUseCnt", character.propsUseCnt}}},
            {"damage",
             {{"totalDamage", damage.totalDamage}, {"damageByType", ByName(damage.damageByType)}, {"damageByBrick", ByName(damage.damageByBrick)}}},
            {"brickKill",
             {{"totalCnt", brickKill.totalCnt},
              {"totalDestroyCnt", brickKill.totalDestroyCnt},
              {"brickCnt", brickKill.brickCnt},
              {"propsCnt", brickKill.propsCnt},
              {"killCnt", brickKill.killCnt},
              {"destroyCnt", brickKill.destroyCnt},
              {"damageKill", ByName(brickKill.damageKill)}}},
            {"action", {{"elementTriggerCnt", action.elementTriggerCnt}, {"skillTriggerCnt", action.skillTriggerCnt}}}};
}

void AddLevel(Json& record) {
    const LevelNumber& level = SceneController::CurrentLevel();
    record["plan"] = SceneController::LoadPath();
    record["level"] = level.name;
    record["levelType"] = engine::NameOf(level.type());
    record["levelState"] = engine::NameOf(level.state());
    record["levelVersion"] = level.timestamp;
}

Json Buffs() {
    Json keys = Json::array();
    for (const auto& [id, buff] : BuffManager::Instance()->CurAllBuffs()) keys.push_back(buff.SaveKey());
    return keys;
}

Json RoundRecord() {
    Json record = Counts(StatisticsManager::Instance()->CurrentRound());
    record["timestamp"] = GameUtil::GetUtcMilliTimestamp();
    AddLevel(record);
    record["buffs"] = Buffs();
    record["combos"] = GameManager::Instance()->CurrentCombo();
    const auto& bricks = BrickManager::Instance()->Bricks();
    record["brickNumber"] = bricks.size();
    record["bricks"] = Json::array();
    for (const BaseBrick* brick : bricks)
        record["bricks"].push_back(
            {{"hp", brick->Hp()}, {"type", static_cast<int>(brick->brickType())}, {"currRow", brick->currRow()}, {"currCol", brick->currCol()}});
    return record;
}

Json FinishRecord(GameState state) {
    const GameManager& battle = *GameManager::Instance();
    const BrickManager& field = *BrickManager::Instance();
    Json record;
    AddLevel(record);
    record["coins"] = ItemUtil::Count(ItemType::Coin);
    record["roundCount"] = battle.CurrentRounds();
    record["hpReduce"] = Character::maxPlayerHealth - Character::Instance()->PlayerHealth();
    record["brickCount"] = field.Bricks().size();
    record["brickNearestDis"] = field.GetNearestDistance();
    record["state"] = engine::NameOf(state);
    record["time"] = battle.PlayedTime();
    record["totalDamage"] = StatisticsManager::Instance()->Query({.type = StatisticsType::Damage}, StatisticsManager::QueryType::Level);
    record["buffs"] = Buffs();
    record["fpsAverage"] = battle.fpsAverage();
    record["playTime"] = engine::Preferences::GetFloat(SaveConst::keyPlayTime);
    return record;
}

std::string Context() {
    const GameManager* battle = GameManager::Instance();
    const StateMachine* turn = StateMachine::Instance();
    return fmt::format("Plan: {}\nLevel: {}\nRound: {}\nState: {}", SceneController::LoadPath(), SceneController::CurrentLevel().name,
                       battle ? std::to_string(battle->CurrentRounds()) : "", turn ? engine::NameOf(turn->CurrentState()) : "");
}

}  // namespace

void InstallBattleRecords() { BattleReport::Get() = {.round = &RoundRecord, .finish = &FinishRecord, .context = &Context}; }

}  // namespace Vantorel
