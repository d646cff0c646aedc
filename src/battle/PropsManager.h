// Aids that the player uses with the buttons of the battle screen.
//
// There are two families: slots (`PropRT`), paid by a free use, an advert, an item or diamonds; and the older aids (`CoinPropRT`), whose price in
// coins rises with every use.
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

/// The slot of one kind of aid, for one battle.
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
    void CheckUnlock();  ///< unlocks its feature if that is due, and starts the introduction of it
    /// Returns true while the feature is being introduced and its use makes sense; then also makes one use free.
    bool NeedGuide();
    PropState CheckState() const;
    void TryUse();
    /// Takes over the uses of a battle that is continued.
    void Restore(const PropRT& saved);

    FIELDS(totalCnt, usedCnt, freeCnt, adCnt)

private:
    void Use();
};

/// One aid of the older family, for one battle.
struct CoinPropRT {
    bool used = false;  ///< in this round
    int useCnt = 0;     ///< in this level
    FIELDS(used, useCnt)
};

/// The state of all aids of a battle, by kind.
struct PropsRecord {
    std::array<PropRT, static_cast<size_t>(PropTypeNew::End)> slots;
    std::array<CoinPropRT, static_cast<size_t>(PropsType::End)> older;
    FIELDS(slots, older)
};

/// What one aid of the older family does, and when it can be used.
struct PropsRules {
    PropsType type;
    bool (*canUse)();
    void (*use)();
};

class PropsManager : public Singleton<PropsManager> {
public:
    void Init(const GameData* saved = nullptr);
    PropRT& GetRT(PropTypeNew type) { return now_.slots[static_cast<size_t>(type)]; }
    const PropsRecord& Record() const { return now_; }
    int UsesInBattle() const;  ///< of both families
    static int PropCost(PropTypeNew type);

    // --- The older family ---
    static constexpr PropsType KINDS[] = {PropsType::Star, PropsType::Evolution, PropsType::FinalSkill};
    static bool IsCoinProp(PropsType type) { return type == PropsType::Star || type == PropsType::DoubleBall || type == PropsType::FinalSkill; }
    /// Whether the player has used the aid before, in any battle.
    static bool GetUsed(PropsType type);
    static void SetUsed(PropsType type, bool used);
    int GetCost(PropsType type) const;
    /// Whether this chapter has the aid: `FinalSkill` needs a mechanism that it can move.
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
    void OnDestroyed() override;

private:
    void OnRoundEnd();
    void SetHighlight(PropsType type, bool active);

    PropsRecord now_;
};

}  // namespace Vantorel
