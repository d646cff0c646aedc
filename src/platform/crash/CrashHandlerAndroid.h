// The crash reporter that the game uses, a Java library for Android. On desktops, app/publisher/LocalCrashKit.h stands in for the library.
#pragma once

#include "engine/system/JavaBridge.h"
#include "platform/crash/CrashHandler.h"

namespace Vantorel {

class CrashHandlerAndroid : public CrashHandler {
public:
    static constexpr const char *KIT_CLASS = "com.keldrune.snagward.KQSnagwardKit", *ASSOCIATED_FILE_CLASS = "com.keldrune.snagward.KQAssociatedFile",
                                *LIST_CLASS = "java.util.ArrayList";

    void init() override;
    void SetParam(const std::string& name, const std::string& value) override;
    void StartSnagward() override { engine::CallJava(Kit(), "startSnagward"); }
    void PostFile(const MinorFile& main, const std::vector<MinorFile>& minors, const std::string& errorType) override;
    bool SafelyBindCondition(const std::string& key, const std::string& value) override {
        return CallSdkApiReturn<bool>("safelyBindCondition", key, value);
    }
    bool SafelyUnbindCondition(const std::string& key, const std::string& value) override {
        return CallSdkApiReturn<bool>("safelyUnbindCondition", key, value);
    }
    bool IsLastTimeCrash() override { return CallSdkApiReturn<bool>("isLastTimeCrash"); }
    bool isLastTimeAnr() override { return CallSdkApiReturn<bool>("isLastTimeAnr"); }
    void setSoParam(const std::string& key, const std::string& value) override { engine::CallJava(Kit(), "setSoParam", key, value); }
    void AddFile(const std::vector<MinorFile>& files) override;

private:
    const engine::JavaHandle& Kit();
    engine::JavaHandle FileRecord(const MinorFile& file);

    template <class Result, class... Arguments>
    Result CallSdkApiReturn(const char* name, const Arguments&... arguments) {
        log(std::string("[CrashHandler] ") + name);
        return engine::CallJava<Result>(Kit(), name, arguments...);
    }

    engine::JavaHandle kit_;
};

}  // namespace Vantorel
