// The list of challenge levels, with a card for each, and a button that opens their ranking.
#pragma once

#include <vector>

#include "panels/BasePanel.h"
#include "ui/controls/UButton.h"

namespace Vantorel {

class MapSelectPanel final : public BasePanel {
public:
    engine::Ref<Lumora::UButton> rankButton, backButton;
    engine::Ref<Lumora::UComponent> entrancePrefab;  ///< hidden card that is copied for each challenge level
    std::vector<engine::Ref<Lumora::UComponent>> entrances;

    void OnCreated() override;
    void OnFirstFrame() override;

private:
    void InitLevels();
    void OnRankClick(Lumora::UContent*, Lumora::FPointerEventData&);
};

}  // namespace Vantorel
