#include "engine/scene/Tween.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/scene/Object.h"
#include "engine/scene/Time.h"

namespace engine {

struct TweenState {
    std::function<void()> begin;              ///< reads the start value
    std::function<void(float share)> apply;   ///< 0 is the start, 1 the end
    float duration = 0, delay = 0;
    double time = 0;  ///< since the call that made it
    Ease ease = Ease::Unset;
    std::optional<Curve> curve;
    int loops = 1;
    TweenLoop loopKind = TweenLoop::Restart;
    TweenClock clock = TweenClock::Scaled;
    std::string id;
    Ref<const Handled> owner;
    bool hasOwner = false;
    bool completesWhenDisabled = false;
    std::function<void()> onUpdate, onComplete;

    bool isAlive = true, isPaused = false, hasBegun = false;

    float Eased(float t) const { return curve ? curve->Evaluate(t) : Evaluate(ease, t); }

    void Show(double played) {
        if (!hasBegun) {
            hasBegun = true;
            if (begin) begin();
        }
        double round = duration > 0 ? played / duration : loops;
        bool isOver = loops >= 0 && round >= loops;
        double whole = isOver ? std::max(loops - 1, 0) : std::floor(round);
        float t = isOver ? 1 : static_cast<float>(round - whole);
        bool isBack = loopKind == TweenLoop::BackAndForth && static_cast<int64_t>(whole) % 2 == 1;
        apply(Eased(isBack ? 1 - t : t));
        if (onUpdate) onUpdate();
    }

    bool IsOver() const { return loops >= 0 && time - delay >= static_cast<double>(duration) * loops; }

