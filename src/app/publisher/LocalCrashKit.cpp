#include "app/publisher/LocalCrashKit.h"

#include <filesystem>
#include <utility>

#include "engine/system/Files.h"
#include "platform/crash/CrashHandler.h"
#include "platform/download/HashUtils.h"

namespace Vantorel {

using engine::JavaHandle;
using engine::JavaValue;

static constexpr const char *FOLDER = "reports", *RUNNING = "reports/running";

struct LocalCrashKit::File final : engine::JavaObject {
    std::string name, content;
    JavaValue Call(std::string_view, const std::vector<JavaValue>&) override { return {}; }
};

JavaValue LocalList::Call(std::string_view method, const std::vector<JavaValue>& arguments) {
    if (method == "new") return std::make_shared<LocalList>();
    if (method == "add") items_.push_back(std::get<JavaHandle>(arguments.at(0)));
    return {};
}

void LocalCrashKit::OnEnd() {
    if (std::exchange(isStarted_, false)) static_cast<void>(engine::DeleteFile(RUNNING));
}

JavaValue LocalCrashKit::Call(std::string_view method, const std::vector<JavaValue>& arguments) {
    auto text = [&](size_t place) { return std::get<std::string>(arguments.at(place)); };
    if (method == "sharedKit") return shared_from_this();
    if (method == "setParam" && text(0) != CrashHandler::KEY_APP_KEY) parameters_[text(0)] = text(1);
    if (method == "startSnagward") Start();
    if (method == "isLastTimeCrash") return hasCrashed_;
    if (method == "isLastTimeAnr") return false;
    if (method == "initWithFile") {
        auto file = std::make_shared<File>();
        file->name = text(0);
        file->content = text(1);
        return file;
    }
    if (method == "postFile") Post(std::get<JavaHandle>(arguments.at(0)), std::get<JavaHandle>(arguments.at(1)));
    return {};
}

void LocalCrashKit::Start() {
    isStarted_ = true;
    hasCrashed_ = engine::FileExists(engine::FileRoot::Data, RUNNING);
    static_cast<void>(engine::WriteSafely(RUNNING, ""));
}

void LocalCrashKit::Post(const JavaHandle& main, const JavaHandle& minors) const {
    const File& report = dynamic_cast<const File&>(*main);
    std::string text;
    for (const auto& [name, value] : parameters_) text += name + ": " + value + "\n";
    text += "\n" + report.content + "\n";
    for (const JavaHandle& minor : dynamic_cast<const LocalList&>(*minors).Items()) {
        const File& file = dynamic_cast<const File&>(*minor);
        text += "\n=== " + file.name + " ===\n" + file.content + "\n";
    }
    Md5 digest;
    digest.Add(report.content.substr(0, report.content.find('\n')));  // only the error's message, without its call stack
    static_cast<void>(engine::WriteSafely(std::string(FOLDER) + "/" + digest.Text() + ".txt", text));

    constexpr size_t MOST = 20;
    namespace fs = std::filesystem;
    const fs::path folder = engine::FilePath(engine::FileRoot::Data, FOLDER);
    if (fs::is_symlink(folder)) return;  // if the data folder came from somebody else, the link may lead to the player's own texts
    std::multimap<fs::file_time_type, fs::path> byAge;
    for (const auto& entry : fs::directory_iterator(folder))
        if (entry.path().extension() == ".txt") byAge.emplace(entry.last_write_time(), entry.path());
    for (; byAge.size() > MOST; byAge.erase(byAge.begin())) fs::remove(byAge.begin()->second);
}

}  // namespace Vantorel
