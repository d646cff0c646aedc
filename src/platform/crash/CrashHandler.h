// Interface of the crash reporter. Sets the parameters that are part of every report, and sends reports on errors, together with text files.
// Functions that a reporter doesn't support do nothing; most of them log this.
#pragma once

#include <string>
#include <vector>

namespace Vantorel {

/// A file in a crash report. Its content is either the text `minorFileContent` or the file at `minorFilePath`.
struct MinorFile {
    std::string minorFileName, minorFilePath, minorFileContent;
};

class CrashHandler {
public:
    using CrashCallback = void (*)();

    virtual ~CrashHandler() = default;
    /// Returns the crash reporter that the game uses, a `CrashHandlerAndroid`.
    static CrashHandler& GetInstance();
    static void log(const std::string& text);

    virtual void init() {}
    /// Sets a value for all later crash reports. `name`: one of the `KEY_...` constants.
    virtual void SetParam(const std::string& name, const std::string& value);
    /// Sets the function that is called after a crash. The reporter that the game uses doesn't support this.
    virtual void SetCrashCallback(CrashCallback callback);
    virtual void StartSnagward();
    virtual void SetDebugMode(bool on);
    virtual void PostFile(const MinorFile& main, const std::vector<MinorFile>& minors, const std::string& errorType);
    virtual bool SafelyBindCondition(const std::string& key, const std::string& value);
    virtual bool SafelyUnbindCondition(const std::string& key, const std::string& value);
    virtual bool IsLastTimeCrash();
    virtual void setSoParam(const std::string& /*key*/, const std::string& /*value*/) {}
    virtual bool isLastTimeAnr() { return false; }
    virtual void DebugMakeCrash() {}
    /// Adds files to the report that is sent if the game crashes.
    virtual void AddFile(const std::vector<MinorFile>& /*files*/) {}

    static constexpr const char *KEY_USER_NAME = "username", *KEY_ACCOUNT = "account", *KEY_UID = "uid", *KEY_SERVER_VER = "server_v",
                                *KEY_SERVER_NAME = "server_name", *KEY_RES_VER = "res_version", *KEY_PROJECT = "project", *KEY_OS_TYPE = "os_type",
                                *KEY_ERROR_TYPE = "error_type", *KEY_ENGINE_VER = "engine_version", *KEY_CLIENT_VER = "client_v",
                                *KEY_APP_KEY = "appkey", *KEY_APP_CHANNEL = "channel", *KEY_URL = "url", *KEY_BRANCH = "branch",
                                *KEY_TARGET = "target";
    static constexpr const char *ERRTYPE_WINDOWS_NATIVE_ERROR = "WINDOWS_NATIVE_ERROR", *ERRTYPE_SCRIPT_ERROR = "SCRIPT_ERROR",
                                *ERRTYPE_SCRIPT_WARN = "SCRIPT_WARN", *ERRTYPE_OTHER = "OTHER", *ERRTYPE_QZ3_ERROR = "QZ3_ERROR",
                                *ERRTYPE_UE_FATAL = "UE_FATAL";
};

}  // namespace Vantorel
