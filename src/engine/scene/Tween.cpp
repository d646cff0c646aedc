#include "engine/scene/Tween.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <iterator>
#include <map>
#include <optional>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/scene/Object.h"
#include "engine/scene/Time.h"

namespace engine {

struct TweenState {
    int64_t number = 0;                       ///< in order of creation
    std::function<void()> begin;              ///< reads the start value
    std::function<void(float share)> apply;   ///< 0 is the start, 1 the end
    double duration = 0, delay = 0;
    double time = 0;  ///< seconds that the tween has run, including its delay
    Ease ease = Ease::Unset;
    std::optional<Curve> curve;
    int loops = 1;
    TweenLoop loopKind = TweenLoop::Restart;
    TweenClock clock = TweenClock::Scaled;
    std::string id;
    Ref<const Handled> target;  ///< the object whose value changes; null for values of other kinds
    Ref<const Handled> owner;   ///< see `Tween::SetOwner`
    std::array<int32_t, 3> objectIds{};  ///< ids by which `Tweens::Kill` finds it: target, owner, and the owner's object
    bool completesWhenDisabled = false;
    Callback<> onUpdate, onComplete;  ///< may replace themselves while they run

    bool isAlive = true, hasBegun = false, isEnding = false;

    float Eased(float t) const { return curve ? curve->Evaluate(t) : Evaluate(ease, t); }

    static bool IsGone(const Ref<const Handled>& thing) { return thing.Id() != 0 && !thing; }
    /// False once the tween was killed, or its target or owner destroyed. Any callback may do that, so this is checked again after each.
    bool CanGoOn() const { return isAlive && !IsGone(target) && !IsGone(owner); }

    template <class F>
    void Call(F&& callback) {
        Guarded(owner ? owner.Get() : target.Get(), "a tween", callback);
    }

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
        if (onUpdate && CanGoOn()) onUpdate();
    }

    /// Sets the end value, then calls `onComplete`. If the tween is endless, or its target or owner was destroyed, it only ends.
    void Finish() {
        if (!isAlive || std::exchange(isEnding, true)) return;
        bool reachesEnd = loops >= 0 && CanGoOn();
        if (reachesEnd) Call([this] { Show(duration * loops); });
        bool completes = reachesEnd && CanGoOn();
        isAlive = false;
        if (completes && onComplete) Call(onComplete);
    }
};

