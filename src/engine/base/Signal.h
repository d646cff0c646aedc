// Signal: an event of one object. Other objects add handlers. The owner calls the signal, which calls the handlers in the order of `Add`.
//
// A handler may add and remove handlers. A handler that is added while the signal is being called is first called the next time. A removed one isn't
// called any more. If a handler throws an exception, that is logged, and the other handlers are still called.
//
// A handler that was added with its owner, as in `Add(this, &T::F)`, isn't called any more once the owner is destroyed. The owner needn't remove it.
#pragma once

#include <memory>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/base/Log.h"

namespace engine {

template <class... Args>
class Signal {
public:
    void Add(Callback<Args...> handler) { handlers_.push_back(std::make_shared<Callback<Args...>>(std::move(handler))); }
    template <class T, class U>
    void Add(T* owner, void (U::*operation)(Args...)) {
        Add(Callback<Args...>(owner, operation));
    }
    void Remove(const Callback<Args...>& handler) {
        for (size_t i = handlers_.size(); i-- > 0;)
            if (handlers_[i] && *handlers_[i] == handler) {
                handlers_[i].reset();
                if (depth_ == 0) Sweep();
                return;
            }
    }
    template <class T, class U>
    void Remove(T* owner, void (U::*operation)(Args...)) {
        Remove(Callback<Args...>(owner, operation));
    }
    void Clear() {
        for (auto& handler : handlers_) handler.reset();
        if (depth_ == 0) Sweep();
    }

    void operator()(Args... args) {
        ++depth_;  // above 0, `Remove` leaves an empty place, so that the indices stay valid
        size_t count = handlers_.size();
        for (size_t i = 0; i < count; ++i)
            if (auto handler = handlers_[i]) Guarded(handler->Owner(), "a handler", [&] { (*handler)(args...); });
        if (--depth_ == 0) Sweep();
    }

private:
    void Sweep() {
        std::erase_if(handlers_, [](const auto& handler) { return !handler || handler->OwnerIsDead(); });
    }

    std::vector<std::shared_ptr<Callback<Args...>>> handlers_;
    int depth_ = 0;
};

}  // namespace engine
