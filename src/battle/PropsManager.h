// Aids that the player fires from buttons of the battle screen.
//
// Two families: slots, paid by a free use, an advert, an item or diamonds; and older ones with coin prices that rise with every use.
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

/// The slot of one kind for one battle.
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
    void CheckUnlock();  ///< opens its feature if that is due, and begins to introduce it
    /// While the feature is being introduced, and the moment suits: then one use is free.
    bool NeedGuide();
    PropState CheckState() const;
    void TryUse();
    /// In a battle that was left.
    void GoOn(const PropRT& left);

    FIELDS(totalCnt, usedCnt, freeCnt, adCnt)

private:
    void Use();
};

/// One of the older family, for one battle.
struct CoinPropRT {
    bool used = false;  ///< in this round
    int useCnt = 0;     ///< in this level
    FIELDS(used, useCnt)
};

/// How the aids of a battle stand, by kind.
struct PropsRecord {
    std::array<PropRT, static_cast<size_t>(PropTypeNew::End)> slots;
    std::array<CoinPropRT, static_cast<size_t>(PropsType::End)> older;
    FIELDS(slots, older)
};

/// How one of the older family differs from the others.
struct PropsRules {
    PropsType type;
    bool (*canUse)();
    void (*use)();
};

class PropsManager : public Singleton<PropsManager> {
public:
    void Init(const GameData* left = nullptr);
    PropRT& GetRT(PropTypeNew type) { return now_.slots[static_cast<size_t>(type)]; }
    const PropsRecord& Record() const { return now_; }
    int UsesInBattle() const;  ///< of both families
    static int PropCost(PropTypeNew type);

    // --- The older family ---
    static constexpr PropsType KINDS[] = {PropsType::Star, PropsType::Evolution, PropsType::FinalSkill};
    static bool IsCoinProp(PropsType type) { return type == PropsType::Star || type == PropsType::DoubleBall || type == PropsType::FinalSkill; }
    /// The player knows it already.
    static bool GetUsed(PropsType type);
    static void SetUsed(PropsType type, bool used);
    int GetCost(PropsType type) const;
    /// Not in a chapter without the mechanism that it moves.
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
