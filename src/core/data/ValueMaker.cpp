#include "core/data/ValueMaker.h"

namespace Vantorel {

float ValueMaker::GetValue(int ballCount, int ballRemain, int brickNum, int comboNum, int killNum, int flyTime) const {
    return (rawValue + ballRemainFactor * static_cast<float>(ballRemain) + ballCountFactor * static_cast<float>(ballCount) +
            brickNumFactor * static_cast<float>(brickNum) + killNumFactor * static_cast<float>(killNum) +
            comboNumFactor * static_cast<float>(comboNum) + flyTimeFactor * static_cast<float>(flyTime)) *
           (multiFactor + 1);
}

ValueMaker ValueMaker::operator+(const ValueMaker& o) const {
    return {rawValue + o.rawValue,
            ballCountFactor + o.ballCountFactor,
            ballRemainFactor + o.ballRemainFactor,
            brickNumFactor + o.brickNumFactor,
            comboNumFactor + o.comboNumFactor,
            killNumFactor + o.killNumFactor,
            flyTimeFactor + o.flyTimeFactor,
            multiFactor + o.multiFactor};
}

}  // namespace Vantorel
