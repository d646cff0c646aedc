#include "core/ServiceSettings.h"

#include <cstdlib>

#include "core/data/HeldAsset.h"

namespace Vantorel {

REGISTER_DATA_ASSET(ServiceSettings)

const ServiceSettings& ServiceSettings::Get() { return HeldAsset<ServiceSettings>("Data/ServiceSettings"); }

std::string ServiceSettings::Key(const std::string& name) {
    const char* value = std::getenv(("VANTOREL_" + name).c_str());
    return value ? value : "";
}

}  // namespace Vantorel
