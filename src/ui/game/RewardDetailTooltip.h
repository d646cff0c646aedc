// A tooltip that lists what a chest or a bundle holds. Each time it is shown it is made anew, and `Init` is called once.
#pragma once

#include "archive/tables/ItemBuffGroup.h"
#include "engine/scene/Component.h"
#include "ui/framework/widgets/ULayoutBox.h"
#include "ui/game/RewardItem.h"

namespace Vantorel {

class RewardDetailTooltip final : public engine::Component {
public:
    void Init(const ItemBuffGroup& items);

    void OnCreated() override;
    FIELDS()

private:
    engine::Ref<Lumora::ULayoutBox> layout_;
    engine::Ref<RewardItem> cell_;
};

}  // namespace Vantorel
