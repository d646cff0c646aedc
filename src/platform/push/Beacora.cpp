#include "platform/push/Beacora.h"

#include <memory>

#include "engine/base/Log.h"
#include "engine/base/Statics.h"
#include "platform/push/BeacoraAndroid.h"

namespace Vantorel {

static std::unique_ptr<Beacora> instance;
static const bool registered = engine::RegisterReset([] { instance.reset(); });

Beacora& Beacora::GetInstance() {
    if (!instance) instance = std::make_unique<BeacoraAndroid>();
    return *instance;
}

void Beacora::log(const std::string& msg) { engine::LogInfo("{}", msg); }

}  // namespace Vantorel
