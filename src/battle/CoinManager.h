// Coins that bricks drop: they lie on the field until the shot has settled, then fly to the purse, and count.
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

    void Init(const GameData* left = nullptr);
    /// So many coins, shown as so many pieces: the two are independent.
    void CreateCoinOnPresent(int dropCount, int coinCount, engine::Vector2 position);
    void CreateCoinOnPresent(engine::Vector2 position, bool isSlime);
    /// Ignored while the last collection runs.
    void CollectCoins();
    /// What has been earned is the player's, wherever its coins are. They come to the purse with their collection; a victory waits for none.
    void Pay();

    /// What an aid sweeps away between two shots leaves them there until the next one has settled.
    int CoinsOnField() const { return coinRemain_; }

    int totalCoin = 0;      ///< granted in this battle
    int perCoinCount = 10;  ///< of one coin brick; a third of it of a slime
    RemainEvent remainEvent;

    FIELDS(coinPrefab, coinCollectTime)

private:
    engine::Routine WaitCollection();
    void ClearCoins();

    std::vector<engine::Ref<engine::Object>> presentCoins_, collectingCoins_;
    engine::RoutineHandle grant_;
    int coinRemain_ = 0;  ///< earned since the last collection
};

}  // namespace Vantorel
