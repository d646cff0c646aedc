// Power-ups that the player uses with the buttons of the battle screen.
//
// There are two families. Power-ups in slots (`PropRT`) cost an item or diamonds, unless a use is free. The others (`CoinPropRT`) cost coins, and
// their price rises with the first uses in a battle.
#pragma once

#include <array>
#include <memory>
#include <vector>

#include "core/GameTypes.h"
#include "core/Singleton.h"

namespace Vantorel {

struct GameData;

enum class PropState : int32_t { used = 0, free, coin, ad, prop, locked };
ENUM_NAMES(PropState, used, free, coin, ad, prop, locked)

/// The state of one power-up in the running battle: how many uses are left, and how the next one is paid.
struct PropRT {
    PropTypeNew type = PropTypeNew::None;
    int totalCnt = 2;  ///< uses left
    int usedCnt = 0;
    int freeCnt = 0, adCnt = 0;
    bool isLock = false;
    ItemType costItem = ItemType::Diamond;
    int cost = 0;

    ItemType itemType() const { return static_cast<ItemType>(500100 + static_cast<int>(type)); }
    void Init(PropTypeNew kind);
    void CheckUnlock();  ///< unlocks this power-up if the player has got far enough in the game; its tutorial is then due
    /// Returns whether the tutorial should point at this power-up now. If so, also makes the next use free.
    bool NeedGuide();
    PropState CheckState() const;
    void TryUse();
    /// Called when a saved battle is continued: copies the counts of uses from `saved`. If this power-up has made the aiming line longer, makes it
    /// longer again.
    void Restore(const PropRT& saved);

    FIELDS(totalCnt, usedCnt, freeCnt, adCnt)

private:
    void Use();
};

/// How often one of the power-ups that cost coins was used in the running battle.
struct CoinPropRT {
    bool used = false;  ///< whether the power-up was used in this round; only one use a round is possible
    int useCnt = 0;  ///< number of uses in this battle
    FIELDS(used, useCnt)
};

/// The state of all power-ups in a battle. It is saved with the battle.
struct PropsRecord {
    std::array<PropRT, static_cast<size_t>(PropTypeNew::End)> slots;  ///< state of the power-ups that cost an item or diamonds, by `PropTypeNew`
    std::array<CoinPropRT, static_cast<size_t>(PropsType::End)> older;  ///< uses of the older power-ups, which cost coins, by `PropsType`
    FIELDS(slots, older)
};

class PropsManager : public Singleton<PropsManager> {
public:
    void Init(const GameData* saved = nullptr);
    PropRT& GetRT(PropTypeNew type) { return now_.slots[static_cast<size_t>(type)]; }
    const PropsRecord& Record() const { return now_; }
    int UsesInBattle() const;  ///< returns how often the player has used any power-up in this battle
    static int PropCost(PropTypeNew type);

    // --- Power-ups that cost coins ---
    static bool IsCoinProp(PropsType type) { return type == PropsType::Star || type == PropsType::DoubleBall || type == PropsType::FinalSkill; }
    /// Returns whether the player has ever used this power-up, in any battle.
    static bool GetUsed(PropsType type);
    static void SetUsed(PropsType type, bool used);
    int GetCost(PropsType type) const;
    /// Returns whether the power-up exists in this chapter. `FinalSkill` moves a mechanism of the chapter, which not every chapter has.
    static bool IsOffered(PropsType type);
    bool CanUse(PropsType type) const;
    void Use(PropsType type);
    int currentLevelPropsCnt = 0;

    // --- Buttons of the battle screen ---
    void CheckAllButtonShow();
    void TryShowGuide(PropsType type);
    void CheckPropsHighlight();
    void ClosePropsHighlight();

    void OnFirstFrame() override;

private:
    void OnRoundEnd();
    void SetHighlight(PropsType type, bool active);

    PropsRecord now_;
};

}  // namespace Vantorel
