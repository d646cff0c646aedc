// The crash reporter for desktops, a library that is called through the Java bridge. The game doesn't use it: see `CrashHandler::GetInstance`.
#pragma once

#include "engine/system/JavaBridge.h"
#include "platform/crash/CrashHandler.h"

namespace Vantorel {

class CrashHandlerWindows : public CrashHandler {
public:
    static constexpr const char* LIBRARY = "Snagward_PC3";

    void SetParam(const std::string& name, const std::string& value) override;
    void SetCrashCallback(CrashCallback callback) override;
    void StartSnagward() override;
    void SetDebugMode(bool on) override;
    void PostFile(const MinorFile& main, const std::vector<MinorFile>& minors, const std::string& errorType) override;
    bool SafelyBindCondition(const std::string& key, const std::string& value) override { return Call<bool>("safelyBindCondition", key, value); }
    bool SafelyUnbindCondition(const std::string& key, const std::string& value) override { return Call<bool>("safelyUnbindCondition", key, value); }
    bool IsLastTimeCrash() override { return Call<bool>("isLastTimeCrash"); }
    void AddFile(const std::vector<MinorFile>& files) override;

private:
    template <class Result = void, class... Arguments>
    static Result Call(const char* function, const Arguments&... arguments) {
        return engine::CallJava<Result>(engine::FindJavaClass(LIBRARY), function, arguments...);
    }
    static std::vector<engine::JavaHandle> Handles(const std::vector<MinorFile>& files);
};

}  // namespace Vantorel