    /// The end value, then the one completion; callbacks may do anything to this tween and to others.
    void Finish() {
        if (!isAlive) return;
        isAlive = false;
        if (loops < 0 || (hasOwner && !owner)) return;  // an endless loop just stops, and so does one without its owner
        Show(static_cast<double>(duration) * loops);
        if (onComplete) onComplete();
    }
};

namespace {

std::vector<std::shared_ptr<TweenState>> tweens;
float libraryScale = 1;
bool isRunning = false;

bool IsObjectActive(const Handled* owner) {
    if (auto* component = dynamic_cast<const Component*>(owner)) return component->GetObject().IsActive();
    if (auto* object = dynamic_cast<const Object*>(owner)) return object->IsActive();
    return true;
}

float DeltaOf(TweenClock clock) {
    switch (clock) {
        case TweenClock::Scaled: return Time::Delta() * libraryScale;
        case TweenClock::Unscaled: return Time::UnscaledDelta() * libraryScale;
        case TweenClock::Interface: return Time::UnscaledDelta();
    }
    return 0;
}

void AdvanceOne(TweenState& tween) {
    if (!tween.isAlive || tween.isPaused) return;
    if (tween.hasOwner && !tween.owner) {
        tween.isAlive = false;
        return;
    }
    if (tween.completesWhenDisabled && !IsObjectActive(tween.owner.Get())) return tween.Finish();
    float delta = DeltaOf(tween.clock);
    if (delta <= 0 && tween.duration > 0) return;
    tween.time += delta;
    if (tween.time < tween.delay) return;
    if (tween.IsOver()) tween.Finish();
    else tween.Show(tween.time - tween.delay);
}

template <class F>
int KillWhere(F&& which, bool complete) {
    int killed = 0;
    auto all = tweens;
    for (const auto& tween : all) {
        if (!tween->isAlive || !which(*tween)) continue;
        ++killed;
        if (complete) tween->Finish();
        else tween->isAlive = false;
    }
    return killed;
}

Tween Add(float seconds, std::function<void(float)> apply, std::function<void()> begin = nullptr) {
    auto state = std::make_shared<TweenState>();
    state->duration = std::max(seconds, 0.0f);
    state->apply = std::move(apply);
    state->begin = std::move(begin);
    tweens.push_back(state);
    return Tween(state);
}

/// Reads the start value at its first move.
template <class T>
Tween AddTo(std::function<T()> get, std::function<void(T)> set, T to, float seconds) {
    auto from = std::make_shared<T>();
    return Add(
        seconds, [from, set = std::move(set), to](float share) { set(Lerp(*from, to, share)); },
        [from, get = std::move(get)] { *from = get(); });
}

float& Part(Vector3& v, Axis axis) { return axis == Axis::X ? v.x : axis == Axis::Y ? v.y : v.z; }

}  // namespace

// --- Handle --------------------------------------------------------------------------------------------------------

Tween& Tween::SetEase(Ease ease) {
    state_->ease = ease;
    return *this;
}
Tween& Tween::SetEase(const Curve& curve) {
    state_->curve = curve;
    return *this;
}
Tween& Tween::SetDelay(float seconds) {
    state_->delay = seconds;
    return *this;
}
Tween& Tween::SetClock(TweenClock clock) {
    state_->clock = clock;
    return *this;
}
Tween& Tween::SetId(std::string id) {
    state_->id = std::move(id);
    return *this;
}
Tween& Tween::SetOwner(const Handled* owner) {
    state_->owner = owner;
    state_->hasOwner = owner != nullptr;
    return *this;
}
Tween& Tween::SetLoops(int count, TweenLoop loop) {
    state_->loops = count;
    state_->loopKind = loop;
    return *this;
}
Tween& Tween::CompleteWhenDisabled() {
    state_->completesWhenDisabled = true;
    return *this;
}
Tween& Tween::OnUpdate(std::function<void()> callback) {
    state_->onUpdate = std::move(callback);
    return *this;
}
Tween& Tween::OnComplete(std::function<void()> callback) {
    state_->onComplete = std::move(callback);
    return *this;
}

bool Tween::IsAlive() const { return state_ && state_->isAlive; }
void Tween::Pause() {
    if (state_) state_->isPaused = true;
}
void Tween::Play() {
    if (state_) state_->isPaused = false;
}
void Tween::Rewind() {
    if (!IsAlive()) return;
    if (state_->hasBegun) state_->apply(state_->Eased(0));
    state_->time = 0;
    state_->isPaused = true;
}
void Tween::Kill() {
    if (state_) state_->isAlive = false;
}
void Tween::Complete() {
    if (state_) Guarded(state_->owner.Get(), "a tween", [state = state_] { state->Finish(); });
}

// --- Library -------------------------------------------------------------------------------------------------------

void Tweens::Begin() {
    libraryScale = 1;
    isRunning = true;
}
void Tweens::End() {
    tweens.clear();
    isRunning = false;
}
bool Tweens::IsRunning() { return isRunning; }
void Tweens::SetScale(float scale) { libraryScale = scale; }
float Tweens::Scale() { return libraryScale; }
int Tweens::Count() { return static_cast<int>(tweens.size()); }

void Tweens::Advance() {
    size_t count = tweens.size();  // what is made meanwhile moves from the next frame on
    for (size_t i = 0; i < count; ++i) {
        auto tween = tweens[i];
        Guarded(tween->owner.Get(), "a tween", [&] { AdvanceOne(*tween); });
    }
    std::erase_if(tweens, [](const auto& tween) {
        if (tween->isAlive) return false;
        tween->onUpdate = tween->onComplete = nullptr;  // what they hold ends here, though somebody may keep a handle
        return true;
    });
}

void Tweens::KillAll() {
    KillWhere([](const TweenState& tween) { return tween.clock != TweenClock::Interface; }, false);
}
int Tweens::Kill(std::string_view id, bool complete) {
    return KillWhere([id](const TweenState& tween) { return tween.id == id; }, complete);
}
int Tweens::Kill(const Handled* owner, bool complete) {
    if (!owner) return 0;
    return KillWhere(
        [owner](const TweenState& tween) {
            if (!tween.hasOwner) return false;
            if (tween.owner.Id() == owner->InstanceId()) return true;
            auto* component = dynamic_cast<const Component*>(tween.owner.Get());
            return component && &component->GetObject() == owner;
        },
        complete);
}
bool Tweens::IsPlaying(std::string_view id) {
    return std::any_of(tweens.begin(), tweens.end(), [id](const auto& tween) { return tween->isAlive && tween->id == id; });
}

// --- What can be tweened -------------------------------------------------------------------------------------------

Tween TweenValue(float from, float to, float seconds, std::function<void(float)> set) {
    return Add(seconds, [from, to, set = std::move(set)](float share) { set(Lerp(from, to, share)); });
}
Tween TweenTo(std::function<float()> get, std::function<void(float)> set, float to, float seconds) {
    return AddTo<float>(std::move(get), std::move(set), to, seconds);
}
Tween TweenTo(std::function<Vector3()> get, std::function<void(Vector3)> set, Vector3 to, float seconds) {
    return AddTo<Vector3>(std::move(get), std::move(set), to, seconds);
}
Tween TweenTo(std::function<Color()> get, std::function<void(Color)> set, Color to, float seconds) {
    return AddTo<Color>(std::move(get), std::move(set), to, seconds);
}

Tween MoveTo(Transform& transform, Vector3 position, float seconds) {
    return AddTo<Vector3>([&transform] { return transform.Position(); }, [&transform](Vector3 v) { transform.SetPosition(v); },
                          position, seconds)
        .SetOwner(&transform.GetObject());
}
Tween MoveAxisTo(Transform& transform, Axis axis, float value, float seconds) {
    auto get = [&transform, axis] {
        Vector3 position = transform.Position();
        return Part(position, axis);
    };
    auto set = [&transform, axis](float v) {
        Vector3 position = transform.Position();
        Part(position, axis) = v;
        transform.SetPosition(position);
    };
    return AddTo<float>(get, set, value, seconds).SetOwner(&transform.GetObject());
}
Tween LocalMoveTo(Transform& transform, Vector3 position, float seconds) {
    return AddTo<Vector3>([&transform] { return transform.LocalPosition(); },
                          [&transform](Vector3 v) { transform.SetLocalPosition(v); }, position, seconds)
        .SetOwner(&transform.GetObject());
}
Tween LocalMoveAxisTo(Transform& transform, Axis axis, float value, float seconds) {
    auto get = [&transform, axis] {
        Vector3 position = transform.LocalPosition();
        return Part(position, axis);
    };
    auto set = [&transform, axis](float v) {
        Vector3 position = transform.LocalPosition();
        Part(position, axis) = v;
        transform.SetLocalPosition(position);
    };
    return AddTo<float>(get, set, value, seconds).SetOwner(&transform.GetObject());
}
Tween ScaleTo(Transform& transform, Vector3 scale, float seconds) {
    return AddTo<Vector3>([&transform] { return transform.LocalScale(); }, [&transform](Vector3 v) { transform.SetLocalScale(v); },
                          scale, seconds)
        .SetOwner(&transform.GetObject());
}

namespace {

Tween TurnTo(Transform& transform, Quaternion to, float seconds, std::function<Quaternion()> get,
             std::function<void(const Quaternion&)> set) {
    auto from = std::make_shared<Quaternion>();
    return Add(
               seconds, [from, to, set = std::move(set)](float share) { set(Slerp(*from, to, share)); },
               [from, get = std::move(get)] { *from = get(); })
        .SetOwner(&transform.GetObject());
}

}  // namespace

Tween RotateTo(Transform& transform, Vector3 degrees, float seconds) {
    return TurnTo(
        transform, Quaternion::FromEuler(degrees), seconds, [&transform] { return transform.Rotation(); },
        [&transform](const Quaternion& q) { transform.SetRotation(q); });
}
Tween LocalRotateTo(Transform& transform, Vector3 degrees, float seconds) {
    return TurnTo(
        transform, Quaternion::FromEuler(degrees), seconds, [&transform] { return transform.LocalRotation(); },
        [&transform](const Quaternion& q) { transform.SetLocalRotation(q); });
}
Tween RotateBy(Transform& transform, Vector3 degrees, float seconds) {
    auto from = std::make_shared<Quaternion>();
    return Add(
               seconds,
               [&transform, from, degrees](float share) {
                   transform.SetLocalRotation(*from * Quaternion::FromEuler(degrees * share));
               },
               [&transform, from] { *from = transform.LocalRotation(); })
        .SetOwner(&transform.GetObject());
}

Tween TimeScaleTo(float scale, float seconds) {
    return AddTo<float>([] { return Time::Scale(); }, [](float v) { Time::SetScale(v); }, scale, seconds);
}

// --- Shakes --------------------------------------------------------------------------------------------------------

namespace {

/// Offsets from the start value, one a swing; the last is zero. Looks only: drawn from their own generator.
std::vector<Vector3> Swings(const Shake& shake) {
    int count = std::max(2, static_cast<int>(static_cast<float>(shake.vibrato) * shake.duration));
    std::vector<Vector3> swings(static_cast<size_t>(count));
    float angle = LooksRandom().Range(0.0f, 360.0f);
    for (int i = 0; i + 1 < count; ++i) {
        float strength = shake.fadeOut ? 1 - static_cast<float>(i) / static_cast<float>(count) : 1;
        if (i > 0) angle += 180 + LooksRandom().Range(-shake.randomness, shake.randomness);
        Vector2 direction = Rotated({1, 0}, angle);
        float depth = LooksRandom().Range(-1.0f, 1.0f);
        swings[static_cast<size_t>(i)] =
            Vector3(direction.x * shake.strength.x, direction.y * shake.strength.y, depth * shake.strength.z) * strength;
    }
    return swings;
}

Tween AddShake(Transform& transform, const Shake& shake, std::function<Vector3()> get, std::function<void(Vector3)> set) {
    auto start = std::make_shared<Vector3>();
    auto swings = std::make_shared<std::vector<Vector3>>(Swings(shake));
    auto apply = [start, swings, set = std::move(set)](float share) {
        if (share >= 1) return set(*start);
        float place = share * static_cast<float>(swings->size());
        auto index = static_cast<size_t>(place);
        Vector3 before = index == 0 ? Vector3() : (*swings)[index - 1];
        set(*start + Lerp(before, (*swings)[std::min(index, swings->size() - 1)], place - static_cast<float>(index)));
    };
    return Add(shake.duration, apply, [start, get = std::move(get)] { *start = get(); })
        .SetEase(Ease::Linear)
        .SetOwner(&transform.GetObject());
}

}  // namespace

Tween ShakePosition(Transform& transform, const Shake& shake) {
    return AddShake(
        transform, shake, [&transform] { return transform.LocalPosition(); },
        [&transform](Vector3 v) { transform.SetLocalPosition(v); });
}
Tween ShakeRotation(Transform& transform, const Shake& shake) {
    return AddShake(
        transform, shake, [&transform] { return transform.LocalRotation().ToEuler(); },
        [&transform](Vector3 v) { transform.SetLocalRotation(Quaternion::FromEuler(v)); });
}
Tween ShakeScale(Transform& transform, const Shake& shake) {
    return AddShake(
        transform, shake, [&transform] { return transform.LocalScale(); },
        [&transform](Vector3 v) { transform.SetLocalScale(v); });
}

}  // namespace engine
