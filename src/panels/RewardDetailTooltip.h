// A tooltip that lists the contents of a chest. A new tooltip is created each time that it opens. Call `Init` once for each: a second call would add
// its items to the list.
#pragma once

#include "archive/tables/ItemBuffGroup.h"
#include "engine/scene/Component.h"
#include "panels/RewardItem.h"
#include "ui/widgets/ULayoutBox.h"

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
