// Counts seconds down to zero, or up to a total, in real time: it goes on while the game is paused, and while the machine sleeps.
//
// The title shows the time, a filled picture and a bar its share of the total. At each full second the callbacks bound to "Custom1" are invoked if
// little time is left, those bound to "Custom2" if not.
#pragma once

#include <functional>

#include "ui/framework/controls/BarShape.h"
#include "ui/framework/controls/UComponent.h"
#include "ui/framework/controls/ValueFormat.h"

namespace Lumora {

class UProgress;

class UCountDown final : public UComponent, public ICheckedWidget {
public:
    UImage* Schedule() const { return schedule_.Get(); }  ///< a filled picture that shows the share of the total
    Ref<UProgress> progress;

    void Play(double totalSecond) { Play(positiveTiming_ ? 0 : totalSecond, totalSecond); }
    void Play(double currentSecond, double totalSecond);
    /// Shows a time, without counting on.
    void ResetValue(double currentSecond, double totalSecond);
    void Stop();
    double CurrentSecond() const { return currentSecond_; }
    double TotalSecond() const { return totalSecond_; }
    FAction<> onFinished;

    bool PositiveTiming() const { return positiveTiming_; }  ///< counts up
    void SetPositiveTiming(bool isPositive);
    bool enabledMilli = false;  ///< the text also changes between full seconds

    /// The values, from {0} on: days, hours, minutes, seconds, milliseconds, the whole time in seconds, the total in seconds, and {3} + 1.
    ValueFormat formatText{"{0}天{1}时{2}分{3}秒{4}毫秒"};
    std::function<std::string(int days, int hours, int minutes, int seconds, int milliseconds)> onGetBaseText;  ///< replaces `formatText`

    // --- How much time counts as little: the sum of these ---
    int day = 0;
    int Hour() const { return hour_; }
    void SetHour(int hours) { hour_ = engine::Clamp(hours, 0, 24); }
    int Minute() const { return minute_; }
    void SetMinute(int minutes) { minute_ = engine::Clamp(minutes, 0, 60); }
    int Second() const { return second_; }
    void SetSecond(int seconds) { second_ = engine::Clamp(seconds, 0, 60); }
    bool enabledColorControl = true;  ///< the title has the accent colour when little time is left, else the base colour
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
    void Count();  ///< in each frame
    double EmphasisSeconds() const;
    void ShowShare();
    void ShowText();

    std::string schedulePath_ = Defines::NAME_SCHEDULE;
    Ref<UImage> schedule_;
    FillRange fillRange_;
    bool positiveTiming_ = false;
    int hour_ = 0, minute_ = 0, second_ = 0;
    double currentSecond_ = 0, totalSecond_ = 0;
    double countedUntil_ = 0;  ///< the real time of the last count
    double limitSecond_ = 0;  ///< the next full second to be reported
};

}  // namespace Lumora
