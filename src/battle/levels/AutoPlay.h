// Automatic players: they find faults and measure how hard a level is. The battle calls them wherever a person would act, and reports to them what
// happens.
//
// `AutoTestGame` plays as people do: the selected level and those after it, or by a `TestPlan`. `AutoPlayGame` only aims and shoots. It can't be
// hurt, and records how full the field gets. Switch both on to play whole levels without being hurt.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/GameTypes.h"
#include "core/data/BuffData.h"

namespace Vantorel {

/// Folder for the result files, relative to the working directory.
constexpr std::string_view AUTO_PLAY_FOLDER = "AutoPlayLog/";

/// Writes a file into `AUTO_PLAY_FOLDER`. Replaces an older file of the same name.
void WriteAutoPlayFile(const std::string& name, const std::string& text);
/// Returns the device's local time as text, for names of result files.
std::string AutoPlayTime();

/// The results of one battle of `AutoTestGame`.
struct AutoPlayLog {
    int dieTime = 0;  ///< how the battle went: 0: never defeated, 1: revived after a defeat, 2: lost
    bool victory = false;
    std::string endBuffs;  ///< ids of the buffs that were picked, such as "201|14"
    int endRound = 0;
    int totalDamage = 0, totalCombo = 0;  ///< damage and combo of all rounds of the battle
    int maxDamage = 0, maxCombo = 0;      ///< damage and combo of the round with the most damage
    /// Number of movable bricks on the field, props excluded: counted each time the bricks move down, and summed up.
    float totalBrickCnt = 0;
    int maxBrickCnt = 0;
};

class AutoTestGame {
public:
    /// `Newcomer` aims half of the volleys straight at the boss, or else at the lowest brick, and the others as `BestOfSweep`.
    enum class Aim { Up = 0, Random = 1, BestOfSweep = 5, Newcomer = 6 };
    enum class Choice { ByHand = 0, Skip = 1, Random = 2, KeepsToItsLine = 3 };

    inline static bool isAuto = false;
    inline static Aim aimMode = Aim::BestOfSweep;
    inline static float sweepStep = 2;  ///< degrees between the shots that `BestOfSweep` and `Newcomer` compare
    inline static Choice testChooseMode = Choice::Random;

    // --- Which levels it plays ---
    /// Selects a level. If it belongs to the main line, it also becomes the highest level that the player has unlocked.
    static void SelectLevel(LevelType type, int index);
    /// Reads a `TestPlan` from a workbook, which then decides the levels to play. Throws if the file can't be read.
    static void ReadExcel(const std::string& file);
    /// Starts the first battle of the test plan, whose battles run three times as fast as usual. Without a plan, starts the selected level.
    static void InitAutoTest();
    /// Starts the next battle. Without a test plan, that is the next level after a victory, else the same level again. After the plan's last battle,
    /// ends the automatic play and opens the menu.
    static void LoadLevel();
    static AutoPlayLog& CurrentLog();

    // --- How it plays ---
    /// Chooses the direction of the shot by `aimMode`. Called right before the turn shoots.
    static void SimulateAim();
    /// Returns the buff of `offer` that the automatic player picks by `testChooseMode`; null if it picks none.
    static const BuffData* Choose(const std::vector<BuffData>& offer);

    // --- Called by the battle ---
    static void OnFieldMoved();
    static void OnRoundEnd();
    static void OnRevive() { CurrentLog().dieTime = 1; }
    static void OnBattleEnd(bool hasWon);

private:
    friend class AutoPlayGame;
    /// The best of the compared shots: its angle from the vertical, in degrees, and its score. The angle is 0 if no shot scores.
    struct Found {
        float angle = 0;
        int score = 0;
    };
    static Found BestAngle();
};

class AutoPlayGame {
public:
    /// Results of all battles in one level: mainly how many bricks were on the field.
    struct AutoPlayLog {
        int playTime = 0;  ///< number of battles played
        int playRound = 0;
        int dieTime = 0;  ///< how often bricks reached the player, who can't be hurt while `AutoPlayGame` plays
        int totalBrickCnt = 0, maxBrickCnt = 0;
        /// Number of movable bricks in the last three rows, props excluded, counted each time the bricks move down: the sum, and the maximum.
        int lowBrickCnt = 0, maxLowBrickCnt = 0;
    };

    /// Switches this automatic player on or off. Each time it is switched on, it begins a new file of results, which also contains the earlier ones.
    static void AutoPlay(bool isOn);
    static bool IsAuto();
    static AutoPlayLog& CurrentLog();

    /// Compares shots at many angles, and aims at the best one.
    static void FindBestPos();

    static void OnFieldMoved();
    static void OnLevelStart();
};

/// Returns whether an automatic player is active. Then code must not wait for somebody to press a button.
inline bool PlaysByItself() { return AutoTestGame::isAuto || AutoPlayGame::IsAuto(); }

}  // namespace Vantorel
