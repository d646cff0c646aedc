// A number that pops up, rises and fades, as for damage or healing. `Spawn` shows one.
//
// Numbers are reused: there is a pool for each template, and a number returns to its pool when its time is over. Numbers move in scaled time unless
// `ignoresSlowMotion` is set, and nothing in the game waits for them.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Curve.h"
#include "engine/scene/Object.h"

namespace engine {

class Template;
class TextRenderer;

class FloatingNumber final : public Component {
public:
    float seconds = 0.45f;
    float rise = 0.32f;  ///< how far the number rises in all, in units
    float spread = 0.15f;  ///< maximum distance that the number drifts to a random side, in units
    Curve scale, opacity;  ///< change of scale and opacity from the beginning (0) to the end (1) of the number's life; empty: constant

    /// Shows a number in the world, made from the template `looks`. Numbers with a higher `order` cover those with a lower one.
    static FloatingNumber& Spawn(const Template& looks, const std::string& text, Vector3 position, float scale = 1, int order = 0);
    /// Creates numbers in advance, until the pool of this template has `count` of them, so that `Spawn` costs less later.
    static void Prewarm(const Template& looks, int count);
    static void DropPools();
    /// Hides the number before its time is over. Does nothing if it has already ended.
    void End();
    /// An id that the caller of `Spawn` may set, to mark which object the number belongs to. Numbers are reused: if you keep one, check that the id
    /// is still the same before you call `End`.
    int32_t about = 0;
    bool ignoresSlowMotion = false;  ///< the number moves in unscaled time, but a pause still stops it; `Spawn` sets it to false

    void OnFrame() override;

    FIELDS(seconds, rise, spread, scale, opacity)

private:
    void Begin(const std::string& text, Vector3 position, float size, int order);
    void Show(float share);

    int32_t pool_ = 0;
    float age_ = 0, size_ = 1;
    Vector3 start_, way_;
    Ref<TextRenderer> text_;
};

}  // namespace engine
