#include "core/PlatformPort.h"

#include "engine/base/Statics.h"

namespace Vantorel {

namespace {
PlatformPort noPlatform;
PlatformPort* installedPlatform = &noPlatform;
AT_START = engine::RegisterReset([] { installedPlatform = &noPlatform; });
}  // namespace

PlatformPort& PlatformPort::Get() { return *installedPlatform; }

void PlatformPort::Install(PlatformPort* port) { installedPlatform = port ? port : &noPlatform; }

}  // namespace Vantorel
