// The log: lines of four levels, which go to the console and to listeners. `LogErrorAt` and the like put the path of an object or component in front.
// All functions may be called from any thread.
//
//     LogWarning("no sprite {}", path);
//     LogErrorAt(this, "pool is empty");
#pragma once

#include <fmt/core.h>

#include <functional>
#include <string>
#include <string_view>

#include "engine/base/Ref.h"

namespace engine {

enum class LogLevel { Debug, Information, Warning, Error };

/// What has caused a line of the log. `Log`, `Warning` and `Error` stand for ordinary calls such as `LogWarning`.
enum class LogKind { Log, Warning, Error, Assert, Exception };

struct LogLine {
    LogLevel level;
    LogKind kind;
    std::string text;  ///< begins with the path of the object or component that the line is about, if there is one
};

/// Writes one line to the log. The path of `context`, an object or component, is put in front; `context` may be null.
void WriteLog(LogLevel level, LogKind kind, const Handled* context, std::string text);

/// Calls `listener` for every line that is logged from now on, on the thread that logs it. Returns a number for `RemoveLogListener`. Lines that a
/// listener itself logs go to the console only.
int AddLogListener(std::function<void(const LogLine&)> listener);
void RemoveLogListener(int listener);
/// Sets the lowest level of lines that go to the console. Listeners get all lines, whatever their level.
void SetConsoleLevel(LogLevel level);

template <class... Args>
void LogDebug(fmt::format_string<Args...> format, Args&&... args) {
    WriteLog(LogLevel::Debug, LogKind::Log, nullptr, fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args>
void LogInfo(fmt::format_string<Args...> format, Args&&... args) {
    WriteLog(LogLevel::Information, LogKind::Log, nullptr, fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args>
void LogWarning(fmt::format_string<Args...> format, Args&&... args) {
    WriteLog(LogLevel::Warning, LogKind::Warning, nullptr, fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args>
void LogError(fmt::format_string<Args...> format, Args&&... args) {
    WriteLog(LogLevel::Error, LogKind::Error, nullptr, fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args>
void LogDebugAt(const Handled* context, fmt::format_string<Args...> format, Args&&... args) {
    WriteLog(LogLevel::Debug, LogKind::Log, context, fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args>
void LogInfoAt(const Handled* context, fmt::format_string<Args...> format, Args&&... args) {
    WriteLog(LogLevel::Information, LogKind::Log, context, fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args>
void LogWarningAt(const Handled* context, fmt::format_string<Args...> format, Args&&... args) {
    WriteLog(LogLevel::Warning, LogKind::Warning, context, fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args>
void LogErrorAt(const Handled* context, fmt::format_string<Args...> format, Args&&... args) {
    WriteLog(LogLevel::Error, LogKind::Error, context, fmt::format(format, std::forward<Args>(args)...));
}
/// Logs an exception that has ended a callback. `where` is the callback's name, `context` the object or component that it belongs to, or null.
void LogException(const Handled* context, std::string_view where, const std::exception& exception);

/// Calls `callback`. If it throws a `std::exception`, logs that with the path of `context` and returns normally.
template <class F>
void Guarded(const Handled* context, std::string_view where, F&& callback) {
    try {
        callback();
    } catch (const std::exception& exception) {
        LogException(context, where, exception);
    }
}

}  // namespace engine
