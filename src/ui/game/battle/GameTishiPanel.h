// The banner over the field that announces a boss, a bonus level or a challenge, or praises a shot. It holds the turn while it is shown, so that no
// new bricks come.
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
    engine::Ref<Lumora::UText> line;  ///< the text of banners that have no picture

    void OnCreated() override;
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;

private:
    Lumora::UComponent* BannerOf(TishiType type) const;
    engine::Routine HideAfter(float seconds);

    engine::RoutineHandle hiding_;
};

}  // namespace Vantorel
