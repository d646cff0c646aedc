// The trusted clock; and functions to leave a battle, restart it, or continue a saved one.
//
// Everything that opens, refreshes or ends by time asks the trusted clock, so that a player gains nothing by changing the device's clock. When the
// game starts, the trusted clock continues from the last time that the player record contains, until `SetServerTime` sets it.
#pragma once

#include <cstdint>

#include "core/Durations.h"
#include "engine/base/Calendar.h"

namespace Vantorel {

struct PlayerData;

class GameUtil {
public:
    // --- Trusted clock, UTC ---
    static int GetUtcSecondTimestamp();
    static int64_t GetUtcMilliTimestamp();
    static engine::CalendarDate UtcNow();
    static engine::CalendarDate Now();  ///< the current date and time in the device's time zone
    /// Returns the start of the next UTC day, 00:00, in UTC seconds.
    static int64_t UtcNextDay();
    /// Returns a seed for random numbers, which stays the same until the next UTC day.
    static int DailySeed();
    /// Sets the trusted clock: to the server's time, or to the device's time if the game has no server. `seconds`: UTC; a time before the game's
    /// release is ignored. Also corrects impossible times in the player record.
    static void SetServerTime(int seconds);
    static constexpr int RELEASE = 1767225600;  ///< when the game was released: 1 January 2026, in UTC seconds
    /// Whether the trusted clock has been set by `SetServerTime`.
    static bool IsTold();
    /// Starts the trusted clock at the last time that the player record contains. This holds until `SetServerTime` is called.
    static void GoOnFrom(const Vantorel::PlayerData& record);

    // --- Device clock: can be changed by the player, so use it for new records and rank queries only ---
    static int GetUnsafeUtcSecondTimestamp();
    static int64_t GetUnsafeUtcMilliTimestamp();

    // --- Dates and countdowns ---
    static engine::CalendarDate UtcSecondTimestamp2Date(int timestamp);
    static engine::CalendarDate UtcMilliTimestamp2Date(int64_t timestamp);
    /// Whether a new day has begun since `oldTime` (UTC seconds) in the device's time zone; false if `oldTime` is in the future.
    static bool CheckNewDay(int oldTime);
    static bool CheckNewWeek(int oldTime);  ///< whether `oldTime` is at least seven calendar days ago, or in an earlier month
    static bool CheckNewMonth(int oldTime);
    /// Returns the number of UTC midnights between two times in UTC seconds.
    static int BetweenDays(int from, int to) { return to / DAY - from / DAY; }
    static int CountDown(int finalTime) { return finalTime - GetUtcSecondTimestamp(); }  ///< seconds until `finalTime`
    /// Returns the milliseconds of the current second on the device clock, 0 to 999. Used as a seed for random goods.
    static int LocalMillisecond();

    // --- Leaving, restarting and reviving in the running battle ---
    static void BackToMenu();
    static void Restart();
    static void Revive();

    // --- Continuing a battle that was left ---
    /// Continues the saved battle: selects its level and loads the scene of battles. It costs no stamina again. A no-op if no battle was saved.
    static void Resume();
    /// Whether the battle that is starting has to load its saved state. Returns true only once after each call of `Resume`.
    static bool TakeResume();
};

}  // namespace Vantorel
