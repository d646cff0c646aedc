// The part of `SdkMgr` for crash reports: starts the crash reporter, and sends a report on every error that is logged.

#include <thread>
#include <utility>

#include "core/ServiceSettings.h"
#include "engine/Engine.h"
#include "engine/base/Log.h"
#include "engine/base/StackTrace.h"
#include "engine/system/App.h"
#include "engine/system/Threads.h"
#include "platform/analytics/LogManager.h"
#include "platform/crash/CrashHandler.h"
#include "platform/sdk/SdkMgr.h"

namespace Vantorel {

SdkMgr::~SdkMgr() { engine::RemoveLogListener(logListener_); }

void SdkMgr::InitSnagward() {
    const ServiceSettings& settings = ServiceSettings::Get();
    CrashHandler& reporter = CrashHandler::GetInstance();
    reporter.init();
    reporter.SetParam(CrashHandler::KEY_PROJECT, settings.project);
    reporter.SetParam(CrashHandler::KEY_ENGINE_VER, engine::App::ENGINE_VERSION);
    reporter.SetParam(CrashHandler::KEY_RES_VER, settings.gameId + "." + engine::App::VERSION);
    reporter.SetParam(CrashHandler::KEY_APP_KEY, ServiceSettings::Key("CRASH_APP_KEY"));
    reporter.SetParam(CrashHandler::KEY_APP_CHANNEL, settings.channel);
    reporter.SetParam(CrashHandler::KEY_ACCOUNT, "unknown");
    reporter.SetParam(CrashHandler::KEY_SERVER_NAME, settings.serverName);
    reporter.SetParam(CrashHandler::KEY_UID, "unknown");
    reporter.SetParam(CrashHandler::KEY_USER_NAME, "unknown");
    reporter.SetParam(CrashHandler::KEY_ERROR_TYPE, CrashHandler::ERRTYPE_QZ3_ERROR);

    engine::RemoveLogListener(logListener_);
    logListener_ = engine::AddLogListener([thread = std::this_thread::get_id()](const engine::LogLine& line) {
        if (line.level != engine::LogLevel::Error) return;
        std::string trace = engine::StackTrace();
        if (std::this_thread::get_id() == thread) HandleLog(line.text, trace);
        else engine::RunOnMain([text = line.text, trace] { HandleLog(text, trace); });
    });
    reporter.StartSnagward();
}

void SdkMgr::HandleLog(const std::string& text, const std::string& stackTrace) {
    static bool isReporting = false;
    if (!engine::Engine::Exists() || std::exchange(isReporting, true)) return;  // an error that the reporter itself logs is not reported
    auto* logger = LogManager::Instance();
    CrashHandler::GetInstance().PostFile({"Engine error", "", text + "\n" + stackTrace},
                                         {{"stackTrace.log", "", stackTrace}, {"ExtraInfo.log", "", logger ? logger->GetExtraInfo() : ""}},
                                         CrashHandler::ERRTYPE_QZ3_ERROR);
    isReporting = false;
}

}  // namespace Vantorel
