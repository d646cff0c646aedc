// Purchases in the shop, quick offline rewards, and the rewards of watched adverts.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "archive/ItemGroup.h"
#include "archive/tables/ShopItems.h"

namespace Vantorel {

class ShopManager {
public:
    /// Buys a shop item if it is not sold out and the player can pay. If `free` is true, buys it without these checks and without a price, and sets
    /// `free` to false. Returns whether the item was bought.
    static bool CheckBuyItem(const cfg::Item::ShopItem& item, bool& free);
    /// Whether the player can still buy the shop item, which has a limited stock. `showHint`: shows him a hint if it is sold out.
    static bool CheckLimit(const cfg::Item::ShopItem& item, bool showHint);
    /// Whether the player can pay the price. True if the price is an advert. `showHint`: shows him a hint if he can't pay.
    static bool CheckPrice(const ItemGroup& price, bool showHint);
    /// Adds a purchase to the event counters and reports it to analytics. `sold`: the goods that the player got, with their price.
    static void LogBuy(const cfg::Item::ShopItem& item, const cfg::Item::ShopGroup& sold);

    // --- Quick offline reward: what some hours of absence would pay, immediately, for stamina or an advert ---
    static ItemBuffGroup QuickPay();  ///< what the next quick offline reward contains
    static int QuickPaysLeft();  ///< how many quick offline rewards the player can still get; the limit is for the whole game, not for a day
    /// Gives the player a quick offline reward (the reward of some hours, without the wait), and shows it to him. Does nothing if he can't get one
    /// any more: check `QuickPaysLeft` before you take the price.
    static void GetQuickPay();

    /// Not used by the game. Logs the offline rewards of several lengths of absence, then gives the player the reward of 22 hours, and a quick one if
    /// he has the stamina for it.
    static void AfkTest();
};

/// What the player gets for a watched advert.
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

/// Delivers orders to the player. An order is the reward for a watched advert. The server lists it until the game reports that it was delivered. The
/// player record contains the order numbers of delivered orders, so that none is delivered twice.
class PaymentUtil {
public:
    /// Returns the numbers of the delivered orders, so that the server can remove them from its list. Empty as long as the server lacks the latest
    /// player record: if that got lost, the orders would have to be delivered again.
    static std::vector<std::string> Delivered();
    /// Gives the player the rewards for watched adverts that a reply of the server lists, each only once. Returns how many were new. `content`: the
    /// reply's text. `told`: the order numbers that the request contained (`Delivered`); the player record forgets those that the server no longer
    /// lists.
    static int DealWithPayment(std::string_view content, const std::vector<std::string>& told = {});
    /// Gives the player the reward for one watched advert. `message`: details of the reward, such as the id of the shop item. Returns the items that
    /// the caller still has to show to the player, if any.
    static ItemBuffGroup DealWithReward(RewardType type, const std::string& message);
};

}  // namespace Vantorel
