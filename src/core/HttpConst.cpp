#include "core/HttpConst.h"

#include <fmt/core.h>

#include "core/ServiceSettings.h"
#include "engine/base/Random.h"
#include "engine/base/Statics.h"
#include "engine/system/Http.h"

namespace Vantorel {

AT_START = engine::RegisterReset([] { HttpConst::ip.clear(); });

int HttpConst::GetRandomPort() { return engine::LooksRandom().Range(52000, 52040); }  // must not change the random numbers of the game's rules
int HttpConst::GetServerId() { return ServiceSettings::Get().serverId; }
const std::string& HttpConst::GetServerName() { return ServiceSettings::Get().serverName; }
std::string HttpConst::Url(std::string_view path, int port) {
    return fmt::format("{}://{}:{}/{}", engine::IsThisMachine(ip) ? "http" : "https", ip, port, path);
}

}  // namespace Vantorel
