#include "archive/ShopManager.h"

#include <nlohmann/json.hpp>

#include "archive/ArchiveUtil.h"
#include "archive/CharacterManager.h"
#include "archive/EventRecord.h"
#include "archive/GameUtil.h"
#include "archive/PanelInfos.h"
#include "archive/SerializeUtil.h"
#include "archive/tables/Tables.h"
#include "core/Durations.h"
#include "core/Language.h"
#include "core/PlatformPort.h"
#include "engine/base/Log.h"

namespace Vantorel {

using cfg::Item::ShopGroup, cfg::Item::ShopItem;

bool ShopManager::CheckLimit(const ShopItem& item, bool showHint) {
    if (item.ArchiveData().limit > 0) return true;
    if (showHint) PanelPort::Get().OpenFlyHint(Language::LimitPurchaseTimeHint, true, 2);
    return false;
}

bool ShopManager::CheckPrice(const ItemGroup& price, bool showHint) {
    if (!price.Dict.empty() && price.Dict.begin()->first == ItemType::Ad) return true;  // the advert is the price
    if (price.IsEnough()) return true;
    if (showHint) price.ItemNotEnoughHint();
    return false;
}

bool ShopManager::CheckBuyItem(const ShopItem& item, bool& free) {
    ShopGroup final = item.GetFinalGroup();
    ItemGroup price(final.NewPrice);
    if (!free && !(CheckLimit(item, true) && CheckPrice(price, true))) return false;
    if (!free) price.Use("Use");
    final.Goods.Get("Get");
    free = false;
    LogBuy(item, final);
    item.UpdateArchiveAfterBuy();
    return true;
}

void ShopManager::LogBuy(const ShopItem& item, const ShopGroup& sold) {
    if (auto chest = ShopItem::ChestIn(item.DisplayArea)) EventRecord::OnEggOpen(*chest, 1);
    EventRecord::OnPurchase(item);
    PlatformPort::Get().LogShopPurchase(item.Id, sold);
}

void ShopManager::AfkTest() {
    constexpr int SEED = 200, QUICK_SEED = 123;
    const cfg::Item::AfkGain& gain = Tb::Inst().AfkGainTb.CurrentAfkGain();
    for (int seconds : {5 * MINUTE, 50 * MINUTE, 8 * HOUR, 16 * HOUR}) {
        ItemBuffGroup award = gain.CurrentAward(seconds, SEED);
        engine::LogInfo("after {} s offline the player gets {}", seconds, cfg::TextForm(engine::FieldsOf<ItemBuffGroup>(), &award));
    }
    gain.CurrentAward(22 * HOUR, SEED).Get("Get");
    ItemGroup cost = cfg::Item::AfkGainTb::QuickAfkCost();
    if (!cost.IsEnough()) return;
    cost.Use("Use");
    gain.QuickAward(QUICK_SEED).Get("Get");
}

// --- What adverts pay ---

namespace {

/// Pays today's sign-in reward twice if it was not claimed yet, else once more.
void DoubleSignin() {
    ArchiveUtil::SigninState state = ArchiveUtil::CanSignin();
    int day = ArchiveUtil::PlayerData().signin.days + (state.canNormalSignin ? 1 : 0);
    ItemBuffGroup reward = Tb::Inst().DaliyRewardsTb.Get(day).Rewards;
    if (state.canNormalSignin)
        for (auto& [type, count] : reward.Items) count = engine::AddInt(count, count);
    ShowReward(reward);
    reward.Get("Get");
    ArchiveUtil::Signin(day, true);
}

void ReviveCharacter() {
    // The player may have declined the offer before the reward arrived. Then the panel with the offer is closed.
    if (!PanelPort::Get().HasReviveOffer()) return;
    PanelPort::Get().CloseUI(PanelIds::ACCOUNT_PANEL);
    GameUtil::Revive();
}

void BuyEgg(const std::string& message) {
    const ShopItem& item = Tb::Inst().ShopItemTb.Get(SerializeUtil::ToNumber(message));
    item.CheckRefrshInArchive();  // the reward may arrive on a new day, before the shop was opened and has refreshed its stock
    ItemBuffGroup goods = item.GetFinalGroup().Goods;
    bool free = false, isBought = ShopManager::CheckBuyItem(item, free);
    if (isBought) ShowReward(std::move(goods), ShopItem::ChestIn(item.DisplayArea));
    PanelPort::Get().Tell(PanelIds::SHOP_PANEL, PanelRequest::Refresh);
    PanelPort::Get().Tell(PanelIds::SHOP_PANEL, PanelRequest::CheckBadges);
}

void UpgradeCircuit(const std::string& message) {
    int node = SerializeUtil::ToNumber(message);
    if (ArchiveUtil::CircuitBoard().IsUnlocked(node)) return;  // the player has paid for it by other means before the reward arrived
    ArchiveUtil::CircuitBoard().UnlockNode(node);
    bool free = false;
    if (const ShopItem* item = Tb::Inst().ShopItemTb.SelectFinalItem(DisplayAreaType::CircuitUpgradeAd)) ShopManager::CheckBuyItem(*item, free);
    PanelPort::Get().Tell(PanelIds::CIRCUIT_PANEL, PanelRequest::Refresh);
    PanelPort::Get().CloseUI(PanelIds::CIRCUIT_POPOUT_PANEL);
}

void RaiseTraining() {
    CharacterManager::RaiseAbility(UpgrageType::Normal);
    PanelPort::Get().Tell(PanelIds::TALENT_PANEL, PanelRequest::Refresh);
}

void PayAccount(const std::string& message) {
    ItemGroup bag = ItemGroup::LoadFromString(message);
    bag.Get(true, "Get");
    ShowReward(ItemBuffGroup(bag.Dict));
    PanelPort::Get().Tell(PanelIds::ACCOUNT_PANEL, PanelRequest::CloseAdButton);
}

/// Does what an advert of this type pays.
void PayFor(RewardType type, const std::string& message) {
    switch (type) {
        case RewardType::SigninDouble: return DoubleSignin();
        case RewardType::Upgrade: return RaiseTraining();
        case RewardType::Revive: return ReviveCharacter();
        case RewardType::NormalEgg:
        case RewardType::RareEgg: return BuyEgg(message);
        case RewardType::UpgradeCircuit: return UpgradeCircuit(message);
        case RewardType::AfkQuickReward: return ShopManager::GetQuickPay();
        case RewardType::Account: return PayAccount(message);
        case RewardType::Items:  // `DealWithReward` pays them
        case RewardType::None: break;
    }
    engine::LogError("RewardType({}) has not action", engine::NameOf(type));
}

}  // namespace

// --- Quick offline rewards ---

ItemBuffGroup ShopManager::QuickPay() { return Tb::Inst().AfkGainTb.CurrentAfkGain().QuickAward(ArchiveUtil::afkData().quick_seed); }
int ShopManager::QuickPaysLeft() { return Tb::Inst().Global.AfkQuickAwardLimit - ArchiveUtil::afkData().limit; }

void ShopManager::GetQuickPay() {
    ItemBuffGroup pay = QuickPay();
    if (QuickPaysLeft() <= 0 || pay.Items.empty()) return;
    ++ArchiveUtil::afkData().limit;
    pay.Get("Get");
    EventRecord::OnAfkAward(true);
    ShowReward(std::move(pay));
    PanelPort::Get().Tell(PanelIds::OFFLINE_FAST_PANEL, PanelRequest::Refresh);
}

// --- Orders ---

ItemBuffGroup PaymentUtil::DealWithReward(RewardType type, const std::string& message) {
    if (type == RewardType::Items) {
        ItemBuffGroup reward(ItemGroup::LoadFromString(message).Dict);
        reward.Get("Get");
        return reward;
    }
    PayFor(type, message);
    return {};
}

std::vector<std::string> PaymentUtil::Delivered() {
    if (!ArchiveUtil::IsInStep()) return {};
    const auto& delivered = ArchiveUtil::PlayerData().metaData.deliveredOrders;
    return {delivered.begin(), delivered.end()};
}

int PaymentUtil::DealWithPayment(std::string_view content, const std::vector<std::string>& told) {
    constexpr int ADVERT_ORDER = 2;
    engine::LogInfo("orders: {}", content);
    engine::Json reply = engine::ParseJson(content, "the server's orders");
    if (!reply.is_object() || reply.value("result", 0) != 1 || !reply.contains("payment_list")) return 0;

    const engine::Json& orders = reply["payment_list"];
    auto& delivered = ArchiveUtil::PlayerData().metaData.deliveredOrders;
    for (const std::string& number : told)
        if (!orders.contains(number)) delivered.Remove(number);  // the server does not list it any more

    int count = 0;
    ItemBuffGroup total;
    auto deliver = [&](const std::string& number, const engine::Json& order) {
        if (order.at("order_type").get<int>() != ADVERT_ORDER || !delivered.Add(number)) return;
        ++count;
        ArchiveUtil::SaveLocally(true);  // the number is saved even if the order pays nothing any more
        total.Merge(DealWithReward(static_cast<RewardType>(order.at("reward_goodscount").get<int>()), order.at("reward_goodsid").get<std::string>()));
    };
    ArchiveUtil::SaveTogether([&] {  // one save for the numbers and what the orders pay
        for (const auto& [number, order] : orders.items()) {
            try {
                deliver(number, order);
            } catch (const std::exception& problem) {
                engine::LogError("an order cannot be delivered: {}", problem.what());
            }
        }
    });
    if (!total.IsEmpty()) ShowReward(std::move(total));
    return count;
}

}  // namespace Vantorel
