// The bar of the level's progress. It fills with the rounds and, once the boss has come, with the health that the boss has lost. Marks stand at the
// rounds that bring many bricks.
#pragma once

#include <map>

#include "engine/scene/Tween.h"
#include "ui/framework/core/FWidgetTemplate.h"
#include "ui/framework/drawables/UImage.h"
#include "ui/framework/widgets/UWidget.h"
#include "ui/game/PortWidget.h"

namespace Vantorel {

class ProcessSlider final : public PortWidget {
public:
    ProcessSlider() : PortWidget(PanelIds::PROGRESS_SLIDER) {}

    engine::Ref<Lumora::UWidget> fillOne, fillTwo;  ///< the filling in levels without a boss, and with one
    engine::Ref<Lumora::UWidget> placeIcon;        ///< the marker, which moves with the filling
    engine::Ref<Lumora::UWidget> goalIcon;  ///< the end of the bar in levels without a boss
    engine::Ref<Lumora::UImage> bossIcon;   ///< the end of the bar in levels with a boss: its face
    Lumora::FWidgetTemplate lotTemplate;           ///< copied for each mark
    engine::Ref<engine::Object> lotParent;

    void Init();
    /// Moves the bar to the present progress. Called at the end of each turn.
    void UpdateSlider();
    float Shown() const { return shown_; }  ///< from 0 to 1

    void OnFirstFrame() override { Init(); }
    void OnRequest(PanelRequest request) override;
    FIELDS(fillOne, fillTwo, placeIcon, goalIcon, bossIcon, lotTemplate, lotParent)

private:
    /// Shows the parts that fit the level. False if the level has no bar, because it isn't won by its rounds.
    bool CheckMode();
    float GetProcessWithBoss();
    void Show(float share);
    void AddMarks();
    void RefreshMarks();

    std::map<int, engine::Ref<Lumora::UWidget>> lotIcons_;  ///< the marks that are still ahead, by their rounds
    float shown_ = 0;
    float bossTotal_ = 0;  ///< the greatest health that the boss has had, in hit points
    engine::Tween move_;
};

}  // namespace Vantorel
