// Event slots: what a widget raises, and whoever likes listens to.
//
//     FAction<UWidget*> onSizeChanged;                             // a public member of the widget
//     panel.onSizeChanged.AddListener(this, &Shelf::Rearrange);    // ends with `this`
//     panel.onSizeChanged.Invoke(&panel);
//
// Besides its plain listeners a slot has room for one that also gets a parameter of its own. Containers bind the buttons
// of their items with it: `button.onClick.SetListener(this, &UList::OnItemClick, item)` replaces the item of last time.
//
// Listeners may change the slot that is calling them; a call that runs keeps to the list with which it began. What a
// listener throws reaches the raiser, and those behind it are left out this time. A listener whose owner is dead is silent.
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

    /// Each listener is there once: adding it again moves it to the end.
    void AddListener(const Listener& listener) {
        if (!listener) return;
        Listeners changed = Without(listener);
        changed.push_back(listener);
        Store(std::move(changed));
    }
    void RemoveListener(const Listener& listener) {
        if (listeners_) Store(Without(listener));
    }
    /// Replaces all that listened.
    void SetListener(const Listener& listener) {
        const bool isAlone = !paramListener_ && listeners_ && listeners_->size() == 1 && listeners_->front() == listener;
        if (isAlone) return;  // items of lists are bound again and again
        ClearListener();
        AddListener(listener);
    }
    /// The parameter listener, in place of all that listened. `operation` gets `param` behind the event's arguments.
    template <class T, class M, class P>
    void SetListener(T* owner, void (M::*operation)(Args..., P), std::type_identity_t<std::decay_t<P>> param) {
        SetParamListener(
            Listener(owner, [owner, operation, param = std::move(param)](Args... args) { (owner->*operation)(std::forward<Args>(args)..., param); }));
    }
    /// The same with any function; its owner may be null.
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

    /// The parameter listener first. What it does to the others counts already.
    void Invoke(Args... args) const {
        if (auto first = paramListener_) (*first)(args...);
        if (auto all = listeners_)
            for (const Listener& listener : *all) listener(args...);
    }

    /// Drops the listeners of dead owners, and those whose owner (null for a free function) `isValid` rejects.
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

    // Never changed once built, so a running call can go on with them.
    std::shared_ptr<const Listeners> listeners_;
    std::shared_ptr<const Listener> paramListener_;
};

}  // namespace Lumora
