// A call that a button of a template or an animation clip makes: a component, and the name of one of its operations (`OPERATION` in ClassRegistry.h).
#pragma once

#include <string>

#include "engine/base/Ref.h"
#include "engine/scene/Component.h"

namespace engine {

struct Operation {
    Ref<Component> component;
    std::string name;

    /// Calls the operation. Does nothing if the component was destroyed; logs an error if the component has no operation of this name.
    void operator()() const;
    explicit operator bool() const { return component && !name.empty(); }
    /// Called after the fields were read from JSON: throws `std::invalid_argument` if the component has no operation called `name`.
    void Decode() const;

    FIELDS(component, name)

private:
    const ComponentOperation* Find() const;
};

}  // namespace engine
