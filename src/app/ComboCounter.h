// The hits of the running shot, counted large over the field: it bumps with each, turns warmer with each level of the combo,
// and goes when the hits stop.
#pragma once

#include <vector>

#include "core/data/GlobalConfig.h"
#include "engine/canvas/Widgets.h"
#include "engine/scene/Tween.h"

namespace Vantorel {

class ComboCounter final : public engine::Component {
public:
    struct Look {
        engine::Color color;
        float size = 1;
        FIELDS(color, size)
    };
    engine::Ref<engine::CanvasText> number;
    std::vector<Look> levels;  ///< as many as the combo has

    /// After a hit.
    void Refresh();

    void OnFirstFrame() override;
    void OnDestroyed() override;
    void OnFrame() override;
    FIELDS(number, levels)

private:
    void Rise(int level);
    void Pop(float from, float seconds);
    void OnShootingEnd();
    void OnBattleStart();
    const ComboNumberConfig& Config() const;

    int level_ = 0, combo_ = 0;
    float stays_ = 0;  ///< seconds of the battle until it goes
    engine::Tween pop_;
};

}  // namespace Vantorel
