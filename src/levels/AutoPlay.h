// Automatic players: they find faults and measure how hard a level is. The battle calls them wherever a person would act, and reports to them what
// happens.
//
// `AutoTestGame` plays as people do: the selected level and those after it, or by a `TestPlan`. `AutoPlayGame` can't be hurt, and records how full
// the field gets.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/GameTypes.h"
#include "core/data/BuffData.h"

namespace Vantorel {

/// Folder for results and plans, below the one in which the game was started.
constexpr std::string_view AUTO_PLAY_FOLDER = "AutoPlayLog/";

/// Writes a file into `AUTO_PLAY_FOLDER`, and replaces an older one.
void WriteAutoPlayFile(const std::string& name, const std::string& text);
/// The device's local time, for names of such files.
std::string AutoPlayTime();

/// The results of one battle of `AutoTestGame`.
struct AutoPlayLog {
    int dieTime = 0;  ///< 0: never defeated, 1: revived, 2: defeated for good
    bool victory = false;
    std::string endBuffs;  ///< ids of the picked buffs: "201|14"
    int endRound = 0;
    int totalDamage = 0, totalCombo = 0;  ///< damage and combo of all rounds together
    int maxDamage = 0, maxCombo = 0;      ///< the same of the round with the most damage
    float totalBrickCnt = 0;              ///< bricks on the field, summed over all moves of the field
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

    // --- Which levels it plays ---
    /// Selects a level, and changes the player's record: he has won all levels before it.
    static void SelectLevel(LevelType type, int index);
    /// Reads a `TestPlan` from a workbook; from then on it plays by that. Throws if the file can't be read.
    static void ReadExcel(const std::string& file);
    /// Starts the first battle: of the plan, or else of the selected level.
    static void InitAutoTest();
    /// Starts the next battle. After a plan's last one it opens the menu and ends the automatic play.
    static void LoadLevel();
    static AutoPlayLog& CurrentLog();

    // --- How it plays ---
    /// Aims, right before the turn shoots.
    static void SimulateAim();
    /// Returns the offered buff that it picks; null: none.
    static const BuffData* Choose(const std::vector<BuffData>& offer);

    // --- Called by the battle ---
    static void OnFieldMoved();
    static void OnRoundEnd();
    static void OnRevive() { CurrentLog().dieTime = 1; }
    static void OnBattleEnd(bool hasWon);

private:
    friend class AutoPlayGame;
    /// The best shot of a sweep; straight up if no shot is worth anything.
    struct Found {
        float angle = 0;
        int score = 0;
    };
    static Found BestAngle();
};

class AutoPlayGame {
public:
    /// How full the field was, summed over all battles of a level.
    struct AutoPlayLog {
        int playTime = 0;  ///< battles
        int playRound = 0;
        int dieTime = 0;  ///< bricks that would have hurt the player
        int totalBrickCnt = 0, maxBrickCnt = 0;
        int lowBrickCnt = 0, maxLowBrickCnt = 0;  ///< bricks in the last three rows
    };

    /// Switches it on or off. Each time that it is switched on, it begins a new file.
    static void AutoPlay(bool isOn);
    static bool IsAuto();
    static AutoPlayLog& CurrentLog();

    /// Aims at the best angle that a sweep finds.
    static void FindBestPos();

    static void OnFieldMoved();
    static void OnLevelStart();
};

/// Whether an automatic player is active, so that nobody presses anything.
inline bool PlaysByItself() { return AutoTestGame::isAuto || AutoPlayGame::IsAuto(); }

}  // namespace Vantorel
