#include "platform/sdk/SdkQz3.h"

#include <memory>

#include "engine/base/Log.h"
#include "engine/base/Statics.h"
#include "platform/sdk/SdkQz3Android.h"

namespace Vantorel {

static std::unique_ptr<SdkQz3> kit;
AT_START = engine::RegisterReset([] { kit.reset(); });

SdkQz3& SdkQz3::inst() {
    if (!kit) kit = std::make_unique<SdkQz3Android>();
    return *kit;
}

void SdkQz3::log(const std::string& text) { engine::LogInfo("{}", text); }

}  // namespace Vantorel
