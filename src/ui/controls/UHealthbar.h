// A health bar in layers: hit points (HP), extra points (SP), a shield, and behind them a trail (FX) of what was just lost.
//
// With `ProgressHp`, a loss shows immediately and leaves a trail, and a gain is animated. `SetHp` shows both immediately, without a trail. For a boss
// with several bars, the maximum is divided into segments, and the bar shows only the segment in which the hit points are.
#pragma once

#include "engine/animation/ClipPlayer.h"
#include "ui/controls/BarWidget.h"
#include "ui/controls/UComponent.h"
#include "ui/core/FTweenData.h"

namespace Lumora {

class UHealthbar final : public BarWidget<UComponent> {
public:
    // --- Parts, for example to change the colour when few hit points are left. Null if the bar lacks them ---
    UImage* HpFill() const { return hpLayer_.fill.Get(); }
    UImage* SpFill() const { return spLayer_.fill.Get(); }
    UImage* ShieldFill() const { return shieldLayer_.fill.Get(); }
    UImage* FxFill() const { return fxLayer_.fill.Get(); }
    UWidget* Handle() const { return handle_.Get(); }

    // --- Amounts ---
    float Hp() const { return hp_; }  ///< hit points, from 0 to `MaxHp`
    void SetHp(float amount);
    float MaxHp() const { return maxHp_; }  ///< the maximum of the hit points; at least 1
    void SetMaxHp(float amount);
    int HpSegmented() const { return hpSegmented_; }  ///< into how many segments the maximum is divided; a boss with three bars has 3
    void SetHpSegmented(int count);
    float Sp() const { return sp_; }
    void SetSp(float amount);
    float Shield() const { return shield_; }
    void SetShield(float amount);
    /// The upper end of the trail that a loss leaves behind, from 0 to `MaxHp`. It sinks from the old amount to the present one.
    float Fx() const { return fx_; }
    void SetFx(float amount);
    void ResetValue(float hp, float maxHp, int hpSegmented, float sp, float shield, float fx);

    float TotalHp() const { return hp_ + sp_ + shield_; }
    float SegmentedMaxHp() const { return maxHp_ / static_cast<float>(hpSegmented_); }
    /// If the hit points are divided into segments, the bar shows one segment at a time, like a boss with several bars. Returns the index of the
    /// segment that is shown now. Segment 0 is emptied last.
    int CurSegmented() const { return SegmentOf(hp_); }
    float SegmentedHp() const { return hp_ - SegmentedMaxHp() * static_cast<float>(CurSegmented()); }
    float SegmentedTotalHp() const { return SegmentedHp() + sp_ + shield_; }

    /// Sets the hit points to `target` as damage or healing does: a loss shows immediately and leaves a trail, a gain is animated. Also invokes the
    /// widget's `CallbackEvents` for "Custom1" (a loss) or "Custom2" (a gain).
    void ProgressHp(float target);
    void ProgressSp(float target);
    void ProgressShield(float target);
    void StopProgress();

    // --- Looks ---
    float Duration() const { return duration_; }  ///< how many seconds each animation of the bar takes, from 0.01 to 1
    void SetDuration(float seconds) { duration_ = engine::Clamp(seconds, 0.01f, 1.0f); }
    engine::Ease ease = engine::Ease::OutQuad;

    // --- Animation clips of one second: each layer shows the moment of its clip that corresponds to its value ---
    Ref<engine::ClipPlayer> progressAnim;
    bool overrideProgress = false,  ///< true: a fill that has an animation clip is moved by the clip alone, not also by the bar
        overrideHandle = false;  ///< true: the handle is moved by an animation clip alone, not also by the bar

    void ListFields(engine::FieldList& list);

protected:
    void CacheInRuntime() override;
    void UpdateVisuals() override;

private:
    struct Layer {
        std::string path, clipName;
        Ref<UImage> fill;
    };
    using Setter = void (UHealthbar::*)(float);

    void Change(float& amount, float value);
    int SegmentOf(float amount) const;
    void Progress(float current, float target, const char* id, Setter set);
    void StartTrail(float start);
    void UpdateMainVisuals();
    void UpdateFxVisuals();
    void Draw(const Layer& layer, float value);
    void Pose(const std::string& clip, float value);

    Layer hpLayer_{Defines::NAME_HP, {}, {}}, spLayer_{Defines::NAME_SP, {}, {}}, shieldLayer_{Defines::NAME_SHIELD, {}, {}},
        fxLayer_{Defines::NAME_FX, {}, {}};
    std::string handlePath_ = Defines::NAME_HANDLE, handleClipName_;
    Ref<UWidget> handle_;
    FillRange fillRange_;
    int hpSegmented_ = 1;
    float maxHp_ = 100, hp_ = 0, sp_ = 0, shield_ = 0, fx_ = 0;
    bool isTrailOver_ = false;  ///< true: the trail behind a loss has shrunk to nothing; the next change sets `fx_` to 0
    float duration_ = 0.1f;
};

}  // namespace Lumora
