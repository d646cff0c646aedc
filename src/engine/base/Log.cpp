#include "engine/base/Log.h"

#include <cstdio>
#include <exception>
#include <mutex>
#include <utility>
#include <vector>

namespace engine {

namespace {

struct Listener {
    int number;
    std::function<void(const LogLine&)> hear;
};

std::recursive_mutex logLock;  // workers log too
std::vector<Listener> listeners;
int lastListener = 0;
bool isTelling = false;
LogLevel consoleLevel = LogLevel::Information;

constexpr const char* LEVEL_NAMES[] = {"debug", "info", "warning", "error"};

}  // namespace

void WriteLog(LogLevel level, LogKind kind, const Handled* context, std::string text) {
    std::string name = context ? context->LogName() : std::string();
    LogLine line{level, kind, name.empty() ? std::move(text) : name + ": " + text};

    std::scoped_lock guard(logLock);
    if (level >= consoleLevel) std::fprintf(stderr, "%s: %s\n", LEVEL_NAMES[static_cast<int>(level)], line.text.c_str());
    if (isTelling) return;
    isTelling = true;
    auto told = listeners;  // a listener may remove itself
    for (const Listener& listener : told) Guarded(nullptr, "log listener", [&] { listener.hear(line); });
    isTelling = false;
}

int AddLogListener(std::function<void(const LogLine&)> listener) {
    std::scoped_lock guard(logLock);
    listeners.push_back({++lastListener, std::move(listener)});
    return lastListener;
}

void RemoveLogListener(int listener) {
    std::scoped_lock guard(logLock);
    std::erase_if(listeners, [listener](const Listener& candidate) { return candidate.number == listener; });
}

void SetConsoleLevel(LogLevel level) {
    std::scoped_lock guard(logLock);
    consoleLevel = level;
}

void LogException(const Handled* context, std::string_view where, const std::exception& exception) {
    WriteLog(LogLevel::Error, LogKind::Exception, context, fmt::format("{} failed: {}", where, exception.what()));
}

}  // namespace engine
