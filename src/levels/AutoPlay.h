// A player that plays by itself, to find faults and to say how hard a level is. While `isAuto` is on the rules ask it wherever somebody
// would act, and it writes down what the battle was like.
//
// It only aims and picks. Whoever switches it on opens the battle and answers its panels.
#pragma once

#include <string>
#include <vector>

#include "core/data/BuffData.h"

namespace Vantorel {

/// What a battle was like.
struct AutoPlayLog {
    int dieTime = 0;  ///< 0: never, 1: revived, 2: for good
    bool victory = false;
    int endRound = 0;
    int totalCombo = 0, maxCombo = 0;  ///< hits of all rounds, and of the strongest one
    float totalBrickCnt = 0;           ///< toys on the field, summed over its moves
    int maxBrickCnt = 0;
};

class AutoTestGame {
public:
    enum class Aim { Up = 0, Random = 1, BestOfSweep = 5 };
    enum class Choice { Random = 2, KeepsToItsLine = 3 };

    inline static bool isAuto = false;
    inline static Aim aimMode = Aim::BestOfSweep;
    inline static Choice chooseMode = Choice::Random;
    inline static AutoPlayLog currentLog;

    /// Points the ray: the turn is about to shoot.
    static void SimulateAim();
    /// Which of the offered buffs it takes.
    static const BuffData& Choose(const std::vector<BuffData>& offer);

    // What the battle tells it.
    static void OnFieldMoved();
    static void OnRoundEnd();

private:
    static float BestAngle();
};

}  // namespace Vantorel
