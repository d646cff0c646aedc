#include "ui/framework/core/ULoader.h"

#include <fmt/core.h>

#include "engine/base/Statics.h"

namespace Lumora {

namespace {
std::shared_ptr<ULoader> installed;
const bool registered = engine::RegisterReset([] { installed.reset(); });
}  // namespace

ULoader& ULoader::Instance() {
    if (!installed) installed = std::make_shared<ULoader>();
    return *installed;
}

void ULoader::SetLoader(std::shared_ptr<ULoader> loader) { installed = std::move(loader); }

std::string ULoader::_GetLoadingID(const engine::Handled& source, std::string_view desc) const {
    return fmt::format("{}_{}", source.InstanceId(), desc);
}

}  // namespace Lumora
