// Players that play by themselves, to find faults and to say how hard a level is. The rules ask them wherever somebody would act, and tell them
// what the battle is like.
//
// `AutoTestGame` plays as people do: one battle, one after the other, or by a plan. `AutoPlayGame` cannot be hurt, and looks at how full the
// field gets.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/GameTypes.h"
#include "core/data/BuffData.h"

namespace Vantorel {

/// Below the folder in which the game was started; for results and the plan.
constexpr std::string_view AUTO_PLAY_FOLDER = "AutoPlayLog/";

/// Replaces a file there.
void WriteAutoPlayFile(const std::string& name, const std::string& text);
/// The device's local time, for names of such files.
std::string AutoPlayTime();

/// What a battle was like.
struct AutoPlayLog {
    int dieTime = 0;  ///< 0: never, 1: revived, 2: for good
    bool victory = false;
    std::string endBuffs;  ///< "201|14"
    int endRound = 0;
    int totalDamage = 0, totalCombo = 0;  ///< damage and hits of all rounds,
    int maxDamage = 0, maxCombo = 0;      ///< and of the strongest one
    float totalBrickCnt = 0;              ///< toys on the field, summed over its moves
    int maxBrickCnt = 0;
};

class AutoTestGame {
public:
    enum class Aim { Up = 0, Random = 1, BestOfSweep = 5 };
    enum class Choice { ByHand = 0, Skip = 1, Random = 2, KeepsToItsLine = 3 };

    inline static bool isAuto = false;
    inline static Aim aimMode = Aim::BestOfSweep;
    inline static float sweepStep = 2;  ///< degrees between the shots that a sweep compares
    inline static Choice testChooseMode = Choice::Random;

    // --- What is played ---
    /// For a player who has won all levels before it.
    static void SelectLevel(LevelType type, int index);
    /// From here on it plays what the workbook says. Throws when it cannot be read.
    static void ReadExcel(const std::string& file);
    /// The first battle: of the plan, or else of the selected level.
    static void InitAutoTest();
    /// The battle after this one. Behind a plan's last one comes the menu, and nothing is automatic any more.
    static void LoadLevel();
    static AutoPlayLog& CurrentLog();

    // --- How it plays ---
    /// Points the ray: the turn is about to shoot.
    static void SimulateAim();
    /// Which of the offered buffs it takes; null: none.
    static const BuffData* Choose(const std::vector<BuffData>& offer);

    // --- What the battle tells it ---
    static void OnFieldMoved();
    static void OnRoundEnd();
    static void OnRevive() { CurrentLog().dieTime = 1; }
    static void OnBattleEnd(bool hasWon);

private:
    friend class AutoPlayGame;
    /// Straight up when nothing is worth more.
    struct Found {
        float angle = 0;
        int score = 0;
    };
    static Found BestAngle();
};

class AutoPlayGame {
public:
    /// How full the fields of a level were.
    struct AutoPlayLog {
        int playTime = 0;  ///< battles
        int playRound = 0;
        int dieTime = 0;  ///< toys that would have hurt
        int totalBrickCnt = 0, maxBrickCnt = 0;
        int lowBrickCnt = 0, maxLowBrickCnt = 0;  ///< of those in the lower half
    };

    /// Each time that it is switched on it begins a file.
    static void AutoPlay(bool isOn);
    static bool IsAuto();
    static AutoPlayLog& CurrentLog();

    /// Points the ray.
    static void FindBestPos();

    static void OnFieldMoved();
    static void OnLevelStart();
};

/// Nobody will press anything.
inline bool PlaysByItself() { return AutoTestGame::isAuto || AutoPlayGame::IsAuto(); }

}  // namespace Vantorel
