#include "platform/push/Beacora.h"

#include <memory>

#include "engine/base/Log.h"
#include "engine/base/Statics.h"
#include "platform/push/BeacoraAndroid.h"

namespace Vantorel {

static std::unique_ptr<Beacora> beacora;
AT_START = engine::RegisterReset([] { beacora.reset(); });

Beacora& Beacora::GetInstance() {
    if (!beacora) beacora = std::make_unique<BeacoraAndroid>();
    return *beacora;
}

void Beacora::log(const std::string& msg) { engine::LogInfo("{}", msg); }

}  // namespace Vantorel
