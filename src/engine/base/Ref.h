// Ref: a weak pointer to an object, component or asset. It reads null as soon as its target is destroyed, and never keeps the target alive.
//
// Use it instead of a plain pointer wherever you keep the pointer for longer than a call. An `AssetRef` (AssetRef.h) also keeps its asset loaded.
// Main thread only: the references are counted without a lock.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <type_traits>
#include <utility>

namespace engine {

/// Tells a `Ref` whether its target is still alive. The target and all `Ref`s to it share one `LifeRecord`, which is freed with the last of them.
struct LifeRecord {
    int32_t id = 0;
    bool readable = true;
    uint32_t holders = 0;
};

/// Base class of everything that a `Ref` can point to.
class Handled {
public:
    Handled();
    virtual ~Handled();
    Handled(const Handled&) = delete;
    Handled& operator=(const Handled&) = delete;

    /// A number that only this instance has. It is never 0, and isn't used again in the same process.
    int32_t InstanceId() const { return life_->id; }
    /// False as soon as the instance is destroyed, even before its memory is freed. True again while its `OnDestroyed` runs.
    bool IsAlive() const { return life_->readable; }
    LifeRecord* Life() const { return life_; }
    /// The name by which the log mentions this instance, such as an object's path; empty for assets.
    virtual std::string LogName() const { return {}; }

protected:
    /// With false, every `Ref` to this instance reads null. True makes them work again: the engine does that while it calls `OnDestroyed`.
    void SetReadable(bool readable) { life_->readable = readable; }

private:
    LifeRecord* life_;
};

/// Ends one use of a `LifeRecord`, by a `Ref` or by the target. Frees the record after the last use.
void ReleaseLife(LifeRecord* life);

/// A weak pointer: reads null as soon as its target is destroyed, and never keeps the target alive.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : Ref(target, LifeOf(target)) {}
    Ref(const Ref& other) : Ref(other.target_, other.life_) {}
    Ref(Ref&& other) noexcept : target_(std::exchange(other.target_, nullptr)), life_(std::exchange(other.life_, nullptr)) {}
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(const Ref<U>& other) : Ref(other.target_, other.life_) {}
    ~Ref() {
        if (life_) ReleaseLife(life_);
    }
    Ref& operator=(Ref other) noexcept {
        std::swap(target_, other.target_);
        std::swap(life_, other.life_);
        return *this;
    }

    T* Get() const { return life_ && life_->readable ? target_ : nullptr; }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    explicit operator bool() const { return Get() != nullptr; }

    /// The target's `InstanceId`, even after it was destroyed; 0 if the `Ref` was made without a target.
    int32_t Id() const { return life_ ? life_->id : 0; }

    /// True if both `Ref`s were made for the same target, even if it was destroyed since. So a `Ref` can be a map's key.
    template <class U>
    bool operator==(const Ref<U>& other) const {
        return Id() == other.Id();
    }
    bool operator==(const T* other) const { return Get() == other; }
    bool operator==(std::nullptr_t) const { return Get() == nullptr; }
    bool operator<(const Ref& other) const { return Id() < other.Id(); }

private:
    template <class U>
    friend class Ref;

    Ref(T* target, LifeRecord* life) : target_(life ? target : nullptr), life_(life) {
        if (life_) ++life_->holders;
    }
    static LifeRecord* LifeOf(T* target) {
        if (!target) return nullptr;
        if constexpr (std::is_base_of_v<Handled, T>) {
            return target->Life();
        } else {
            // `T` is an interface without `Life()`. The component, object or asset that implements it is a `Handled`, which has that function.
            return dynamic_cast<const Handled*>(target)->Life();
        }
    }

    T* target_ = nullptr;
    LifeRecord* life_ = nullptr;
};

}  // namespace engine

template <class T>
struct std::hash<engine::Ref<T>> {
    size_t operator()(const engine::Ref<T>& ref) const { return std::hash<int32_t>()(ref.Id()); }
};
