// Parts of the designers' settings: a number that can depend on the state of the volley (`ValueMaker`), the correction of balls that would otherwise
// rebound endlessly (`DisturbanceMaker`), and what the player keeps for the next level (`InheritMaker`).
#pragma once

#include <vector>

#include "engine/base/Math.h"

namespace Vantorel {

struct ValueMaker {
    float rawValue = 0, ballCountFactor = 0, ballRemainFactor = 0, brickNumFactor = 0, comboNumFactor = 0, killNumFactor = 0, flyTimeFactor = 0,
          multiFactor = 0;

    float GetValue(int ballCount, int ballRemain, int brickNum, int comboNum, int killNum, int flyTime) const;
    float Value() const { return rawValue; }
    ValueMaker operator+(const ValueMaker& other) const;

    /// Tells the reader of content files that a plain number can stand for the whole record. The number becomes `rawValue`, the other fields stay 0.
    static constexpr bool IS_WRAPPER = true;
    FIELDS(rawValue, ballCountFactor, ballRemainFactor, brickNumFactor, comboNumFactor, killNumFactor, flyTimeFactor, multiFactor)
};

struct DurationMaker {
    int firstHitDuration = 0;
    bool refreshDuration = false;
    FIELDS(firstHitDuration, refreshDuration)
};

/// A direction in which balls would rebound endlessly, for example horizontally.
struct DisturbancePair {
    engine::Vector3 direction;
    float TH_Angle = 0;  ///< largest angle to `direction`, in degrees, at which a ball counts as flying in this direction
    FIELDS(direction, TH_Angle)
};

struct DisturbanceMaker {
    /// Frees balls that would fly to and fro for ever. After this number of collisions, each further one turns the ball a little, until it no longer
    /// flies in one of the directions that `attributes` lists. Star balls may collide twice as often.
    int TH_CollisionCount = 0;
    float angleMin = 0, angleMax = 0;
    std::vector<DisturbancePair> attributes;
    FIELDS(TH_CollisionCount, angleMin, angleMax, attributes)
};

struct InheritMaker {
    bool ballCount = false, coinCount = false, elements = false, hp = false, skill = false;
    FIELDS(ballCount, coinCount, elements, hp, skill)
};

}  // namespace Vantorel
