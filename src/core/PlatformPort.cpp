#include "core/PlatformPort.h"

#include "engine/base/Statics.h"

namespace Vantorel {

namespace {
PlatformPort none;
PlatformPort* installed = &none;
const bool registered = engine::RegisterReset([] { installed = &none; });
}  // namespace

PlatformPort& PlatformPort::Get() { return *installed; }

void PlatformPort::Install(PlatformPort* port) { installed = port ? port : &none; }

}  // namespace Vantorel