namespace {

using TweenList = std::vector<std::shared_ptr<TweenState>>;

/// Finds tweens by a key (their id, or the id of an object or component) without searching all tweens.
template <class Key>
class TweenIndex {
public:
    void Add(const Key& key, const std::shared_ptr<TweenState>& tween) {
        if (key != Key() && tween->isAlive) entries_.emplace(std::pair(key, tween->number), tween);
    }
    void Remove(const Key& key, const TweenState& tween) { entries_.erase(std::pair(key, tween.number)); }
    /// Returns the tweens with this key, in order of creation.
    TweenList Find(const Key& key) const {
        TweenList found;
        if (key == Key()) return found;
        for (auto entry = entries_.lower_bound({key, 0}); entry != entries_.end() && entry->first.first == key; ++entry)
            found.push_back(entry->second);
        return found;
    }

private:
    std::map<std::pair<Key, int64_t>, std::shared_ptr<TweenState>> entries_;
};

TweenList tweens;
TweenIndex<std::string> byText;
TweenIndex<int32_t> byObjectId;
int64_t lastNumber = 0;
float libraryScale = 1;
bool isRunning = false;

const Object* ObjectOf(const Handled* thing) {
    if (auto* component = dynamic_cast<const Component*>(thing)) return &component->GetObject();
    if (auto* transform = dynamic_cast<const Transform*>(thing)) return &transform->GetObject();
    return dynamic_cast<const Object*>(thing);
}

/// The object whose deactivation completes the tween, if `completesWhenDisabled` is set.
const Object* HomeOf(const TweenState& tween) { return ObjectOf(tween.owner ? tween.owner.Get() : tween.target.Get()); }

void SetObjectIds(const std::shared_ptr<TweenState>& tween, std::array<int32_t, 3> ids) {
    for (int32_t id : tween->objectIds) byObjectId.Remove(id, *tween);
    tween->objectIds = ids;
    for (int32_t id : ids) byObjectId.Add(id, tween);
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
    if (!tween.CanGoOn()) {
        tween.isAlive = false;
        return;
    }
    if (tween.completesWhenDisabled) {  // for a tween that was made while its object was already inactive
        const Object* object = HomeOf(tween);
        if (object && !object->IsActive()) return tween.Finish();
    }
    float delta = DeltaOf(tween.clock);
    if (delta <= 0) return;
    tween.time += delta;
    if (!Time::HasCome(tween.delay, tween.time)) return;
    double played = std::max(tween.time - tween.delay, 0.0);
    if (tween.loops >= 0 && Time::HasCome(tween.duration * tween.loops, played)) tween.Finish();
    else tween.Call([&] { tween.Show(played); });
}

int KillEach(const TweenList& list, bool complete) {
    int killed = 0;
    for (const auto& tween : list) {
        if (!tween->isAlive) continue;  // ended by the `onComplete` of an earlier one
        ++killed;
        if (complete) tween->Finish();
        else tween->isAlive = false;
    }
    return killed;
}

/// Interpolates. Returns exactly `from` and `to` at the ends, without rounding errors.
template <class T>
T Between(const T& from, const T& to, float share) {
    if (share == 0) return from;
    if (share == 1) return to;
    if constexpr (std::is_same_v<T, Quaternion>) return Slerp(from, to, share);
    else return Lerp(from, to, share);
}

Tween Add(float seconds, std::function<void(float)> apply, std::function<void()> begin = nullptr, const Object* target = nullptr) {
    auto state = std::make_shared<TweenState>();
    state->number = ++lastNumber;
    state->duration = std::max(seconds, 0.0f);
    state->apply = std::move(apply);
    state->begin = std::move(begin);
    state->target = target;
    SetObjectIds(state, {state->target.Id()});
    tweens.push_back(state);
    return Tween(state);
}

/// Makes a tween from the value that `get` returns when the delay is over.
template <class T, class Get, class Set>
Tween AddTo(Get get, Set set, T to, float seconds, const Object* target = nullptr) {
    auto from = std::make_shared<T>();
    return Add(
        seconds, [from, set = std::move(set), to](float share) { set(Between(*from, to, share)); }, [from, get = std::move(get)] { *from = get(); },
        target);
}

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
    byText.Remove(state_->id, *state_);
    state_->id = std::move(id);
    byText.Add(state_->id, state_);
    return *this;
}
Tween& Tween::SetOwner(const Handled* owner) {
    state_->owner = owner;
    const Object* object = ObjectOf(owner);
    SetObjectIds(state_, {state_->target.Id(), state_->owner.Id(), object ? object->InstanceId() : 0});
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
void Tween::Kill() {
    if (state_) state_->isAlive = false;
}
void Tween::Rewind() {
    if (IsAlive() && state_->CanGoOn() && state_->hasBegun) state_->apply(0);
    Kill();
}
void Tween::Complete() {
    if (auto state = state_) state->Finish();  // its callbacks may drop this handle
}

// --- Library -------------------------------------------------------------------------------------------------------

namespace {

/// Removes the tweens that have ended. Takes them out of all lists before it frees their callbacks, because the destructors of captured
/// values may make or kill other tweens.
void Sweep() {
    auto isDead = [](const auto& tween) { return !tween->isAlive; };
    TweenList dead;
    std::ranges::copy_if(tweens, std::back_inserter(dead), isDead);
    std::erase_if(tweens, isDead);
    for (const auto& tween : dead) {
        byText.Remove(tween->id, *tween);
        SetObjectIds(tween, {});
    }
    for (const auto& tween : dead) {  // by hand, because a `Tween` that somebody keeps would hold them
        tween->apply = nullptr;
        tween->begin = nullptr;
        tween->onUpdate = tween->onComplete = {};
    }
}

}  // namespace

void Tweens::Begin() {
    libraryScale = 1;
    isRunning = true;
}
void Tweens::End() {
    isRunning = false;
    while (!tweens.empty()) {  // again, if freeing the callbacks has made new tweens
        for (const auto& tween : tweens) tween->isAlive = false;
        Sweep();
    }
}
bool Tweens::IsRunning() { return isRunning; }
void Tweens::SetScale(float scale) { libraryScale = scale; }
int Tweens::Count() { return static_cast<int>(tweens.size()); }

void Tweens::Advance() {
    size_t count = tweens.size();  // tweens that are made in this loop first move in the next frame
    for (size_t i = 0; i < count; ++i) AdvanceOne(*tweens[i]);
    Sweep();
}

void Tweens::KillAll() {
    for (const auto& tween : tweens)
        if (tween->clock != TweenClock::Interface) tween->isAlive = false;
}
int Tweens::Kill(std::string_view id, bool complete) { return KillEach(byText.Find(std::string(id)), complete); }
int Tweens::Kill(const Handled* owner, bool complete) { return owner ? KillEach(byObjectId.Find(owner->InstanceId()), complete) : 0; }
void Tweens::FinishDisabled(const Object& object) {
    for (const auto& tween : byObjectId.Find(object.InstanceId()))
        if (tween->completesWhenDisabled && HomeOf(*tween) == &object) tween->Finish();
}
bool Tweens::IsPlaying(std::string_view id) {
    return std::ranges::any_of(byText.Find(std::string(id)), [](const auto& tween) { return tween->isAlive; });
}

// --- Tweens of values and transforms -------------------------------------------------------------------------------

Tween TweenValue(float from, float to, float seconds, std::function<void(float)> set) {
    return Add(seconds, [from, to, set = std::move(set)](float share) { set(Between(from, to, share)); });
}
Tween TweenTo(std::function<float()> get, std::function<void(float)> set, float to, float seconds) {
    return AddTo(std::move(get), std::move(set), to, seconds);
}
Tween TweenTo(std::function<Vector3()> get, std::function<void(Vector3)> set, Vector3 to, float seconds) {
    return AddTo(std::move(get), std::move(set), to, seconds);
}
Tween TweenTo(std::function<Color()> get, std::function<void(Color)> set, Color to, float seconds) {
    return AddTo(std::move(get), std::move(set), to, seconds);
}

namespace {

/// Tweens a value of an object's transform. Asks the object for its transform each time, because `Object::SetTransform` may replace it.
template <class T, class Get, class Set>
Tween TweenPlace(Transform& transform, Get get, Set set, const T& to, float seconds) {
    Object* object = &transform.GetObject();
    return AddTo([object, get] { return T(std::invoke(get, object->GetTransform())); },
                 [object, set](const T& value) { std::invoke(set, object->GetTransform(), value); }, to, seconds, object);
}

}  // namespace

Tween MoveTo(Transform& transform, Vector3 position, float seconds) {
    return TweenPlace(transform, &Transform::Position, &Transform::SetPosition, position, seconds);
}
Tween MoveAxisTo(Transform& transform, Axis axis, float value, float seconds) {
    float Vector3::* part = axis == Axis::X ? &Vector3::x : axis == Axis::Y ? &Vector3::y : &Vector3::z;
    auto get = [part](const Transform& of) { return of.Position().*part; };
    auto set = [part](Transform& of, float to) {
        Vector3 place = of.Position();
        place.*part = to;
        of.SetPosition(place);
    };
    return TweenPlace(transform, get, set, value, seconds);
}
Tween LocalMoveTo(Transform& transform, Vector3 position, float seconds) {
    return TweenPlace(transform, &Transform::LocalPosition, &Transform::SetLocalPosition, position, seconds);
}
Tween ScaleTo(Transform& transform, Vector3 scale, float seconds) {
    return TweenPlace(transform, &Transform::LocalScale, &Transform::SetLocalScale, scale, seconds);
}
Tween RotateTo(Transform& transform, Vector3 degrees, float seconds) {
    return TweenPlace(transform, &Transform::Rotation, &Transform::SetRotation, Quaternion::FromEuler(degrees), seconds);
}
Tween LocalRotateTo(Transform& transform, Vector3 degrees, float seconds) {
    return TweenPlace(transform, &Transform::LocalRotation, &Transform::SetLocalRotation, Quaternion::FromEuler(degrees), seconds);
}
Tween RotateBy(Transform& transform, Vector3 degrees, float seconds) {
    auto from = std::make_shared<Quaternion>();
    Object* object = &transform.GetObject();
    return Add(
        seconds, [object, from, degrees](float share) { object->GetTransform().SetLocalRotation(*from * Quaternion::FromEuler(degrees * share)); },
        [object, from] { *from = object->GetTransform().LocalRotation(); }, object);
}

Tween TimeScaleTo(float scale, float seconds) { return AddTo(&Time::Scale, &Time::SetScale, scale, seconds).SetClock(TweenClock::Unscaled); }

// --- Shakes --------------------------------------------------------------------------------------------------------

namespace {

/// Returns the offset from the start value for each swing; the last one is zero. Uses `LooksRandom`, so that a shake never changes the
/// numbers that the game's rules draw.
std::vector<Vector3> Swings(const Shake& shake) {
    int count = std::max(2, static_cast<int>(static_cast<float>(shake.vibrato) * shake.duration));
    std::vector<Vector3> swings(static_cast<size_t>(count));
    float angle = LooksRandom().Range(0.0f, 360.0f);
    for (int i = 0; i + 1 < count; ++i) {
        float strength = shake.fadeOut ? 1 - static_cast<float>(i) / static_cast<float>(count) : 1;
        float turn = LooksRandom().Range(-shake.randomness, shake.randomness);
        angle += 180 + turn;
        Vector2 direction = Rotated({1, 0}, angle);
        float depth = std::cos(turn * DEGREES_TO_RADIANS) * (i % 2 == 0 ? 1.0f : -1.0f);
        swings[static_cast<size_t>(i)] = Vector3(direction.x * shake.strength.x, direction.y * shake.strength.y, depth * shake.strength.z) * strength;
    }
    return swings;
}

Vector3 Moved(const Vector3& start, const Vector3& offset) { return start + offset; }
Quaternion Moved(const Quaternion& start, const Vector3& offset) { return start * Quaternion::FromEuler(offset); }

template <class T, class Set>
Tween AddShake(Transform& transform, const Shake& shake, const T& (Transform::*get)() const, Set set) {
    auto start = std::make_shared<T>();
    Object* object = &transform.GetObject();
    auto apply = [object, start, swings = Swings(shake), set](float share) {
        float place = Clamp(share, 0.0f, 1.0f) * static_cast<float>(swings.size());
        size_t index = std::min(static_cast<size_t>(place), swings.size() - 1);
        Vector3 before = index == 0 ? Vector3() : swings[index - 1];
        Vector3 offset = Between(before, swings[index], place - static_cast<float>(index));
        std::invoke(set, object->GetTransform(), Moved(*start, offset));
    };
    return Add(shake.duration, apply, [object, start, get] { *start = (object->GetTransform().*get)(); }, object).SetEase(Ease::Linear);
}

}  // namespace

Tween ShakePosition(Transform& transform, const Shake& shake) {
    return AddShake(transform, shake, &Transform::LocalPosition, &Transform::SetLocalPosition);
}
Tween ShakeRotation(Transform& transform, const Shake& shake) {
    return AddShake(transform, shake, &Transform::LocalRotation, &Transform::SetLocalRotation);
}
Tween ShakeScale(Transform& transform, const Shake& shake) { return AddShake(transform, shake, &Transform::LocalScale, &Transform::SetLocalScale); }

}  // namespace engine
