// The log of the classes in this folder. Each level (info, warning, error) has a hook that receives its messages. By default the hooks write to the
// engine's log; an empty hook drops the messages.
#pragma once

#include <functional>
#include <string>

#include "engine/base/Log.h"

namespace Vantorel {

struct LogUtils {
    using Hook = std::function<void(const std::string& message)>;
    inline static Hook Info = [](const std::string& message) { engine::LogInfo("{}", message); };
    inline static Hook Warning = [](const std::string& message) { engine::LogWarning("{}", message); };
    inline static Hook Error = [](const std::string& message) { engine::LogError("{}", message); };

    static void Log(const std::string& message) { Call(Info, message); }
    static void LogWarning(const std::string& message) { Call(Warning, message); }
    static void LogError(const std::string& message) { Call(Error, message); }

private:
    static void Call(const Hook& hook, const std::string& message) {
        if (hook) hook(message);
    }
};

}  // namespace Vantorel
