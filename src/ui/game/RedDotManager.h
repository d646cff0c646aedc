// Shows the player what waits: reads the record, and writes the tree of badges (RedDotConst.h). Widgets follow the tree by themselves.
//
// It listens to the record. Who changes what a badge tells in another way runs that check itself.
#pragma once

#include "core/Singleton.h"

namespace Vantorel {

class RedDotManager final : public PersistentSingleton<RedDotManager> {
public:
    static void CheckRedDot();  ///< all of them

    static void CheckRogueBuff();  ///< new buffs
    static void CheckTalent() { CheckRogueBuff(); }

    static void CheckSignin();  ///< both calendars
    static void CheckActivitySignin();

    static void CheckTask();  ///< the four below
    static void CheckFirstGiftPack();
    static void CheckRookieTask();
    static void CheckAchievement();
    static void CheckDailyTask();

    static void CheckShop() { CheckChest(); }
    static void CheckChest();

    static void CheckSkinTab();  ///< the three below
    static void CheckSkin();
    static void CheckChip();
    static void CheckCircuit();

    void OnFirstFrame() override;
};

}  // namespace Vantorel
