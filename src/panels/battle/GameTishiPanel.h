// The banner over the field that announces a boss, a bonus level, a challenge, a round with many bricks or the last rounds, or praises a shot. New
// bricks, and panels that open by themselves, wait until it has disappeared.
#pragma once

#include "core/RemainEvent.h"
#include "core/data/SpecialEvent.h"
#include "engine/scene/Routine.h"
#include "panels/BasePanel.h"
#include "ui/controls/UComponent.h"

namespace Vantorel {

class GameTishiPanel final : public BasePanel {
public:
    engine::Ref<Lumora::UComponent> boss, bonus, challenge, nice;
    engine::Ref<Lumora::UComponent> line;  ///< the banner of all announcements that have no picture, such as the one for the last rounds

    void OnCreated() override;
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;
    /// `PanelRequest::Hide` hides an announcement that has no picture. Bosses and praise stay.
    void OnRequest(PanelRequest request) override;

private:
    Lumora::UComponent& BannerOf(TishiType type) const;
    engine::Routine HideAfter(float seconds);

    engine::RoutineHandle hiding_;
};

}  // namespace Vantorel
