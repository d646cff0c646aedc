// An event of a widget, and the listeners that are called when it is raised.
//
//     FAction<UWidget*> onSizeChanged;                                              // a public member of the widget
//     widget.onSizeChanged.AddListener(this, &UFollowZoom::OnParentSizeChanged);    // until `this` is destroyed
//     widget.onSizeChanged.Invoke(&widget);
//
// Besides its plain listeners, an event can have one listener that also gets a fixed parameter, such as the number of the page that a button opens:
// `button.onClick.SetListener(this, &UPagination::OnItemClick, page)`. `SetListener` removes all earlier listeners.
//
// Listeners may add and remove listeners while they are called. Only the next `Invoke` is sure to follow the change: until then, a removed listener
// may still be called. If a listener throws, the exception reaches the caller of `Invoke`, and the listeners after it aren't called. A listener whose
// owner was destroyed is skipped.
#pragma once

#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/base/Callback.h"

namespace Lumora {

template <class... Args>
class FAction {
public:
    using Listener = engine::Callback<Args...>;

    bool IsValid() const { return listeners_ || paramListener_; }

    /// Adds a listener at the end. If the event has this listener already, it moves to the end.
    void AddListener(const Listener& listener) {
        if (!listener) return;
        Listeners changed = Without(listener);
        changed.push_back(listener);
        Store(std::move(changed));
    }
    void RemoveListener(const Listener& listener) {
        if (listeners_) Store(Without(listener));
    }
    /// Replaces all listeners by this one.
    void SetListener(const Listener& listener) {
        const bool isAlone = !paramListener_ && listeners_ && listeners_->size() == 1 && listeners_->front() == listener;
        if (isAlone) return;  // usual for lists, which bind their items again and again
        ClearListener();
        AddListener(listener);
    }
    /// `SetListener(owner, operation, param)` replaces all listeners by a method, which gets `param` after the event's own arguments.
    template <class T, class M, class P>
    void SetListener(T* owner, void (M::*operation)(Args..., P), std::type_identity_t<std::decay_t<P>> param) {
        SetParamListener(
            Listener(owner, [owner, operation, param = std::move(param)](Args... args) { (owner->*operation)(std::forward<Args>(args)..., param); }));
    }
    /// `SetListener(owner, function, param)` replaces all listeners by a function, which gets `param` after the event's own arguments. `owner` may be
    /// null.
    template <class F, class P>
        requires std::is_invocable_v<F&, Args..., const P&>
    void SetListener(const engine::Handled* owner, F function, P param) {
        auto call = [function = std::move(function), param = std::move(param)](Args... args) mutable {
            function(std::forward<Args>(args)..., std::as_const(param));
        };
        SetParamListener(owner ? Listener(owner, std::move(call)) : Listener(std::move(call)));
    }
    void ClearListener() {
        listeners_ = nullptr;
        paramListener_ = nullptr;
    }

    template <class T, class M>
    void AddListener(T* owner, void (M::*operation)(Args...)) {
        AddListener(Listener(owner, operation));
    }
    template <class T, class M>
    void RemoveListener(T* owner, void (M::*operation)(Args...)) {
        RemoveListener(Listener(owner, operation));
    }
    template <class T, class M>
    void SetListener(T* owner, void (M::*operation)(Args...)) {
        SetListener(Listener(owner, operation));
    }

    /// Calls all listeners, in the order in which they were added.
    void Invoke(Args... args) const {
        if (auto first = paramListener_) (*first)(args...);
        if (auto all = listeners_)
            for (const Listener& listener : *all) listener(args...);
    }

    /// `ClearInvalidListener` calls `isValid(owner)` for each listener, and removes the listener if the result is false. `owner` is null for a free
    /// function. Listeners whose owner was destroyed are always removed.
    template <class F>
        requires(sizeof...(Args) == 1)
    void ClearInvalidListener(const F& isValid) {
        auto isInvalid = [&](const Listener& listener) { return listener.OwnerIsDead() || !isValid(listener.Owner()); };
        if (auto all = listeners_)
            for (const Listener& listener : *all)
                if (isInvalid(listener)) RemoveListener(listener);
        if (paramListener_ && isInvalid(*paramListener_)) paramListener_ = nullptr;
    }

private:
    using Listeners = std::vector<Listener>;

    Listeners Without(const Listener& listener) const {
        Listeners changed = listeners_ ? *listeners_ : Listeners();
        std::erase(changed, listener);
        return changed;
    }
    void Store(Listeners changed) { listeners_ = changed.empty() ? nullptr : std::make_shared<const Listeners>(std::move(changed)); }
    void SetParamListener(Listener listener) {
        ClearListener();
        if (listener) paramListener_ = std::make_shared<const Listener>(std::move(listener));
    }

    // The list is never changed, only replaced, so that a running `Invoke` can go on with the old one.
    std::shared_ptr<const Listeners> listeners_;
    std::shared_ptr<const Listener> paramListener_;
};

}  // namespace Lumora
