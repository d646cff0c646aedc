#include "archive/GameUtil.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <string>
#include <utility>

#include "archive/ArchiveUtil.h"
#include "archive/SceneController.h"
#include "core/Durations.h"
#include "core/EventConst.h"
#include "core/PlatformPort.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/Statics.h"
#include "engine/scene/Time.h"
#include "engine/system/Probe.h"

namespace Vantorel {

namespace {

/// The trusted time at which the app was started, in UTC seconds. `told` is computed from `SetServerTime`, `fromRecord` from the last time in the
/// player record.
struct Beginning {
    std::optional<int> told, fromRecord;
} beginning;
AT_START = engine::RegisterReset([] { beginning = {}; });

AT_START = engine::RegisterProbe("date", [] { return GameUtil::UtcNow().Text("yyyy-MM-dd"); });

int SinceStart() { return static_cast<int>(engine::Time::Real()); }

int StartTime() {
    if (beginning.told) return *beginning.told;
    return beginning.fromRecord ? *beginning.fromRecord : GameUtil::GetUnsafeUtcSecondTimestamp() - SinceStart();  // a new player has no record yet
}

}  // namespace

void GameUtil::SetServerTime(int seconds) {
    if (seconds < RELEASE) return;
    beginning.told = seconds - SinceStart();
    ArchiveUtil::OnTimeTold();
}

bool GameUtil::IsTold() { return beginning.told.has_value(); }

void GameUtil::GoOnFrom(const Vantorel::PlayerData& record) {
    beginning.fromRecord = std::max(record.sync_timestamp, record.vitality.timestamp) - SinceStart();
}

int GameUtil::GetUtcSecondTimestamp() { return StartTime() + SinceStart(); }
int64_t GameUtil::GetUtcMilliTimestamp() { return int64_t{StartTime()} * 1000 + static_cast<int64_t>(engine::Time::Real() * 1000); }
engine::CalendarDate GameUtil::UtcNow() { return engine::CalendarDate::FromSeconds(GetUtcSecondTimestamp()); }
engine::CalendarDate GameUtil::Now() { return UtcSecondTimestamp2Date(GetUtcSecondTimestamp()); }
int64_t GameUtil::UtcNextDay() { return (GetUtcSecondTimestamp() / DAY + int64_t{1}) * DAY; }

int GameUtil::DailySeed() {
    constexpr int64_t SECONDS_FROM_YEAR_1 = 62135596800, TICKS_PER_SECOND = 10000000;
    return static_cast<int>(static_cast<uint32_t>((UtcNextDay() + SECONDS_FROM_YEAR_1) * TICKS_PER_SECOND));
}

int GameUtil::GetUnsafeUtcSecondTimestamp() { return static_cast<int>(std::nearbyint(engine::Time::DeviceUtc())); }
int64_t GameUtil::GetUnsafeUtcMilliTimestamp() { return static_cast<int64_t>(std::nearbyint(engine::Time::DeviceUtc() * 1000)); }

engine::CalendarDate GameUtil::UtcSecondTimestamp2Date(int timestamp) {
    return engine::CalendarDate::FromSeconds(timestamp, engine::Time::ZoneOffset(timestamp));
}
engine::CalendarDate GameUtil::UtcMilliTimestamp2Date(int64_t timestamp) {
    return engine::CalendarDate::FromSeconds(timestamp / 1000, engine::Time::ZoneOffset(timestamp / 1000));
}

int GameUtil::LocalMillisecond() { return static_cast<int>(GetUnsafeUtcMilliTimestamp() % 1000); }

// --- Days ---

namespace {

struct TwoDates {
    engine::CalendarDate then, now;
    bool isAhead;
};

TwoDates Dates(int oldTime) { return {GameUtil::UtcSecondTimestamp2Date(oldTime), GameUtil::Now(), oldTime > GameUtil::GetUtcSecondTimestamp()}; }

bool IsLaterMonth(const TwoDates& dates) { return std::pair(dates.then.year, dates.then.month) < std::pair(dates.now.year, dates.now.month); }

}  // namespace

bool GameUtil::CheckNewMonth(int oldTime) {
    TwoDates dates = Dates(oldTime);
    return !dates.isAhead && IsLaterMonth(dates);
}
bool GameUtil::CheckNewDay(int oldTime) {
    TwoDates dates = Dates(oldTime);
    return !dates.isAhead && (IsLaterMonth(dates) || dates.then.day < dates.now.day);
}
bool GameUtil::CheckNewWeek(int oldTime) {
    TwoDates dates = Dates(oldTime);
    return !dates.isAhead && (IsLaterMonth(dates) || dates.now.day - dates.then.day > 6);
}

// --- Leaving, restarting and reviving in the running battle ---

void GameUtil::BackToMenu() {
    ArchiveUtil::ClearGameData();
    PlatformPort::Get().LogBattleFinish(GameState::Back);  // first: the report describes the running battle
    EventCenter::EventTrigger(LEAVE_BATTLE);
    SceneController::LoadSceneForName("MenuScene", 0.5f);
}

void GameUtil::Restart() {
    ArchiveUtil::ClearGameData();
    PlatformPort::Get().LogBattleFinish(GameState::Restart);
    EventCenter::EventTrigger(RESTART_BATTLE);
}

void GameUtil::Revive() {
    PlatformPort::Get().LogBattleFinish(GameState::Revive);
    EventCenter::EventTrigger(REVIVE_CHARACTER);
}

// --- Continuing a battle that was left ---

namespace {

/// The only field of the saved battle that is needed here. The battle itself reads the others.
struct LeftBattle {
    std::string levelName;
    FIELDS(levelName)
};

bool isResuming = false;
AT_START = engine::RegisterReset([] { isResuming = false; });

}  // namespace

void GameUtil::Resume() {
    auto text = ArchiveUtil::LoadGameData();
    if (!text) return;
    LeftBattle left;
    engine::ReadJsonText(*text, left, engine::ReadRules::REPLACE, "gamedata");
    auto level = SceneController::FindLevel(left.levelName);
    if (!level) return engine::LogError("the saved battle names the level \"{}\", which does not exist", left.levelName);
    SceneController::SelectLevel(level->first, level->second);
    isResuming = true;
    SceneController::LoadSceneForName("DemoScene", 0.5f);
}

bool GameUtil::TakeResume() { return std::exchange(isResuming, false); }

}  // namespace Vantorel
