// The bar of the level's progress. It fills with the rounds and, once the boss has come, with the health that the boss has lost. Marks stand at the
// rounds that bring many bricks.
#pragma once

#include <map>

#include "engine/scene/Tween.h"
#include "panels/PortWidget.h"
#include "ui/core/FWidgetTemplate.h"
#include "ui/drawables/UImage.h"
#include "ui/widgets/UWidget.h"

namespace Vantorel {

class ProcessSlider final : public PortWidget {
public:
    ProcessSlider() : PortWidget(PanelIds::PROGRESS_SLIDER) {}

    engine::Ref<Lumora::UWidget> fillOne, fillTwo;  ///< the bar's filling: `fillOne` in levels without a boss, `fillTwo` in others
    engine::Ref<Lumora::UWidget> placeIcon;        ///< the marker at the end of the bar's filling
    engine::Ref<Lumora::UWidget> goalIcon;  ///< icon at the end of the bar in levels without a boss
    engine::Ref<Lumora::UImage> bossIcon;   ///< the boss's face at the end of the bar, in levels with a boss
    Lumora::FWidgetTemplate lotTemplate;           ///< template of the marks at the rounds that bring many bricks
    engine::Ref<engine::Object> lotParent;

    void Init();
    /// Moves the bar to the present progress. Called at the end of each turn.
    void UpdateSlider();
    float Shown() const { return shown_; }  ///< the shown progress, from 0 to 1

    void OnFirstFrame() override { Init(); }
    void OnRequest(PanelRequest request) override;
    FIELDS(fillOne, fillTwo, placeIcon, goalIcon, bossIcon, lotTemplate, lotParent)

private:
    /// Shows the parts of the bar for a level with or without a boss. In bonus levels, and in levels that are won by destroying certain bricks, hides
    /// the bar and returns false.
    bool CheckMode();
    float GetProcessWithBoss();
    void Show(float share);
    void AddMarks();
    void RefreshMarks();

    /// The marks at coming rounds that bring many bricks, by the number of the round. The tutorial's rounds don't count.
    std::map<int, engine::Ref<Lumora::UWidget>> lotIcons_;
    float shown_ = 0;
    float bossTotal_ = 0;  ///< the boss's full health, in hit points
    engine::Tween move_;
};

}  // namespace Vantorel
