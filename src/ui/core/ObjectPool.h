// A pool of reusable objects. `Get` returns the object that was released last, or a new one if all are in use.
//
// The pool owns all its objects, also those in use: they are destroyed with it.
#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Log.h"

namespace Lumora {

template <class T>
class ObjectPool {
public:
    using Action = std::function<void(T&)>;

    explicit ObjectPool(Action onGet = nullptr, Action onRelease = nullptr) : ObjectPool(nullptr, std::move(onGet), std::move(onRelease)) {}
    ObjectPool(Action onNew, Action onGet, Action onRelease) : onNew_(std::move(onNew)), onGet_(std::move(onGet)), onRelease_(std::move(onRelease)) {}

    T& Get() {
        if (inactive_.empty()) {
            T& made = *all_.emplace_back(std::make_unique<T>());
            if (onNew_) onNew_(made);
            inactive_.push_back(&made);
        }
        T& object = *inactive_.back();
        inactive_.pop_back();
        if (onGet_) onGet_(object);
        return object;
    }
    /// Gives an object back to the pool. Releasing one twice is an error, which is logged.
    void Release(T& object) {
        if (std::find(inactive_.begin(), inactive_.end(), &object) != inactive_.end())
            return engine::LogError("Internal error. Trying to destroy object that is already released to pool.");
        if (onRelease_) onRelease_(object);
        inactive_.push_back(&object);
    }
    /// Deletes all objects that aren't in use.
    void Clear() {
        std::erase_if(all_, [&](const auto& object) { return std::find(inactive_.begin(), inactive_.end(), object.get()) != inactive_.end(); });
        inactive_.clear();
    }

    int CountAll() const { return static_cast<int>(all_.size()); }
    int CountInactive() const { return static_cast<int>(inactive_.size()); }
    int CountActive() const { return CountAll() - CountInactive(); }

private:
    Action onNew_, onGet_, onRelease_;
    std::vector<std::unique_ptr<T>> all_;
    std::vector<T*> inactive_;
};

}  // namespace Lumora
