#include "archive/GameData.h"

#include <optional>

#include "archive/Character.h"
#include "battle/BallManager.h"
#include "battle/GameManager.h"
#include "bricks/BrickManager.h"
#include "combat/BuffManager.h"
#include "core/SceneController.h"
#include "engine/base/Json.h"
#include "engine/base/Statics.h"
#include "levels/LevelManager.h"

namespace Vantorel {

static std::optional<GameData> resumed;
static const bool registered = engine::RegisterReset([] { resumed.reset(); });

const GameData* GameData::Resumed() { return resumed ? &*resumed : nullptr; }
void GameData::Resume(GameData data) {
    resumed = std::move(data);
    for (BrickInfo& info : resumed->brickInfos) info.isFinalHpExact = true;
}
void GameData::ForgetResumed() { resumed.reset(); }

GameData GameData::OfRunningBattle() {
    const Character& character = *Character::Instance();
    const BrickManager& field = *BrickManager::Instance();
    GameData data;
    data.levelType = SceneController::CurrentLevelType();
    data.levelIndex = SceneController::CurrentLevelIndex();
    data.round = GameManager::Instance()->CurrentRounds();
    data.layer = LevelManager::Instance()->curLayerCount;
    data.health = character.PlayerHealth();
    data.ballCount = BallManager::Instance()->CurrentBallCount();
    data.energy = character.EvolutionEnergy();
    data.characterElement = character.Element();
    data.evolutionLastRound = character.EvolutionLastRound();
    for (const BaseBrick* brick : field.Bricks()) {
        data.brickInfos.emplace_back(*brick);
        data.brickHp.push_back(brick->Hp());
    }
    data.canBrickGenerate = field.GenerationGrid();
    if (BuffManager::Instance()) data.buffs = BuffManager::Instance()->PickedBuffs();
    return data;
}

std::string GameData::MakeText() { return engine::WriteJsonText(OfRunningBattle()); }

}  // namespace Vantorel
