#include "battle/CoinManager.h"

#include <algorithm>

#include "archive/ItemGroup.h"
#include "archive/SaveUtil.h"
#include "archive/SoundManager.h"
#include "battle/GameData.h"
#include "core/PanelPort.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"
#include "engine/base/Random.h"
#include "engine/scene/Tween.h"
#include "engine/system/Preferences.h"

namespace Vantorel {

REGISTER_COMPONENT(CoinManager)

// The battle is saved only when a turn begins. If the game is closed after a shot, the continued battle repeats this shot. So that its coins aren't
// paid twice, the device saves with each payment how many coins the battle has paid.
static int PaidInBattle() { return engine::Preferences::GetInt(SaveConst::keyBattleCoins); }
static void SetPaidInBattle(int coins) {
    engine::Preferences::Set(SaveConst::keyBattleCoins, coins);
    engine::Preferences::Save();
}

void CoinManager::Init(const GameData* saved) {
    StopRoutines();
    remainEvent.Renew();
    coinRemain_ = 0;
    totalCoin = saved ? saved->coins : 0;
    SetPaidInBattle(saved ? std::max(totalCoin, PaidInBattle()) : 0);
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
    totalCoin += std::exchange(coinRemain_, 0);
    const int due = totalCoin - PaidInBattle();
    if (due <= 0) return;
    ItemGroup coins;
    coins.Add(ItemType::Coin, due);
    coins.Get(true, "Get");
    SetPaidInBattle(totalCoin);
}

engine::Routine CoinManager::WaitCollection() {
    co_await engine::Seconds(coinCollectTime);
    Pay();
    PanelPort::Get().Tell(PanelIds::GAME_PANEL, PanelRequest::PlayCoin);
    for (auto& coin : std::exchange(collectingCoins_, {})) engine::Destroy(coin.Get());
}

}  // namespace Vantorel
