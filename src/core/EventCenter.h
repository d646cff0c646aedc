// The process-wide event bus. Raising an event calls its listeners immediately, before `EventTrigger` returns.
//
//     inline constexpr Event<float> BALL_FALL{"BallFall"};
//     EventCenter::AddEventListener(BALL_FALL, this, &CharacterBaseSkin::OnBallFall);
//     EventCenter::EventTrigger(BALL_FALL, position.x);
//
// All events are declared in EventConst.h. The type of an event's constant contains the argument types, so raising it with other arguments does not
// compile. A listener isn't called any more once its owner is destroyed. The owner needn't remove it. Main thread only.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/base/Log.h"

namespace Vantorel {

template <class... Args>
struct Event {
    const char* name;
};

/// Common base of all `EventInfo` types, so that one map can contain events with different arguments.
class IEventInfo {
public:
    virtual ~IEventInfo() = default;
};

template <class... Args>
class EventInfo final : public IEventInfo {
public:
    using Action = engine::Callback<Args...>;
    /// The event's listeners, in the order in which they were added; null if there are none. The list is never changed, only replaced by another one:
    /// so listeners can be added and removed while `EventTrigger` iterates over it.
    std::shared_ptr<const std::vector<Action>> actions;
};

class EventCenter {
public:
    /// Adds a listener to an event. A listener that was added twice is called twice.
    template <class... Args>
    static void AddEventListener(const Event<Args...>& event, engine::Callback<Args...> action) {
        if (auto* info = Entry(event, true)) {
            auto chain = info->actions ? *info->actions : std::vector<engine::Callback<Args...>>();
            std::erase_if(chain, [](const auto& listener) { return listener.OwnerIsDead(); });
            chain.push_back(std::move(action));
            info->actions = std::make_shared<const std::vector<engine::Callback<Args...>>>(std::move(chain));
        }
    }
    template <class... Args, class T, class U>
    static void AddEventListener(const Event<Args...>& event, T* owner, void (U::*operation)(Args...)) {
        AddEventListener(event, engine::Callback<Args...>(owner, operation));
    }

    /// Removes a listener from an event. If the listener was added several times, only the last addition is undone.
    template <class... Args>
    static void RemoveEventListener(const Event<Args...>& event, const engine::Callback<Args...>& action) {
        auto* info = Entry(event, false);
        if (!info || !info->actions) return;
        auto chain = *info->actions;
        for (size_t i = chain.size(); i-- > 0;) {
            if (!(chain[i] == action)) continue;
            chain.erase(chain.begin() + static_cast<std::ptrdiff_t>(i));
            info->actions = chain.empty() ? nullptr : std::make_shared<const std::vector<engine::Callback<Args...>>>(std::move(chain));
            return;
        }
    }
    template <class... Args, class T, class U>
    static void RemoveEventListener(const Event<Args...>& event, T* owner, void (U::*operation)(Args...)) {
        RemoveEventListener(event, engine::Callback<Args...>(owner, operation));
    }

    /// Raises an event: calls all its listeners, in the order in which they were added. If a listener throws, those after it are not called.
    template <class... Args>
    static void EventTrigger(const Event<Args...>& event, std::type_identity_t<Args>... args) {
        auto* info = Entry(event, false);
        if (!info) return;
        auto chain = info->actions;
        if (!chain) return;
        for (const auto& action : *chain) action(args...);
    }

    static void Clear() { eventDic.clear(); }

private:
    template <class... Args>
    static EventInfo<Args...>* Entry(const Event<Args...>& event, bool make) {
        auto found = eventDic.find(std::string_view(event.name));
        if (found == eventDic.end()) {
            if (!make) return nullptr;
            found = eventDic.emplace(event.name, std::make_unique<EventInfo<Args...>>()).first;
        }
        auto* info = dynamic_cast<EventInfo<Args...>*>(found->second.get());
        if (!info) engine::LogError("event {} is used with other types of arguments than the first time", event.name);
        return info;
    }

    struct TextHash {
        using is_transparent = void;
        size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
    };
    static std::unordered_map<std::string, std::unique_ptr<IEventInfo>, TextHash, std::equal_to<>> eventDic;
};

}  // namespace Vantorel
