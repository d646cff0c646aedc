// The fourth tab of the home scene, with the game modes besides the main line: challenges, bonus level and endless run.
#pragma once

#include <vector>

#include "panels/BasePanel.h"
#include "panels/meta/ModeEntrance.h"

namespace Vantorel {

class FubenPanel final : public BasePanel {
public:
    std::vector<engine::Ref<ModeEntrance>> entrances;  ///< the buttons of the game modes, from top to bottom

    void OnCreated() override;
    void OnFirstFrame() override;

private:
    void Refresh();
    engine::Routine RefreshForSecond();
    void CheckGuide();
};

}  // namespace Vantorel
