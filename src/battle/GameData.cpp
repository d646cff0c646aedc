#include "battle/GameData.h"

#include <fmt/core.h>

#include "archive/ArchiveUtil.h"
#include "archive/SceneController.h"
#include "battle/BallManager.h"
#include "battle/Character.h"
#include "battle/CoinManager.h"
#include "battle/GameManager.h"
#include "battle/StateMachine.h"
#include "battle/bricks/BrickManager.h"
#include "battle/combat/BuffManager.h"
#include "battle/combat/ElementManager.h"
#include "battle/levels/LevelManager.h"
#include "engine/base/Json.h"

namespace Vantorel {

GameData GameData::OfRunningBattle() {
    const Character& character = *Character::Instance();
    const BrickManager& field = *BrickManager::Instance();
    GameData data;
    data.levelName = SceneController::CurrentLevel().name;
    data.levelVersion = SceneController::CurrentLevel().timestamp;
    data.levelType = SceneController::CurrentLevelType();
    data.levelIndex = SceneController::CurrentLevelIndex();
    data.round = GameManager::Instance()->CurrentRounds();
    data.layer = LevelManager::Instance()->curLayerCount;
    data.health = character.PlayerHealth();
    data.fullHealth = Character::maxPlayerHealth;
    data.ballCount = BallManager::Instance()->CurrentBallCount();
    data.place = character.GetTransform().Position().x;
    data.energy = character.EvolutionEnergy();
    data.characterElement = ElementManager::Instance()->usedElement;  // `Character::Element` changes only during the evolution's show
    data.evolutionLastRound = character.EvolutionLastRound();
    for (const BaseBrick* brick : field.Bricks()) {
        BrickInfo& info = data.brickInfos.emplace_back(*brick);
        BrickProgress& progress = data.brickProgress.emplace_back();
        brick->Save(progress);
        if (progress.element != ElementType::None) info.element = progress.element;
        data.brickHp.push_back(brick->Hp());
    }
    data.canBrickGenerate = field.GenerationGrid();
    data.buffs = BuffManager::Instance()->PickedBuffs();
    data.collectSkillCnt = BallManager::Instance()->CollectSkillCnt();
    data.props = PropsManager::Instance()->Record();
    data.picks = GameManager::Instance()->ChooseSkillCount();
    data.coins = CoinManager::Instance()->totalCoin;
    data.coinsOnField = CoinManager::Instance()->CoinsOnField();
    data.perCoinCount = CoinManager::Instance()->perCoinCount;
    data.hasRevive = GameManager::Instance()->hasRevive;
    data.hadRevive = data.hasRevive && !StateMachine::Instance()->isJustRevived;
    data.bossDeadCount = field.bossDeadCount;
    data.fakeDamage = field.fakeDamage;
    const SubLevel::SubLevelLayoutConfig& layout = LevelManager::Instance()->SubLevelConfig();
    data.run = layout.run;
    for (const StatisticQuery& goal : layout.victoryQueryListRT)
        data.goneForGoals.push_back(StatisticsManager::Instance()->CountOfBattle(goal.quest));
    if (const BaseLevel* chapter = LevelManager::Instance()->CurBaseLevel()) data.chapter = chapter->Save();
    return data;
}

std::string GameData::MakeText() { return engine::WriteJsonText(OfRunningBattle()); }

std::optional<GameData> GameData::Load() {
    auto text = ArchiveUtil::LoadGameData();
    if (!text) return std::nullopt;
    try {
        GameData battle;
        engine::ReadJsonText(*text, battle, engine::ReadRules::FETCHED, "gamedata");
        auto place = SceneController::FindLevel(battle.levelName);
        if (!place) throw engine::DataError("gamedata", "levelName", fmt::format("there is no level \"{}\"", battle.levelName));
        const LevelNumber& level = SceneController::GetLevels(place->first)[static_cast<size_t>(place->second)];
        if (level.timestamp == battle.levelVersion) return battle;
        engine::LogInfo("the saved battle of {} is dropped, because the level has changed", level.name);
        ArchiveUtil::ClearGameData();
        return std::nullopt;
    } catch (const std::exception& problem) {
        engine::LogError("the saved battle cannot be continued: {}", problem.what());
        ArchiveUtil::ClearGameData();
        return std::nullopt;
    }
}

}  // namespace Vantorel
