// The framework's log, which writes as much as `UIConfig::logLevel` allows, and its stopwatches.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/base/Enum.h"
#include "engine/base/Ref.h"

namespace Lumora {

/// Importance of a log message. `UIConfig::logLevel` is the lowest importance that is written; if it is `None`, all messages are. Errors are always
/// written.
enum class ELogType { None = 0, Info = 1, Log = 2, Warning = 4, Error = 8 };
ENUM_NAMES(ELogType, None, Info, Log, Warning, Error)

class QDebug {
public:
    /// Logs a message, unless `UIConfig::logLevel` is higher than `Info`. If `context` isn't null, the line also names the path of that object.
    static void Info(std::string_view message, const engine::Handled* context = nullptr);
    static void Log(std::string_view message, const engine::Handled* context = nullptr);
    static void LogWarning(std::string_view message, const engine::Handled* context = nullptr);
    static void LogError(std::string_view message, const engine::Handled* context = nullptr);

    /// Starts a stopwatch. Stopwatches can be nested: `EndWatch` stops the one that was started last, and logs how long it ran.
    static void StartWatch(std::string title);
    static void EndWatch();

    /// A hook for a profiler: called by `BeginFixedPointSample`, which does nothing else. May be null.
    static std::function<void(const engine::Handled* target, std::string_view title, std::string_view desc)> onBeginFixedPointSample;
    static std::function<void()> onEndFixedPointSample;
    static void BeginFixedPointSample(const engine::Handled* target, std::string_view title, std::string_view desc);
    static void EndFixedPointSample();
};

}  // namespace Lumora
