// Temporary lists that are reused, so that work in each frame doesn't allocate memory:
//
//     auto children = ListPool<UWidget*>::Get();
//     children->push_back(...);
//
// A list comes empty, and goes back to the pool at the end of its scope.
#pragma once

#include <vector>

#include "ui/core/ObjectPool.h"
#include "ui/core/PoolMgr.h"

namespace Lumora {

template <class T>
class ListPool {
public:
    using List = std::vector<T>;

    class Scope {
    public:
        Scope() : list_(&Pool().Get()) {}
        Scope(Scope&& other) noexcept : list_(std::exchange(other.list_, nullptr)) {}
        Scope& operator=(Scope&&) = delete;
        ~Scope() {
            if (list_) Pool().Release(*list_);
        }
        List& operator*() const { return *list_; }
        List* operator->() const { return list_; }
        T& operator[](size_t index) const { return (*list_)[index]; }
        auto begin() const { return list_->begin(); }
        auto end() const { return list_->end(); }

    private:
        List* list_;
    };

    [[nodiscard]] static Scope Get() { return Scope(); }
    /// Deletes the lists that aren't in use.
    static void Clear() { Pool().Clear(); }
    static int CountInactive() { return Pool().CountInactive(); }

private:
    static ObjectPool<List>& Pool() {
        static ObjectPool<List> pool(nullptr, [](List& list) { list.clear(); });
        [[maybe_unused]] static const bool isKnown = PoolMgr::RegisterPool(&Clear);
        return pool;
    }
};

/// `StackPool` is another name of `ListPool`, for lists that serve as stacks.
template <class T>
using StackPool = ListPool<T>;

}  // namespace Lumora
