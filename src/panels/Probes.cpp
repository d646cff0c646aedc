// Values of the screens that tools can read while they play the game by a script. See engine/system/Probe.h.

#include "engine/system/Probe.h"
#include "panels/UIManager.h"

namespace Vantorel {

AT_START = engine::RegisterProbe("panel", [] {
    const UIManager* panels = UIManager::Instance();
    return panels ? panels->GetCurrentPanel() : std::string();
});

}  // namespace Vantorel
