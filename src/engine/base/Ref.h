// Handles to things that somebody else owns.
//
// Objects, components and loaded assets derive from `Handled`. Whoever keeps one of them for longer than a call keeps
// a `Ref`: it reads as null from the moment its target is destroyed, and it never keeps the target alive.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <type_traits>
#include <utility>

namespace engine {

/// What is left of a handled thing once it has gone: shared by the thing and by every `Ref` to it.
struct LifeRecord {
    int32_t id = 0;
    bool readable = true;
    uint32_t holders = 0;
};

class Handled {
public:
    Handled();
    virtual ~Handled();
    Handled(const Handled&) = delete;
    Handled& operator=(const Handled&) = delete;

    /// Never 0, never used twice in a process.
    int32_t InstanceId() const { return life_->id; }
    /// False from the moment of destruction; see `SetReadable`.
    bool IsAlive() const { return life_->readable; }
    LifeRecord* Life() const { return life_; }
    /// What log lines call this: an object's path, an asset's path.
    virtual std::string LogName() const { return {}; }

protected:
    /// Every `Ref` reads null while this is off. A dying tree is switched on once more while its destroyed moments run.
    void SetReadable(bool readable) { life_->readable = readable; }

private:
    LifeRecord* life_;
};

void ReleaseLife(LifeRecord* life);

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

    /// The target's instance id, also after its death; 0 when there never was a target.
    int32_t Id() const { return life_ ? life_->id : 0; }

    /// Two handles are equal when they were made for the same thing, dead or alive, so they can be keys.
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
            // An interface: the object behind it is a component, an object or an asset.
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
