// The trusted clock; and functions to leave a battle, restart it, or continue one that was left.
//
// Everything that opens, refreshes or ends by time asks the trusted clock, so that changing the device's clock gains a player nothing. After the
// start of the game the clock continues from the last time in the player record, until `SetServerTime` sets it.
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
    static engine::CalendarDate Now();  ///< the trusted time in the device's time zone
    /// Returns the start of the next UTC day, 00:00, in UTC seconds.
    static int64_t UtcNextDay();
    /// Returns a seed for random draws that is the same during a whole UTC day.
    static int DailySeed();
    /// Sets the trusted clock: to the server's time, or to the device's if the game has no server. Also corrects times in the player record
    /// that are later than that. Times before the game's release are ignored: they come from a device that has lost the date.
    static void SetServerTime(int seconds);
    static constexpr int RELEASE = 1767225600;  ///< when the game was released: 1 January 2026, in UTC seconds
    /// Whether the trusted clock has been set by `SetServerTime`.
    static bool IsTold();
    /// Sets the trusted clock to the last time in the player record, from which it goes on until `SetServerTime` is called.
    static void GoOnFrom(const Vantorel::PlayerData& record);

    // --- Device clock: can be changed by the player, so use it for new records and rank queries only ---
    static int GetUnsafeUtcSecondTimestamp();
    static int64_t GetUnsafeUtcMilliTimestamp();

    static engine::CalendarDate UtcSecondTimestamp2Date(int timestamp);
    static engine::CalendarDate UtcMilliTimestamp2Date(int64_t timestamp);
    /// Whether a new local day has begun since `oldTime`; false if `oldTime` is in the future.
    static bool CheckNewDay(int oldTime);
    static bool CheckNewWeek(int oldTime);  ///< whether seven days have passed since `oldTime`, or a new month has begun
    static bool CheckNewMonth(int oldTime);
    /// Returns the number of UTC midnights between two times.
    static int BetweenDays(int from, int to) { return to / DAY - from / DAY; }
    static int CountDown(int finalTime) { return finalTime - GetUtcSecondTimestamp(); }  ///< seconds until `finalTime`
    /// Returns the milliseconds of the device clock, 0 to 999, as a seed for random goods.
    static int LocalMillisecond();

    // --- Leaving, restarting and reviving in the running battle ---
    static void BackToMenu();
    static void Restart();
    static void Revive();

    // --- Continuing a battle that was left ---
    /// Loads the battle that was running when the game was closed. It costs no stamina again.
    static void Resume();
    /// Whether the battle that starts now has to load its saved state. Returns true only once after each call of `Resume`.
    static bool TakeResume();
};

}  // namespace Vantorel
