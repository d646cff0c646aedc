// Counts seconds down to zero, or up to a total, in real time: it goes on while the game pauses and while the machine sleeps.
//
// The title shows them, a filled picture and a bar their share. At each full second methods bound to "Custom1" run once little time is left,
// before that those bound to "Custom2".
#pragma once

#include <functional>

#include "ui/framework/controls/BarShape.h"
#include "ui/framework/controls/UComponent.h"
#include "ui/framework/controls/ValueFormat.h"

namespace Lumora {

class UProgress;

class UCountDown final : public UComponent, public ICheckedWidget {
public:
    UImage* Schedule() const { return schedule_.Get(); }
    Ref<UProgress> progress;

    void Play(double totalSecond) { Play(positiveTiming_ ? 0 : totalSecond, totalSecond); }
    void Play(double currentSecond, double totalSecond);
    /// Shows a moment, and stops there.
    void ResetValue(double currentSecond, double totalSecond);
    void Stop();
    double CurrentSecond() const { return currentSecond_; }
    double TotalSecond() const { return totalSecond_; }
    FAction<> onFinished;

    bool PositiveTiming() const { return positiveTiming_; }  ///< counts up
    void SetPositiveTiming(bool isPositive);
    bool enabledMilli = false;  ///< the text also changes between full seconds

    /// Days, hours, minutes, seconds, milliseconds, all in whole seconds, the total, seconds + 1.
    ValueFormat formatText{"{0}天{1}时{2}分{3}秒{4}毫秒"};
    std::function<std::string(int days, int hours, int minutes, int seconds, int milliseconds)> onGetBaseText;  ///< in its place

    // --- From when on little time is left ---
    int day = 0;
    int Hour() const { return hour_; }
    void SetHour(int hours) { hour_ = engine::Clamp(hours, 0, 24); }
    int Minute() const { return minute_; }
    void SetMinute(int minutes) { minute_ = engine::Clamp(minutes, 0, 60); }
    int Second() const { return second_; }
    void SetSecond(int seconds) { second_ = engine::Clamp(seconds, 0, 60); }
    bool enabledColorControl = true;  ///< the title's colour tells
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
    double countedUntil_ = 0;  ///< the moment that it shows
    double limitSecond_ = 0;  ///< the next full second
};

}  // namespace Lumora
