// A local stand-in for the publisher's crash reporter. It writes the reports as files into the folder "reports" of the data folder: one file for each
// different error. Only the newest 20 files are kept.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/system/JavaBridge.h"

namespace Vantorel {

/// A local stand-in for the Java class "java.util.ArrayList", with only the methods that the game calls.
class LocalList final : public engine::JavaObject {
public:
    engine::JavaValue Call(std::string_view method, const std::vector<engine::JavaValue>& arguments) override;
    const std::vector<engine::JavaHandle>& Items() const { return items_; }

private:
    std::vector<engine::JavaHandle> items_;
};

class LocalCrashKit final : public engine::JavaObject, public std::enable_shared_from_this<LocalCrashKit> {
public:
    engine::JavaValue Call(std::string_view method, const std::vector<engine::JavaValue>& arguments) override;
    /// Called when the program ends normally. Deletes the file by which the next start would recognise a crash.
    void OnEnd() override;

private:
    struct File;
    void Start();
    void Post(const engine::JavaHandle& main, const engine::JavaHandle& minors) const;

    std::map<std::string, std::string> parameters_;
    bool isStarted_ = false, hasCrashed_ = false;
};

}  // namespace Vantorel
