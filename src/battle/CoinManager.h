// Coins that bricks drop: they lie on the field until the shot has settled, then fly to the purse, and are paid to the player.
#pragma once

#include <vector>

#include "core/RemainEvent.h"
#include "core/Singleton.h"
#include "engine/base/AssetRef.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Template.h"

namespace Vantorel {

struct GameData;

class CoinManager : public Singleton<CoinManager> {
public:
    engine::AssetRef<engine::Template> coinPrefab;
    float coinCollectTime = 0.5f;

    void Init(const GameData* saved = nullptr);
    /// Drops coins worth `coinCount`, shown as `dropCount` pieces: the two are independent.
    void CreateCoinOnPresent(int dropCount, int coinCount, engine::Vector2 position);
    /// Drops what a coin brick holds, or a slime if `isSlime`: see `perCoinCount`.
    void CreateCoinOnPresent(engine::Vector2 position, bool isSlime);
    /// Lets all coins on the field fly to the purse, and pays them on arrival. No-op while the last collection still runs.
    void CollectCoins();
    /// Pays what was earned since the last collection at once, wherever the coins are. Called by each collection, and by a victory, which
    /// doesn't wait for the coins.
    void Pay();

    /// Coins that are earned but not paid yet. What an aid destroys between two shots leaves coins there until the next shot has settled.
    int CoinsOnField() const { return coinRemain_; }

    int totalCoin = 0;      ///< granted in this battle
    int perCoinCount = 10;  ///< coins in one coin brick; a slime holds a third of it
    RemainEvent remainEvent;

    FIELDS(coinPrefab, coinCollectTime)

private:
    engine::Routine WaitCollection();
    void ClearCoins();

    std::vector<engine::Ref<engine::Object>> presentCoins_, collectingCoins_;
    engine::RoutineHandle grant_;
    int coinRemain_ = 0;  ///< coins earned since the last collection
};

}  // namespace Vantorel
