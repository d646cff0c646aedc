// Coins that bricks drop: they lie on the field until the shot has settled, then fly to the coin display, and are paid to the player.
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
    /// Drops `dropCount` visible coins, which are worth `coinCount` together.
    void CreateCoinOnPresent(int dropCount, int coinCount, engine::Vector2 position);
    /// Drops the coins of a coin brick (`perCoinCount`) or, if `isSlime`, those of a slime: a third as many.
    void CreateCoinOnPresent(engine::Vector2 position, bool isSlime);
    /// Lets all coins on the field fly to the coin display, and pays them on arrival. No-op while an earlier collection still runs.
    void CollectCoins();
    /// Pays all coins earned since the last payment at once, whether they have arrived at the coin display or not. Each collection calls it, and so
    /// does a victory, which doesn't wait for the coins.
    void Pay();

    /// Returns the coins that are earned but not paid yet. If bricks are destroyed between two shots, their coins are paid only after the next shot.
    int CoinsOnField() const { return coinRemain_; }

    int totalCoin = 0;  ///< coins paid to the player in this battle
    int perCoinCount = 10;  ///< coins in one coin brick; a slime holds a third of it
    RemainEvent remainEvent;

    FIELDS(coinPrefab, coinCollectTime)

private:
    engine::Routine WaitCollection();
    void ClearCoins();

    std::vector<engine::Ref<engine::Object>> presentCoins_, collectingCoins_;
    engine::RoutineHandle grant_;
    int coinRemain_ = 0;  ///< coins earned but not paid yet
};

}  // namespace Vantorel
