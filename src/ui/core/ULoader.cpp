#include "ui/core/ULoader.h"

#include <fmt/core.h>

#include "engine/base/Statics.h"

namespace Lumora {

namespace {
std::shared_ptr<ULoader> installedLoader;
AT_START = engine::RegisterReset([] { installedLoader.reset(); });
}  // namespace

ULoader& ULoader::Instance() {
    if (!installedLoader) installedLoader = std::make_shared<ULoader>();
    return *installedLoader;
}

void ULoader::SetLoader(std::shared_ptr<ULoader> loader) { installedLoader = std::move(loader); }

std::string ULoader::_GetLoadingID(const engine::Handled& source, std::string_view desc) const {
    return fmt::format("{}_{}", source.InstanceId(), desc);
}

}  // namespace Lumora
