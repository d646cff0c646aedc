// How far the level has come: its rounds and, from the boss on, the health it has lost. Marks stand at the rounds that bring many
// bricks.
#pragma once

#include <vector>

#include "engine/canvas/RectTransform.h"
#include "engine/canvas/Widgets.h"
#include "engine/scene/Tween.h"

namespace Vantorel {

class ProgressBar final : public engine::Component {
public:
    engine::Ref<engine::CanvasImage> fill;
    engine::Ref<engine::Object> walker;
    engine::Ref<engine::Object> goal, boss;  ///< one of them stands at the end
    std::vector<engine::Ref<engine::Object>> marks;

    /// At the start of a battle and after each turn.
    void Refresh();

    FIELDS(fill, walker, goal, boss, marks)

private:
    float Progress();
    void PlaceMarks();
    void Show(float share);

    float bossHealth_ = 0;  ///< the most it ever had
    float shown_ = 0;
    engine::Tween move_;
};

}  // namespace Vantorel
