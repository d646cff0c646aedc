// What the engine knows about a component class: its name, how to create a component, its fields, and which callbacks it overrides.
//
//     // BallManager.cpp
//     REGISTER_COMPONENT(BallManager)
//
// makes the class known to templates and scenes by its name. A class that is only added from code needs no registration.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/base/Fields.h"
#include "engine/scene/Component.h"

namespace engine {

/// Describes one class of components, so that templates and scenes can create it by name.
struct ComponentClass {
    std::string name;
    const std::type_info* type = nullptr;
    std::unique_ptr<Component> (*create)() = nullptr;
    const FieldTable* (*fields)() = nullptr;
    void* (*address)(Component&) = nullptr;   ///< returns a component's address as this class, from which the offsets in `fields` count
    uint32_t moments = 0;                     ///< has the bit `1 << Moment` for every callback of `Moment` that the class overrides
    int firstFrameOrder = 0;                  ///< `OnFirstFrame` of lower numbers is called first; `FIRST_FRAME_ORDER` in the class sets it
    std::vector<ComponentOperation> operations;  ///< functions that animation clips may call by name; see `OPERATION`
};

namespace detail {
// Returns whether a class overrides a callback of `Component`. Pass the function's address, such as `&T::OnFrame`: its type names the class that
// defines the function.
template <class M>
constexpr bool IsOverridden(M) {
    return !std::is_same_v<M, void (Component::*)()>;
}
}  // namespace detail

template <class T>
constexpr uint32_t OverriddenMoments() {
    uint32_t mask = 0;
    if (detail::IsOverridden(&T::OnFirstFrame)) mask |= 1u << static_cast<int>(Moment::FirstFrame);
    if (detail::IsOverridden(&T::OnStep)) mask |= 1u << static_cast<int>(Moment::Step);
    if (detail::IsOverridden(&T::OnFrame)) mask |= 1u << static_cast<int>(Moment::Frame);
    if (detail::IsOverridden(&T::OnLateFrame)) mask |= 1u << static_cast<int>(Moment::LateFrame);
    return mask;
}

/// Returns the name of a class as it is in the source, without its namespace.
std::string ReadableClassName(const std::type_info& type);

/// Returns the description of the component class `T`. All calls return the same object.
template <class T>
ComponentClass& ClassOf() {
    static ComponentClass description = [] {
        ComponentClass made;
        made.name = ReadableClassName(typeid(T));
        made.type = &typeid(T);
        made.create = []() -> std::unique_ptr<Component> { return std::make_unique<T>(); };
        made.fields = [] { return &FieldsOf<T>(); };
        made.address = [](Component& component) -> void* { return static_cast<T*>(&component); };
        made.moments = OverriddenMoments<T>();
        if constexpr (requires { T::FIRST_FRAME_ORDER; }) made.firstFrameOrder = T::FIRST_FRAME_ORDER;
        if constexpr (requires { T::Operations(); }) made.operations = T::Operations();
        return made;
    }();
    return description;
}

/// Returns the description of the component class with this name; null if none is registered.
const ComponentClass* FindComponentClass(std::string_view name);
bool RegisterComponentClass(ComponentClass& description);

/// Lets animation clips call a member function by its name. The function takes no arguments. Write this inside the component class:
///
///     static std::vector<ComponentOperation> Operations() { return {OPERATION(SoundEvent, StarAppear)}; }
#define OPERATION(Class, Name)                                                               \
    ::engine::ComponentOperation {                                                           \
        #Name, [](::engine::Component& component) { static_cast<Class&>(component).Name(); } \
    }

/// In a .cpp file: makes a component class known to templates and scenes by its name.
#define REGISTER_COMPONENT(Class) [[maybe_unused]] static const bool registered##Class = ::engine::RegisterComponentClass(::engine::ClassOf<Class>());

}  // namespace engine
