// Callback: a function with an optional owner. Unlike a std::function, it does nothing once its owner is destroyed, and it can be compared.
//
// Two callbacks are equal if owner and function are the same. So a signal's `Remove(this, &T::F)` finds what `Add(this, &T::F)` has stored. Callbacks
// of lambdas are equal only if one is a copy of the other: keep the callback to remove it later.
#pragma once

#include <array>
#include <cassert>
#include <cstring>
#include <functional>
#include <memory>
#include <optional>
#include <string_view>

#include "engine/base/Ref.h"

namespace engine {

template <class... Args>
class Callback {
public:
    Callback() = default;

    /// Makes a callback that calls a member function of `owner`, which is a component, object or asset. It does nothing once `owner` is destroyed.
    template <class T, class M>
    Callback(T* owner, void (M::*operation)(Args...)) : owner_(Ref<const Handled>(owner)), identity_(IdentityOf(operation)) {
        assert(owner && "the component or asset whose function is to be called is null");
        call_ =
            std::make_shared<std::function<void(Args...)>>([owner, operation](Args... args) { (owner->*operation)(std::forward<Args>(args)...); });
    }
    /// Makes a callback without an owner, which calls any function or lambda.
    template <class F>
        requires std::is_invocable_v<F, Args...> && (!std::is_same_v<std::remove_cvref_t<F>, Callback>)
    Callback(F function) {
        if constexpr (std::is_pointer_v<F>) identity_ = IdentityOf(function);
        call_ = std::make_shared<std::function<void(Args...)>>(std::move(function));
    }
    /// Makes a callback that calls any function or lambda. It does nothing once `owner` is destroyed.
    template <class F>
        requires std::is_invocable_v<F, Args...>
    Callback(const Handled* owner, F function) : Callback(std::move(function)) {
        if (owner) owner_ = Ref<const Handled>(owner);
    }

    explicit operator bool() const { return call_ && *call_ && !OwnerIsDead(); }
    bool OwnerIsDead() const { return owner_ && !*owner_; }
    const Handled* Owner() const { return owner_ ? owner_->Get() : nullptr; }
    /// The owner's `InstanceId`; 0 if the callback has no owner.
    int32_t OwnerId() const { return owner_ ? owner_->Id() : 0; }

    void operator()(Args... args) const {
        if (!*this) return;
        auto call = call_;  // the callback may remove itself while it runs
        (*call)(std::forward<Args>(args)...);
    }

    bool operator==(const Callback& other) const {
        if (OwnerId() != other.OwnerId()) return false;
        return identity_ || other.identity_ ? identity_ == other.identity_ : call_ == other.call_;
    }
    size_t Hash() const {
        size_t operation = std::hash<const void*>()(call_.get());
        if (identity_) operation = std::hash<std::string_view>()({reinterpret_cast<const char*>(identity_->data()), identity_->size()});
        return operation ^ (static_cast<size_t>(OwnerId()) << 32);
    }

private:
    // The bytes of a function pointer. Callbacks compare them to find out whether they call the same function.
    using Identity = std::array<std::byte, 2 * sizeof(void*)>;
    template <class M>
    static Identity IdentityOf(M operation) {
        static_assert(sizeof(operation) <= sizeof(Identity));
        Identity identity{};
        std::memcpy(identity.data(), &operation, sizeof(operation));
        return identity;
    }

    std::optional<Ref<const Handled>> owner_;
    std::optional<Identity> identity_;
    std::shared_ptr<std::function<void(Args...)>> call_;
};

}  // namespace engine

template <class... Args>
struct std::hash<engine::Callback<Args...>> {
    size_t operator()(const engine::Callback<Args...>& callback) const { return callback.Hash(); }
};
