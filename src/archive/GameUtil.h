// The trusted clock, which every time-gated feature asks, the ways out of a running battle, and the way back into one that was left.
//
// The device's clock is not asked for that: changing it gains nothing. Until somebody tells the time the clock goes on from the last
// moment that the player's record knows.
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
    static engine::CalendarDate Now();  ///< local
    /// 00:00 of the next UTC day, in seconds.
    static int64_t UtcNextDay();
    /// The same for a whole UTC day.
    static int DailySeed();
    /// Tells the time, from the server, or without one from the device. Moments from before the game's release are no time: a flat
    /// battery forgets the date. What the record has from later than now is healed.
    static void SetServerTime(int seconds);
    static constexpr int RELEASE = 1767225600;  ///< 1 January 2026
    static bool IsTold();
    /// Until then.
    static void GoOnFrom(const Vantorel::PlayerData& record);

    // --- Device clock: for new records and rank queries only ---
    static int GetUnsafeUtcSecondTimestamp();
    static int64_t GetUnsafeUtcMilliTimestamp();

    static engine::CalendarDate UtcSecondTimestamp2Date(int timestamp);
    static engine::CalendarDate UtcMilliTimestamp2Date(int64_t timestamp);
    // Whether a local day, week or month has begun since. A stamp later than now is never an earlier one.
    static bool CheckNewDay(int oldTime);
    static bool CheckNewWeek(int oldTime);
    static bool CheckNewMonth(int oldTime);
    /// UTC midnights between two stamps.
    static int BetweenDays(int from, int to) { return to / DAY - from / DAY; }
    static int CountDown(int finalTime) { return finalTime - GetUtcSecondTimestamp(); }
    /// 0 to 999: seeds of random goods.
    static int LocalMillisecond();

    // --- Out of the battle ---
    static void BackToMenu();
    static void Restart();
    static void Revive();

    // --- Back into it ---
    /// Loads the battle that was left when the game was closed. It costs nothing: that was paid.
    static void Resume();
    /// Whether the battle that begins now is that one; true once.
    static bool TakeResume();
};

}  // namespace Vantorel
