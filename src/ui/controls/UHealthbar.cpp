#include "ui/controls/UHealthbar.h"

#include <algorithm>
#include <cmath>

#include "ui/core/AnimMgr.h"
#include "ui/core/SetPropertyUtility.h"
#include "ui/drawables/UImage.h"

namespace Lumora {

REGISTER_COMPONENT(UHealthbar)

namespace {
constexpr const char *ANIM_HP_ID = "ANIM_HP", *ANIM_SP_ID = "ANIM_SP", *ANIM_SHIELD_ID = "ANIM_SHIELD", *ANIM_FX_ID = "ANIM_FX";
}

void UHealthbar::ListFields(engine::FieldList& list) {
    BarWidget::ListFields(list);
    list.Add("hpFillPath, spFillPath, shieldFillPath, fxFillPath, handlePath", hpLayer_.path, spLayer_.path, shieldLayer_.path, fxLayer_.path,
             handlePath_);
    list.Add("hpClipName, spClipName, shieldClipName, fxClipName, handleClipName", hpLayer_.clipName, spLayer_.clipName, shieldLayer_.clipName,
             fxLayer_.clipName, handleClipName_);
    list.Add("progressAnim, overrideProgress, overrideHandle", progressAnim, overrideProgress, overrideHandle);
    fillRange_.ListFields(list);
    list.Add("hpSegmented_, maxHp_, hp_, sp_, shield_, fx_, duration_, ease", hpSegmented_, maxHp_, hp_, sp_, shield_, fx_, duration_, ease);
}

// --- Life ---

void UHealthbar::CacheInRuntime() {
    BarWidget::CacheInRuntime();
    for (Layer* layer : {&hpLayer_, &spLayer_, &shieldLayer_, &fxLayer_}) layer->fill = FindPart<UImage>(layer->path);
    handle_ = FindPart<UWidget>(handlePath_);
}

// --- Amounts ---

void UHealthbar::SetHp(float amount) { Change(hp_, engine::Clamp(amount, 0.0f, maxHp_)); }
void UHealthbar::SetMaxHp(float amount) {
    if (!SetProperty(maxHp_, std::max(amount, 1.0f))) return;
    hp_ = engine::Clamp(hp_, 0.0f, maxHp_);
    Redraw();
}
void UHealthbar::SetHpSegmented(int count) {
    if (SetProperty(hpSegmented_, std::max(count, 1))) Redraw();
}
void UHealthbar::SetSp(float amount) { Change(sp_, std::max(amount, 0.0f)); }
void UHealthbar::SetShield(float amount) { Change(shield_, std::max(amount, 0.0f)); }
void UHealthbar::Change(float& amount, float value) {
    if (!SetProperty(amount, value)) return;
    if (isTrailOver_) SetFx(0);  // otherwise the old trail would appear again when the amount sinks
    UpdateMainVisuals();
}
void UHealthbar::SetFx(float amount) {
    isTrailOver_ = false;
    if (SetProperty(fx_, engine::Clamp(amount, 0.0f, maxHp_))) UpdateFxVisuals();
}

void UHealthbar::ResetValue(float hp, float maxHp, int hpSegmented, float sp, float shield, float fx) {
    StopProgress();
    isTrailOver_ = false;
    maxHp_ = std::max(maxHp, 1.0f);
    hpSegmented_ = std::max(hpSegmented, 1);
    hp_ = engine::Clamp(hp, 0.0f, maxHp_);
    sp_ = std::max(sp, 0.0f);
    shield_ = std::max(shield, 0.0f);
    fx_ = engine::Clamp(fx, 0.0f, maxHp_);
    Redraw();
}

/// Returns the segment in which an amount lies. An amount slightly above a segment's beginning counts to the segment below, because a bar with a
/// single point couldn't be seen.
int UHealthbar::SegmentOf(float amount) const {
    constexpr float SLACK = 0.01f;
    return std::max(0, static_cast<int>(std::floor(amount / SegmentedMaxHp() - SLACK)));
}

// --- Damage and healing ---

void UHealthbar::ProgressHp(float target) {
    float before = hp_;
    Progress(hp_, target, ANIM_HP_ID, &UHealthbar::SetHp);
    if (target != before) InvokeCallback(target < before ? EInvokeTime::Custom1 : EInvokeTime::Custom2, false);
}
void UHealthbar::ProgressSp(float target) { Progress(sp_, target, ANIM_SP_ID, &UHealthbar::SetSp); }
void UHealthbar::ProgressShield(float target) { Progress(shield_, target, ANIM_SHIELD_ID, &UHealthbar::SetShield); }

void UHealthbar::Progress(float current, float target, const char* id, Setter set) {
    AnimMgr::Kill(GetObject(), id);  // also if `target` is the present amount: a running animation may just be passing it
    if (target == current) return;
    AnimMgr::Kill(GetObject(), ANIM_FX_ID);
    if (target < current) {
        const float before = TotalHp();
        (this->*set)(target);
        StartTrail(before);
    } else {
        SetFx(0);
        AnimMgr::Scalar(GetObject(), id, current, target, {duration_, 0, ease}, [this, set](float amount) { (this->*set)(amount); });
    }
}

/// Animates the trail from the amount before the loss to the present one, which is read anew in each frame: so it follows further losses, too.
void UHealthbar::StartTrail(float start) {
    SetFx(start);
    AnimMgr::Scalar(
        GetObject(), ANIM_FX_ID, 0, 1, {duration_, 0, ease},
        [this, start](float share) { SetFx(engine::Lerp(start, TotalHp(), engine::Clamp01(share))); }, [this] { isTrailOver_ = true; });
}

void UHealthbar::StopProgress() {
    for (const char* id : {ANIM_HP_ID, ANIM_SP_ID, ANIM_SHIELD_ID, ANIM_FX_ID}) AnimMgr::Kill(GetObject(), id);
}

// --- Looks ---

void UHealthbar::UpdateVisuals() {
    UpdateMainVisuals();
    UpdateFxVisuals();
}

void UHealthbar::UpdateMainVisuals() {
    if (!HasStarted()) return;
    // Each layer ends at the sum of the amounts up to its own. If the whole sum exceeds the bar, all layers are scaled down.
    float whole = std::max(SegmentedMaxHp(), SegmentedTotalHp()), end = SegmentedTotalHp() / whole;
    Draw(hpLayer_, SegmentedHp() / whole);
    Draw(spLayer_, (SegmentedHp() + sp_) / whole);
    Draw(shieldLayer_, end);
    if (handle_ && !(overrideHandle && progressAnim)) shape_.PlaceHandle(*handle_, end, Length());
    Pose(handleClipName_, end);
}

void UHealthbar::UpdateFxVisuals() {
    if (HasStarted()) Draw(fxLayer_, std::min(fx_ / SegmentedMaxHp() - static_cast<float>(SegmentOf(fx_)), 1.0f));
}

void UHealthbar::Draw(const Layer& layer, float value) {
    bool isPlacedByClip = overrideProgress && progressAnim && !layer.clipName.empty();
    if (layer.fill && !isPlacedByClip) shape_.PlaceFill(*layer.fill, fillRange_, value, Length());
    Pose(layer.clipName, value);
}

void UHealthbar::Pose(const std::string& clip, float value) {
    if (progressAnim && !clip.empty()) progressAnim->Pose(clip, value);
}

}  // namespace Lumora
