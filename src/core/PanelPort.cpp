#include "core/PanelPort.h"

#include "engine/base/Statics.h"

namespace Vantorel {

namespace {
PanelPort none;
PanelPort* installed = &none;
const bool registered = engine::RegisterReset([] { installed = &none; });
}  // namespace

PanelPort& PanelPort::Get() { return *installed; }

void PanelPort::Install(PanelPort* port) { installed = port ? port : &none; }

}  // namespace Vantorel
