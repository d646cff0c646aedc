#include "ui/core/QDebug.h"

#include <chrono>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Statics.h"
#include "ui/core/UIConfig.h"

namespace Lumora {

std::function<void(const engine::Handled*, std::string_view, std::string_view)> QDebug::onBeginFixedPointSample;
std::function<void()> QDebug::onEndFixedPointSample;

namespace {

using Clock = std::chrono::steady_clock;
struct Watch {
    std::string title;
    Clock::time_point start;
};
std::vector<Watch> watches;
AT_START = engine::RegisterReset([] {
    watches.clear();
    QDebug::onBeginFixedPointSample = nullptr;
    QDebug::onEndFixedPointSample = nullptr;
});

bool IsWritten(ELogType type) { return UIConfig::Instance().logLevel <= type; }

}  // namespace

void QDebug::Info(std::string_view message, const engine::Handled* context) {
    if (IsWritten(ELogType::Info)) engine::LogInfoAt(context, "{}", message);
}
void QDebug::Log(std::string_view message, const engine::Handled* context) {
    if (IsWritten(ELogType::Log)) engine::LogInfoAt(context, "{}", message);
}
void QDebug::LogWarning(std::string_view message, const engine::Handled* context) {
    if (IsWritten(ELogType::Warning)) engine::LogWarningAt(context, "{}", message);
}
void QDebug::LogError(std::string_view message, const engine::Handled* context) { engine::LogErrorAt(context, "{}", message); }

void QDebug::StartWatch(std::string title) { watches.push_back({std::move(title), Clock::now()}); }

void QDebug::EndWatch() {
    if (watches.empty()) return;
    Clock::duration took = Clock::now() - watches.back().start;
    engine::LogInfo("Ticks({}): {}ms({})", watches.back().title, std::chrono::duration_cast<std::chrono::milliseconds>(took).count(), took.count());
    watches.pop_back();
}

void QDebug::BeginFixedPointSample(const engine::Handled* target, std::string_view title, std::string_view desc) {
    if (onBeginFixedPointSample) onBeginFixedPointSample(target, title, desc);
}
void QDebug::EndFixedPointSample() {
    if (onEndFixedPointSample) onEndFixedPointSample();
}

}  // namespace Lumora
