// Decides which badges are shown. Each check reads the player record and sets its badges in the tree (RedDotConst.h), which widgets follow by
// themselves.
//
// Checks run when the player record reports a change, and when a new day begins. Code that changes a badge's condition in another way has to call the
// check itself.
#pragma once

#include "core/Singleton.h"

namespace Vantorel {

class RedDotManager final : public PersistentSingleton<RedDotManager> {
public:
    static void CheckRedDot();  ///< updates all badges but that of the offline earnings, which is checked once a second

    static void CheckRogueBuff();  ///< updates the badges on unlocked buffs that the player hasn't looked at
    static void CheckTalent() { CheckRogueBuff(); }

    static void CheckSignin();  ///< updates the badges of both sign-in calendars; the home scene opens a calendar whose badge is new
    static void CheckActivitySignin();
    /// Updates the badge of the offline earnings. It shows while they don't grow: until the player first opens their panel, and when they are full.
    static void CheckOfflinePay();

    static void CheckTask();  ///< updates the states of all tasks, and the badges of the tasks and of the gift pack
    static void CheckFirstGiftPack();
    static void CheckRookieTask();
    static void CheckAchievement();
    static void CheckDailyTask();

    static void CheckShop() { CheckChest(); }
    static void CheckChest();

    static void CheckSkinTab();  ///< updates the badges of skins, chips and the circuit board
    static void CheckSkin();
    static void CheckChip();
    static void CheckCircuit();

    void OnFirstFrame() override;
};

}  // namespace Vantorel
