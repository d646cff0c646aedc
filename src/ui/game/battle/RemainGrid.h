// What is left to do where a level is not won by rounds alone: toys to send to bed, by kind.
#pragma once

#include <map>

#include "ui/framework/controls/UComponent.h"
#include "ui/framework/core/FWidgetTemplate.h"
#include "ui/game/PortWidget.h"

namespace Vantorel {

class RemainGrid final : public PortWidget {
public:
    RemainGrid() : PortWidget(PanelIds::REMAIN_GRID) {}

    Lumora::FWidgetTemplate remainTemplate;  ///< a cell: an icon and a title
    engine::Ref<Lumora::UWidget> bg;         ///< what the cells stand on

    /// At the start of a battle, and when a boss or the thief has entered.
    void Init();
    void SetAlpha(float alpha) { bg->SetRenderOpacity(alpha); }
    void EnterIdle() { SetAlpha(1); }
    void ExitIdle() { SetAlpha(0.4f); }

    void OnFirstFrame() override;
    void OnDestroyed() override;
    void OnRequest(PanelRequest request) override;
    FIELDS(remainTemplate, bg)

private:
    struct Cell {
        engine::Ref<Lumora::UComponent> widget;
        int count = 0;
        bool isShaking = false;
    };
    void RefreshContent(BrickType kind);
    void Celebrate(BrickType kind);

    std::map<BrickType, Cell> remainBricks_;
};

}  // namespace Vantorel
