// Purchases in the shop, quick offline rewards, and everything that watched adverts pay.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "archive/ItemGroup.h"
#include "archive/tables/ShopItems.h"

namespace Vantorel {

class ShopManager {
public:
    /// Buys a shop item if it isn't sold out and the player can pay. If `free` is true, the purchase skips these checks and costs nothing, and `free`
    /// becomes false. Returns whether the item was bought.
    static bool CheckBuyItem(const cfg::Item::ShopItem& item, bool& free);
    /// Whether the item isn't sold out. `showHint`: tells the player if it is.
    static bool CheckLimit(const cfg::Item::ShopItem& item, bool showHint);
    /// Whether the player can pay the price. `showHint`: tells him if he can't.
    static bool CheckPrice(const ItemGroup& price, bool showHint);
    /// Counts a purchase and reports it to analytics. `sold`: the goods that the player got; `item` may already offer other random goods.
    static void LogBuy(const cfg::Item::ShopItem& item, const cfg::Item::ShopGroup& sold);

    // --- Quick offline reward: what some hours of absence pay, at once, for stamina or an advert ---
    static ItemBuffGroup QuickPay();  ///< what the next quick offline reward contains
    static int QuickPaysLeft();  ///< number of quick offline rewards that the player can still get
    /// Gives a quick offline reward, if the player can still get one. The caller takes the price before.
    static void GetQuickPay();

    /// Logs the offline rewards of several lengths of absence, then gives a long one, and a quick one if the player has stamina for it. For
    /// developers.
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

/// Delivers the orders that the server keeps for the player: rewards of watched adverts. The server lists an order until it is told that it was
/// delivered. The player record contains the numbers of delivered orders, so that each pays only once.
class PaymentUtil {
public:
    /// Returns the numbers of delivered orders that the server may forget. Empty unless the server has the current record: an older copy
    /// does not contain these deliveries, and if the game returned to that copy, the orders would have to be delivered again.
    static std::vector<std::string> Delivered();
    /// Delivers the open orders of the server's reply `content`. `told`: the order numbers that the request reported as delivered. Returns how many
    /// orders were new.
    static int DealWithPayment(std::string_view content, const std::vector<std::string>& told = {});
    /// Gives what one watched advert pays. `message`: the text that the screen attached to the advert, such as the id of the shop item.
    /// Returns the items that the player was given but not shown yet.
    static ItemBuffGroup DealWithReward(RewardType type, const std::string& message);
};

}  // namespace Vantorel
