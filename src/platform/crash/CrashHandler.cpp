#include "platform/crash/CrashHandler.h"

#include <memory>

#include "engine/base/Log.h"
#include "engine/base/Statics.h"
#include "platform/crash/CrashHandlerAndroid.h"

namespace Vantorel {

static std::unique_ptr<CrashHandler> crashHandler;
AT_START = engine::RegisterReset([] { crashHandler.reset(); });

CrashHandler& CrashHandler::GetInstance() {
    if (!crashHandler) crashHandler = std::make_unique<CrashHandlerAndroid>();
    return *crashHandler;
}

void CrashHandler::log(const std::string& text) { engine::LogInfo("{}", text); }

static bool Miss(const char* operation) {
    CrashHandler::log(std::string("[CrashHandler] unimplemented ") + operation);
    return false;
}

void CrashHandler::SetParam(const std::string&, const std::string&) { Miss("SetParam"); }
void CrashHandler::SetCrashCallback(CrashCallback) { Miss("SetCrashCallback"); }
void CrashHandler::StartSnagward() { Miss("StartSnagward"); }
void CrashHandler::SetDebugMode(bool) { Miss("SetDebugMode"); }
void CrashHandler::PostFile(const MinorFile&, const std::vector<MinorFile>&, const std::string&) { Miss("PostFile"); }
bool CrashHandler::SafelyBindCondition(const std::string&, const std::string&) { return Miss("SafelyBindCondition"); }
bool CrashHandler::SafelyUnbindCondition(const std::string&, const std::string&) { return Miss("SafelyUnbindCondition"); }
bool CrashHandler::IsLastTimeCrash() { return Miss("IsLastTimeCrash"); }

}  // namespace Vantorel
