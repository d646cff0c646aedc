// Shows how many bricks of each kind the player still has to destroy, in levels that are won by destroying certain bricks. In bonus levels it shows
// how many rounds are left.
#pragma once

#include <map>

#include "panels/PortWidget.h"
#include "ui/controls/UComponent.h"
#include "ui/core/FWidgetTemplate.h"

namespace Vantorel {

class RemainGrid final : public PortWidget {
public:
    RemainGrid() : PortWidget(PanelIds::REMAIN_GRID) {}

    Lumora::FWidgetTemplate remainTemplate;  ///< template of a cell: a kind of bricks, and how many of them the player must still destroy
    engine::Ref<Lumora::UWidget> bg;         ///< background and parent of the cells

    /// Replaces all cells: shows one for each kind of bricks that the player must destroy to win. Called at the start of a battle, and when a brick
    /// that changes this goal has entered the field, such as a boss.
    void Init();
    void SetAlpha(float alpha) { bg->SetRenderOpacity(alpha); }
    void EnterIdle() { SetAlpha(1); }
    void ExitIdle() { SetAlpha(0.4f); }

    void OnFirstFrame() override;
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
    void RefreshRound();
    Lumora::UComponent* AddCell();

    std::map<BrickType, Cell> remainBricks_;
    engine::Ref<Lumora::UComponent> remainRound_;  ///< the cell with the number of rounds that are left; null outside of bonus levels
};

}  // namespace Vantorel
