#include "battle/CoinManager.h"

#include <algorithm>

#include "archive/ArchiveUtil.h"
#include "archive/ItemGroup.h"
#include "archive/SoundManager.h"
#include "battle/GameData.h"
#include "battle/levels/LevelManager.h"
#include "core/PanelPort.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"
#include "engine/base/Random.h"
#include "engine/scene/Tween.h"

namespace Vantorel {

REGISTER_COMPONENT(CoinManager)

void CoinManager::Init(const GameData* saved) {
    StopRoutines();
    remainEvent.Clear();
    coinRemain_ = 0;
    totalCoin = saved ? saved->coins : 0;
    perCoinCount = saved ? saved->perCoinCount : 10;
    ClearCoins();
    constexpr int PILE = 5;
    if (saved && saved->coinsOnField > 0) CreateCoinOnPresent(std::min(saved->coinsOnField, PILE), saved->coinsOnField, {});
}

void CoinManager::ClearCoins() {
    for (auto* list : {&presentCoins_, &collectingCoins_})
        for (auto& coin : std::exchange(*list, {})) engine::Destroy(coin.Get());
}

void CoinManager::CreateCoinOnPresent(int dropCount, int coinCount, engine::Vector2 position) {
    constexpr float SCATTER = 1.2f;
    coinRemain_ += coinCount;
    if (dropCount <= 0) return;
    SoundManager::Play(DataManager::global().coinDrop);
    auto& random = engine::LooksRandom();
    for (; dropCount > 0 && coinPrefab; --dropCount) {
        engine::Object& coin = engine::Copy(*coinPrefab, &GetObject());
        coin.GetTransform().SetPosition(position);
        engine::Vector2 place = position + engine::Vector2(random.Range(-SCATTER, SCATTER), random.Range(-SCATTER, SCATTER));
        engine::MoveTo(coin.GetTransform(), place, 0.25f).SetEase(engine::Ease::OutCubic);
        presentCoins_.push_back(&coin);
    }
}

void CoinManager::CreateCoinOnPresent(engine::Vector2 position, bool isSlime) {
    CreateCoinOnPresent(5, isSlime ? perCoinCount / 3 : perCoinCount, position);
}

void CoinManager::CollectCoins() {
    if (grant_.IsRunning() || presentCoins_.empty()) return;
    engine::Vector3 purse = PanelPort::Get().CoinTarget();
    SoundManager::Play(DataManager::global().coinCollect);
    for (auto& coin : std::exchange(presentCoins_, {})) {
        engine::Tweens::Kill(coin.Get());
        // The hold belongs to the flight: it is given back also when the flight is cancelled.
        engine::MoveTo(coin->GetTransform(), purse, coinCollectTime).SetEase(engine::Ease::InQuad).OnComplete([hold = remainEvent.Take()] {});
        collectingCoins_.push_back(coin);
    }
    grant_ = Start(WaitCollection());
}

void CoinManager::Pay() {
    if (coinRemain_ == 0) return;
    // The player record counts what the battle has paid, because a continued battle may repeat its last shot.
    PaidBattle& paid = ArchiveUtil::PlayerData().metaData.paidBattle;
    const int seed = LevelManager::Instance()->SubLevelConfig().run.buffSeedRT;
    if (paid.seed != seed) paid = {seed, totalCoin};
    totalCoin += std::exchange(coinRemain_, 0);
    const int due = totalCoin - paid.coins;
    if (due <= 0) return;
    paid.coins = totalCoin;  // saved together with the coins
    ItemGroup coins;
    coins.Add(ItemType::Coin, due);
    coins.Get(true, "Get");
}

engine::Routine CoinManager::WaitCollection() {
    co_await engine::Seconds(coinCollectTime);
    Pay();
    PanelPort::Get().Tell(PanelIds::GAME_PANEL, PanelRequest::PlayCoin);
    for (auto& coin : std::exchange(collectingCoins_, {})) engine::Destroy(coin.Get());
}

}  // namespace Vantorel
