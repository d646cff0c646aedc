#include "core/PanelPort.h"

#include "engine/base/Statics.h"

namespace Vantorel {

namespace {
PanelPort noPanels;
PanelPort* installedPanels = &noPanels;
AT_START = engine::RegisterReset([] { installedPanels = &noPanels; });
}  // namespace

PanelPort& PanelPort::Get() { return *installedPanels; }

void PanelPort::Install(PanelPort* port) { installedPanels = port ? port : &noPanels; }

}  // namespace Vantorel
