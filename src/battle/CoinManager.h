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
    /// Drops a pile of `dropCount` visible coins, for which the player gets `coinCount` coins in total.
    void CreateCoinOnPresent(int dropCount, int coinCount, engine::Vector2 position);
    /// Drops a pile of coins, for which the player gets `perCoinCount` coins in total. `isSlime`: whether a slime drops them; then he gets a third of
    /// that.
    void CreateCoinOnPresent(engine::Vector2 position, bool isSlime);
    /// Lets all coins on the field fly to the coin display, and pays them on arrival. No-op while an earlier collection still runs.
    void CollectCoins();
    /// Pays all earned coins to the player immediately, even if they haven't reached the coin display yet.
    void Pay();

    /// Returns how many coins are earned but not paid yet.
    int CoinsOnField() const { return coinRemain_; }

    int totalCoin = 0;  ///< coins paid to the player in this battle; coins that still lie on the field don't count
    int perCoinCount = 10;  ///< coins that a coin brick drops at present; a bonus slime drops a third as many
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
