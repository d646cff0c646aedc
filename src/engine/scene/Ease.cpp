#include <cmath>

#include "engine/scene/Tween.h"

namespace engine {

namespace {

// Each family has one function, for its "in" ease. "Out" is that function mirrored, and "in-out" joins both.
float Quad(float t) { return t * t; }
float Cubic(float t) { return t * t * t; }
float Quart(float t) { return t * t * t * t; }
float Quint(float t) { return t * t * t * t * t; }
float Sine(float t) { return 1 - std::cos(t * PI / 2); }
float Expo(float t) { return t <= 0 ? 0 : std::pow(2.0f, 10 * (t - 1)); }
float Circ(float t) { return 1 - std::sqrt(std::max(0.0f, 1 - t * t)); }
float Back(float t) { return t * t * (2.70158f * t - 1.70158f); }
float WideBack(float t) { return t * t * (3.5949095f * t - 2.5949095f); }  // overshoot x 1.525 for the half of in-out

float Swing(float t, float period) {
    if (t <= 0 || t >= 1) return t;
    return -std::pow(2.0f, 10 * (t - 1)) * std::sin((t - 1 - period / 4) * 2 * PI / period);
}
float Elastic(float t) { return Swing(t, 0.3f); }
float WideElastic(float t) { return Swing(t, 0.45f); }

float Bounce(float t) {
    t = 1 - t;
    if (t < 1 / 2.75f) return 1 - 7.5625f * t * t;
    float middle = t < 2 / 2.75f ? 1.5f : t < 2.5f / 2.75f ? 2.25f : 2.625f;
    float height = t < 2 / 2.75f ? 0.75f : t < 2.5f / 2.75f ? 0.9375f : 0.984375f;
    t -= middle / 2.75f;
    return 1 - (7.5625f * t * t + height);
}

using Family = float (*)(float);
struct Families {
    Family whole, half;
};
constexpr Families FAMILIES[] = {{Sine, Sine}, {Quad, Quad}, {Cubic, Cubic},         {Quart, Quart},   {Quint, Quint},
                                 {Expo, Expo}, {Circ, Circ}, {Elastic, WideElastic}, {Back, WideBack}, {Bounce, Bounce}};

/// One flash there and back: the end value half way, the start value at the end.
float FlashOnce(float t) { return 1 - std::abs(2 * t - 1); }

}  // namespace

float Evaluate(Ease ease, float t) {
    if (t <= 0) return 0;
    if (t >= 1) return ease < Ease::Flash ? 1 : 0;  // exactly, without the rounding errors of the formulas below
    if (ease == Ease::Unset) ease = Ease::OutQuad;
    if (ease == Ease::Linear) return t;
    if (ease >= Ease::Flash) {
        if (ease == Ease::InFlash) t = Quad(t);
        if (ease == Ease::OutFlash) t = 1 - Quad(1 - t);
        if (ease == Ease::InOutFlash) t = t < 0.5f ? Quad(2 * t) / 2 : 1 - Quad(2 - 2 * t) / 2;
        return FlashOnce(t);
    }
    int index = static_cast<int>(ease) - static_cast<int>(Ease::InSine);
    const Families& family = FAMILIES[index / 3];
    switch (index % 3) {
        case 0: return family.whole(t);
        case 1: return 1 - family.whole(1 - t);
        default: return t < 0.5f ? family.half(2 * t) / 2 : 1 - family.half(2 - 2 * t) / 2;
    }
}

}  // namespace engine
