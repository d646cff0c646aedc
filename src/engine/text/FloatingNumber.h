// A number that pops up, rises and fades, as for damage or healing. `Spawn` shows one.
//
// Numbers are reused: there is a pool for each template, and a number returns to it by itself when its time is over. They move in scaled time, and
// nothing in the game waits for them.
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
    float rise = 0.32f;     ///< units, over its whole life
    float spread = 0.15f;   ///< units, at most, to a random side
    Curve scale, opacity;   ///< over its life, which goes from 0 to 1; empty: constant

    /// Shows a number. One with a higher `order` covers the others.
    static FloatingNumber& Spawn(const Template& looks, const std::string& text, Vector3 position, float scale = 1, int order = 0);
    /// Makes numbers in advance, until the template's pool has `count` of them.
    static void Prewarm(const Template& looks, int count);
    static void DropPools();
    /// Hides the number at once. Does nothing if it has already ended.
    void End();
    int32_t about = 0;  ///< set by the caller: the id of what it belongs to. Check this before you end a kept number: it may have been reused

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
