// The parameters of the full-screen effects in CameraPasses.h. Centres are fractions of the screen, from its lower left corner. `Advance` changes
// parameters that move by themselves. It is called in each frame in which the effect is shown.
#pragma once

#include <cmath>

#include "engine/base/Color.h"
#include "engine/base/Curve.h"
#include "engine/base/Fields.h"
#include "engine/base/Math.h"

namespace Vantorel {

struct BSCParameters {
    float brightness = 1, saturation = 1, contrast = 1;
    FIELDS(brightness, saturation, contrast)
};

/// For the opening of a battle. First the whole screen turns dark, until `covIntensity` has risen to 6. Then a round hole grows from the middle of
/// the screen and uncovers the battle: `covRatio` rises from 0 (closed) to 1 (open).
struct CovParameters {
    float covIntensity = -1, covRatio = 0, speed = 0.8f;
    bool IsOpen() const { return covRatio >= 1; }
    void Advance(float seconds) {
        constexpr float RISEN = 6;
        covIntensity = engine::Clamp(covIntensity + speed * seconds * 6, -1.0f, 10.0f);
        if (covIntensity > RISEN) covRatio = engine::Clamp01(covRatio + speed * seconds);
    }
    FIELDS(covIntensity, covRatio, speed)
};

struct TimeStopParameters {
    float circleSize = 0.25f, circleLittleSize = 0.1f;
    engine::Color edgeColor{1, 1, 1, 1};
    float edgeWidth = 0.15f, edgeIntensity = 1, centerX = 0.5f, centerY = 0.5f;
    FIELDS(circleSize, circleLittleSize, edgeColor, edgeWidth, edgeIntensity, centerX, centerY)
};

/// For ripples that run over the screen and distort the image, as after a drop has fallen into water.
struct WaveEffectParameters {
    /// Shape of a ripple that runs over the screen: its height at one point, over the seconds since it arrived there. 0.5: calm.
    engine::Curve waveform{{{0, 0.5f},
                            {0.05f, 1},
                            {0.15f, 0.1f},
                            {0.25f, 0.8f},
                            {0.35f, 0.3f},
                            {0.45f, 0.6f},
                            {0.55f, 0.4f},
                            {0.65f, 0.55f},
                            {0.75f, 0.46f},
                            {0.85f, 0.52f},
                            {0.99f, 0.5f}}};
    float refractionStrength = 0.5f;
    engine::Color waveColor{0.5f, 0.5f, 0.5f, 1};
    float reflectionStrength = 0.7f, waveSpeed = 1.25f, dropInterval = 0.5f, positionX = 0.5f, positionY = 0.5f, wave_dx = 1, wave_dy = 1,
          zoom_in = 1;
    float time = 1000;  ///< seconds since the last ripple began to run over the screen; 1000: none is visible
    float timer = 0;    ///< counts the seconds up to `dropInterval`, when the next ripple begins to run over the screen
    void Advance(float seconds) {
        timer += seconds;
        if (timer > dropInterval && dropInterval > 0) {
            timer = std::fmod(timer, dropInterval);
            time = 0;
        }
        time += seconds;
    }
    FIELDS(waveform, refractionStrength, waveColor, reflectionStrength, waveSpeed, dropInterval, positionX, positionY, wave_dx, wave_dy, zoom_in,
           time, timer)
};

struct SwitchWorldParameters {
    float s_Intensity = 20, s_Ratio = 0, s_CircleSize = 0.25f, s_CenterX = 0.5f, s_CenterY = 0.5f;
    FIELDS(s_Intensity, s_Ratio, s_CircleSize, s_CenterX, s_CenterY)
};

struct TVBrokenParameters {
    float tvSpeed = 0.1f, tvFade = 0;
    FIELDS(tvSpeed, tvFade)
};
struct TVFlashParameters {
    float tvFlash = 0;
    FIELDS(tvFlash)
};

/// For the change from chapter 1 to chapter 2: the view is visible only through a round hole, whose radius `oleRadius` shrinks by `speed` each
/// second, or grows if `speed` is negative.
struct OneLevelEndParameters {
    float oleCenterX = 0.5f, oleCenterY = 0.5f, oleRadius = 0.25f, speed = 1.5f;
    void Advance(float seconds) { oleRadius = engine::Clamp(oleRadius - seconds * speed, 0.0f, 2.5f); }
    FIELDS(oleCenterX, oleCenterY, oleRadius, speed)
};
struct TwoLevelEndParameters {
    float tleCenterX = 0.5f, tleCenterY = 0.5f, tleRadius = 0.25f, speed = 1.5f;
    void Advance(float seconds) { tleRadius = engine::Clamp(tleRadius - seconds * speed, 0.001f, 5.0f); }
    FIELDS(tleCenterX, tleCenterY, tleRadius, speed)
};
struct ThreeLevelEndParameters {
    float eleRatio = 0;
    FIELDS(eleRatio)
};
struct FourLevelStartParameters {
    float flsRatio = 0, speed = 1.5f;
    void Advance(float seconds) { flsRatio = engine::Clamp01(flsRatio + seconds * speed); }
    FIELDS(flsRatio, speed)
};

}  // namespace Vantorel
