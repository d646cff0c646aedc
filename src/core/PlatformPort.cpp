#include "core/PlatformPort.h"

#include "core/Statics.h"

namespace Vantorel {

namespace {
PlatformPort none;
PlatformPort* installed = &none;
const bool registered = RegisterReset([] { installed = &none; });
}  // namespace

PlatformPort& PlatformPort::Get() { return *installed; }

void PlatformPort::Install(PlatformPort* port) { installed = port ? port : &none; }

}  // namespace Vantorel
