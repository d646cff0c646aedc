// The banner that announces what comes: a boss, coins, a challenge; or that a shot was nice. No new toys come while it is shown.
#pragma once

#include "core/RemainEvent.h"
#include "core/data/SpecialEvent.h"
#include "engine/scene/Routine.h"
#include "ui/framework/drawables/UText.h"
#include "ui/game/BasePanel.h"

namespace Vantorel {

class GameTishiPanel final : public BasePanel {
public:
    engine::Ref<Lumora::UComponent> boss, bonus, challenge, nice;
    engine::Ref<Lumora::UText> line;  ///< for all that have no picture

    void OnCreated() override;
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;

private:
    Lumora::UComponent* BannerOf(TishiType type) const;
    engine::Routine HideAfter(float seconds);

    engine::RoutineHandle hiding_;
};

}  // namespace Vantorel
