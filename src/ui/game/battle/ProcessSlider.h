// How far the level has come: its rounds and, from the boss on, the health it has lost. Marks stand at the rounds that bring many toys.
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

    engine::Ref<Lumora::UWidget> fillOne, fillTwo;  ///< without a boss, and with one
    engine::Ref<Lumora::UWidget> placeIcon;        ///< walks along
    engine::Ref<Lumora::UWidget> goalIcon;  ///< at the end, or in its place
    engine::Ref<Lumora::UImage> bossIcon;   ///< the face of the boss
    Lumora::FWidgetTemplate lotTemplate;           ///< a mark
    engine::Ref<engine::Object> lotParent;

    void Init();
    /// At the end of each turn.
    void UpdateSlider();
    float Shown() const { return shown_; }  ///< from 0 to 1

    void OnFirstFrame() override { Init(); }
    void OnRequest(PanelRequest request) override;
    FIELDS(fillOne, fillTwo, placeIcon, goalIcon, bossIcon, lotTemplate, lotParent)

private:
    /// False: the level is won by other things than rounds, and has no bar.
    bool CheckMode();
    float GetProcessWithBoss();
    void Show(float share);
    void AddMarks();
    void RefreshMarks();

    std::map<int, engine::Ref<Lumora::UWidget>> lotIcons_;  ///< by round
    float shown_ = 0;
    float bossTotal_ = 0;  ///< the most health that it ever had
    engine::Tween move_;
};

}  // namespace Vantorel
