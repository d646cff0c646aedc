#include "core/GameUtil.h"

#include <cmath>

#include "archive/ArchiveUtil.h"
#include "engine/base/Statics.h"
#include "engine/scene/Time.h"
#include "engine/system/Probe.h"

namespace Vantorel {

namespace {

constexpr int64_t DAY = 86400;

int startTime = 0;  // the trusted time when the app started
bool isStarted = false, hasServerTime = false;
const bool registered = engine::RegisterReset([] {
    startTime = 0;
    isStarted = hasServerTime = false;
});

const bool probe = engine::RegisterProbe("date", [] { return GameUtil::UtcNow().Text("yyyy-MM-dd"); });

int StartTime() {
    if (!isStarted) ArchiveUtil::PlayerData();  // starts the clock
    return startTime;
}

}  // namespace

void GameUtil::StartClock(int seconds) {
    isStarted = true;
    if (!hasServerTime) startTime = seconds;
}

void GameUtil::SetServerTime(int seconds) {
    if (seconds < 1) return;
    isStarted = hasServerTime = true;
    startTime = seconds - static_cast<int>(engine::Time::Real());
}

int GameUtil::GetUtcSecondTimestamp() { return StartTime() + static_cast<int>(engine::Time::Real()); }
int64_t GameUtil::GetUtcMilliTimestamp() { return int64_t{StartTime()} * 1000 + static_cast<int64_t>(engine::Time::Real() * 1000); }
engine::CalendarDate GameUtil::UtcNow() { return engine::CalendarDate::FromSeconds(GetUtcSecondTimestamp()); }
engine::CalendarDate GameUtil::Now() { return UtcSecondTimestamp2Date(GetUtcSecondTimestamp()); }
int64_t GameUtil::UtcNextDay() { return (GetUtcSecondTimestamp() / DAY + 1) * DAY; }

int GameUtil::DailySeed() {
    constexpr int64_t SECONDS_FROM_YEAR_1 = 62135596800, TICKS_PER_SECOND = 10000000;
    return static_cast<int>(static_cast<uint32_t>((UtcNextDay() + SECONDS_FROM_YEAR_1) * TICKS_PER_SECOND));
}

int GameUtil::GetUnsafeUtcSecondTimestamp() { return static_cast<int>(std::nearbyint(engine::Time::DeviceUtc())); }
int64_t GameUtil::GetUnsafeUtcMilliTimestamp() { return static_cast<int64_t>(std::nearbyint(engine::Time::DeviceUtc() * 1000)); }

engine::CalendarDate GameUtil::UtcSecondTimestamp2Date(int timestamp) {
    return engine::CalendarDate::FromSeconds(timestamp, engine::Time::ZoneOffset());
}
engine::CalendarDate GameUtil::UtcMilliTimestamp2Date(int64_t timestamp) {
    return engine::CalendarDate::FromSeconds(timestamp / 1000, engine::Time::ZoneOffset());
}

int GameUtil::LocalMillisecond() { return static_cast<int>(GetUnsafeUtcMilliTimestamp() % 1000); }

}  // namespace Vantorel
