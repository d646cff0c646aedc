#include "platform/crash/CrashHandlerWindows.h"

namespace Vantorel {

using engine::JavaHandle;

void CrashHandlerWindows::SetParam(const std::string& name, const std::string& value) {
    log("[CrashHandler] SetParam " + name + (name == KEY_APP_KEY ? "" : " " + value));
    if (name == KEY_URL) Call("setUrl", value);
    else if (name == KEY_BRANCH) Call("setBranch", value);
    else Call("setParam", name, value);
}

void CrashHandlerWindows::SetCrashCallback(CrashCallback callback) {
    log("[CrashHandler] SetCrashCallback");
    Call("setCrashCallback", reinterpret_cast<const void*>(callback));
}

void CrashHandlerWindows::StartSnagward() {
    log("[CrashHandler] StartSnagward");
    Call("startSnagward");
}

void CrashHandlerWindows::SetDebugMode(bool on) {
    log(std::string("[CrashHandler] SetDebugMode ") + (on ? "True" : "False"));
    Call("setDebugMode", on);
}

std::vector<JavaHandle> CrashHandlerWindows::Handles(const std::vector<MinorFile>& files) {
    std::vector<JavaHandle> handles;
    for (const MinorFile& file : files)
        handles.push_back(Call<JavaHandle>("initWithFile", file.minorFileName, file.minorFileContent, file.minorFilePath));
    return handles;
}

void CrashHandlerWindows::PostFile(const MinorFile& main, const std::vector<MinorFile>& minors, const std::string& errorType) {
    JavaHandle record = Handles({main}).front();
    Call("postFileEx", record, Handles(minors), static_cast<int32_t>(minors.size()), errorType);
}

void CrashHandlerWindows::AddFile(const std::vector<MinorFile>& files) { Call("addFiles", Handles(files), static_cast<int32_t>(files.size())); }

}  // namespace Vantorel
