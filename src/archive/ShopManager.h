// Buying in the shop, for items or for a watched advert.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "archive/ItemGroup.h"
#include "archive/tables/ShopItems.h"

namespace Vantorel {

class ShopManager {
public:
    /// `free`: no checks, nothing to pay; false after the purchase. Returns whether anything was bought.
    static bool CheckBuyItem(const cfg::Item::ShopItem& item, bool& free);
    static bool CheckLimit(const cfg::Item::ShopItem& item, bool showHint);
    static bool CheckPrice(const ItemGroup& price, bool showHint);
    /// `sold`: the goods as they were given. By now the slot may have drawn others.
    static void LogBuy(const cfg::Item::ShopItem& item, const cfg::Item::ShopGroup& sold);

    // --- A few hours of night pay at once, for stamina or for an advert ---
    static ItemBuffGroup QuickPay();
    static int QuickPaysLeft();
    /// It has been paid for. Nothing beyond the last one.
    static void GetQuickPay();

    /// For developers: tells what offline times pay, then pays a long one, and a quick one if there is stamina for it.
    static void AfkTest();
};

/// What a watched advert pays.
enum class RewardType : int32_t {
    None = 0,
    Items,
    SigninDouble,
    Upgrade,
    Revive,
    NormalEgg,
    RareEgg,
    UpgradeCircuit,
    AfkQuickReward,
    Account,
};
ENUM_NAMES(RewardType, None, Items, SigninDouble, Upgrade, Revive, NormalEgg, RareEgg, UpgradeCircuit, AfkQuickReward, Account)

/// Orders that the server holds for the player. It lists each of them until it hears that it was delivered; the record knows which were, so
/// that each pays once.
class PaymentUtil {
public:
    /// Numbers of delivered orders for the server to forget: those that its own copy of the record knows, too.
    static std::vector<std::string> Delivered();
    /// The server's reply to a question that told it of those. Returns how many orders were new.
    static int DealWithPayment(std::string_view content, const std::vector<std::string>& told = {});
    /// `message`: what the screen gave the advert on its way. Returns what was given and not shown yet.
    static ItemBuffGroup DealWithReward(RewardType type, const std::string& message);
};

}  // namespace Vantorel
