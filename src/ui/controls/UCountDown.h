// Counts seconds down to zero, or up to a total, in real time: it goes on while the game is paused, and while the machine sleeps.
//
// The title shows the time. An image and a progress bar show the time as a fraction of the total. Each second, the control raises an event to which
// its template can bind methods: "Custom1" if the shown time is short, otherwise "Custom2". Short means: at most `day`, `Hour`, `Minute` and `Second`
// together.
#pragma once

#include <functional>

#include "ui/controls/BarShape.h"
#include "ui/controls/UComponent.h"
#include "ui/controls/ValueFormat.h"

namespace Lumora {

class UProgress;

class UCountDown final : public UComponent, public ICheckedWidget {
public:
    /// An image that is filled in proportion to `CurrentSecond` / `TotalSecond`. It needs the draw type `Filled`.
    UImage* Schedule() const { return schedule_.Get(); }
    Ref<UProgress> progress;

    /// Starts counting: down from `totalSecond`, or up to it if `PositiveTiming`. No-op if `totalSecond` isn't above 0; `onFinished` isn't raised
    /// then.
    void Play(double totalSecond) { Play(positiveTiming_ ? 0 : totalSecond, totalSecond); }
    void Play(double currentSecond, double totalSecond);
    /// Shows a time, and stops counting. No-op if `currentSecond` is negative or `totalSecond` isn't above 0.
    void ResetValue(double currentSecond, double totalSecond);
    void Stop();
    double CurrentSecond() const { return currentSecond_; }
    double TotalSecond() const { return totalSecond_; }
    FAction<> onFinished;

    bool PositiveTiming() const { return positiveTiming_; }  ///< true: counts up from 0 to the total; false: counts down to 0
    void SetPositiveTiming(bool isPositive);
    bool enabledMilli = false;  ///< true: the text is updated in each frame, to show milliseconds; false: only once a second

    /// Format of the shown time: {0} days, {1} hours, {2} minutes, {3} seconds, {4} milliseconds (0 unless `enabledMilli`).
    /// {5}: the whole time in seconds, such as 90 for 1 minute 30; {6}: the total of the count in seconds; {7}: {3} + 1.
    ValueFormat formatText{"{0}天{1}时{2}分{3}秒{4}毫秒"};
    /// If set, returns the text to show; `formatText` is then ignored.
    std::function<std::string(int days, int hours, int minutes, int seconds, int milliseconds)> onGetBaseText;

    // --- Showing that the time is short ---
    /// The shown time counts as short while it isn't longer than this number of days plus `Hour`, `Minute` and `Second`. The title then has the
    /// accent colour. A change applies from the next count on.
    int day = 0;
    int Hour() const { return hour_; }
    void SetHour(int hours) { hour_ = engine::Clamp(hours, 0, 24); }
    int Minute() const { return minute_; }
    void SetMinute(int minutes) { minute_ = engine::Clamp(minutes, 0, 60); }
    int Second() const { return second_; }
    void SetSecond(int seconds) { second_ = engine::Clamp(seconds, 0, 60); }
    bool enabledColorControl = true;  ///< true: the title is `accentColor` while the shown time is short (see `day`), and `baseColor` otherwise
    engine::Color baseColor{0, 0, 0, 1}, accentColor{1, 0, 0, 1};

    void PreviewInRuntime() override;

    void FindMistakes(const Report& report) const override { formatText.ReportMistake(8, report); }

    void ListFields(engine::FieldList& list);

protected:
    void CacheInRuntime() override;
    void OnWidgetDestroy() override;
    void ClearEvent() override;

private:
    bool Begin(double currentSecond, double totalSecond);
    void Count();  ///< called in each frame while the time runs: updates what is shown, and finishes the count
    void ShowShare();
    void ShowText();

    std::string schedulePath_ = Defines::NAME_SCHEDULE;
    Ref<UImage> schedule_;
    FillRange fillRange_;
    bool positiveTiming_ = false;
    int hour_ = 0, minute_ = 0, second_ = 0;
    double currentSecond_ = 0, totalSecond_ = 0;
    double emphasisSecond_ = 0;  ///< the longest time that counts as short, as it was set when the count began
    double countedUntil_ = 0;  ///< real time at the last call of `Count`, in seconds
    double limitSecond_ = 0;  ///< the full second at which the text and the callbacks are due next
};

}  // namespace Lumora
