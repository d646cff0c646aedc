// What tools that play the game by script can read of its screens.

#include "engine/system/Probe.h"
#include "ui/game/UIManager.h"

namespace Vantorel {

AT_START = engine::RegisterProbe("panel", [] {
    const UIManager* panels = UIManager::Instance();
    return panels ? panels->GetCurrentPanel() : std::string();
});

}  // namespace Vantorel
