// Numbers that pop up, rise and fade: damage, healing. Each template keeps a pool of its own and takes its numbers back by
// itself. They run on scaled time and are never counted as pending work.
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
    float spread = 0.15f;   ///< to the sides, at random
    Curve scale, opacity;   ///< over its life, 0 to 1; empty: constant

    /// Shows one; `order` sorts numbers among themselves.
    static FloatingNumber& Spawn(const Template& looks, const std::string& text, Vector3 position, float scale = 1, int order = 0);
    /// Fills the template's pool.
    static void Prewarm(const Template& looks, int count);
    static void DropPools();
    /// Gone at once. Ending an ended one does nothing.
    void End();
    int32_t about = 0;  ///< whose it is: the same object may soon tell of something else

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
