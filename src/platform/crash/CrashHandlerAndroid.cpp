#include "platform/crash/CrashHandlerAndroid.h"

namespace Vantorel {

using engine::CallJava;
using engine::FindJavaClass;
using engine::JavaHandle;

const JavaHandle& CrashHandlerAndroid::Kit() {
    if (!kit_) kit_ = CallJava<JavaHandle>(FindJavaClass(KIT_CLASS), "sharedKit");
    return kit_;
}

void CrashHandlerAndroid::init() { CallJava(Kit(), "init", engine::JavaActivity()); }

void CrashHandlerAndroid::SetParam(const std::string& name, const std::string& value) {
    if (name == KEY_BRANCH) CallJava(Kit(), "setBranch", value);
    else if (name == KEY_URL) CallJava(Kit(), "setUrl", value);
    else CallJava(Kit(), "setParam", name, value);
}

JavaHandle CrashHandlerAndroid::FileRecord(const MinorFile& file) {
    constexpr std::monostate NO_FEATURE;
    return CallSdkApiReturn<JavaHandle>("initWithFile", file.minorFileName, file.minorFileContent, file.minorFilePath, NO_FEATURE);
}

void CrashHandlerAndroid::PostFile(const MinorFile& main, const std::vector<MinorFile>& minors, const std::string& errorType) {
    JavaHandle record = FileRecord(main), list = CallJava<JavaHandle>(FindJavaClass(LIST_CLASS), "new");
    for (const MinorFile& minor : minors) CallJava(list, "add", FileRecord(minor));
    CallJava(Kit(), "postFile", record, list, errorType);
}

void CrashHandlerAndroid::AddFile(const std::vector<MinorFile>& files) {
    JavaHandle list = CallJava<JavaHandle>(FindJavaClass(LIST_CLASS), "new");
    for (const MinorFile& file : files) {
        CallJava(list, "add",
                 CallJava<JavaHandle>(FindJavaClass(ASSOCIATED_FILE_CLASS), "new", file.minorFilePath, file.minorFileContent, file.minorFileName));
    }
    CallJava(Kit(), "addFiles", list);
}

}  // namespace Vantorel
