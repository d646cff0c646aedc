// The framework's log, as loud as the configuration allows, and its stopwatches.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/base/Enum.h"
#include "engine/base/Ref.h"

namespace Lumora {

/// The least that is written. Errors always are.
enum class ELogType { None = 0, Info = 1, Log = 2, Warning = 4, Error = 8 };
ENUM_NAMES(ELogType, None, Info, Log, Warning, Error)

class QDebug {
public:
    /// The line names the context's path.
    static void Info(std::string_view message, const engine::Handled* context = nullptr);
    static void Log(std::string_view message, const engine::Handled* context = nullptr);
    static void LogWarning(std::string_view message, const engine::Handled* context = nullptr);
    static void LogError(std::string_view message, const engine::Handled* context = nullptr);

    /// Nested: the end writes how long the innermost one took.
    static void StartWatch(std::string title);
    static void EndWatch();

    /// For a sampler from outside.
    static std::function<void(const engine::Handled* target, std::string_view title, std::string_view desc)> onBeginFixedPointSample;
    static std::function<void()> onEndFixedPointSample;
    static void BeginFixedPointSample(const engine::Handled* target, std::string_view title, std::string_view desc);
    static void EndFixedPointSample();
};

}  // namespace Lumora
