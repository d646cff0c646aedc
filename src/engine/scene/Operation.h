// A component and one of its operations without arguments, bound in a template: what a button does.
#pragma once

#include <string>

#include "engine/base/Ref.h"
#include "engine/scene/Component.h"

namespace engine {

struct Operation {
    Ref<Component> component;
    std::string name;

    /// Does nothing once the component is gone; an unknown name is an error in the log.
    void operator()() const;
    explicit operator bool() const { return component && !name.empty(); }
    /// Refuses a name that the component does not list.
    void Decode() const;

    FIELDS(component, name)

private:
    const ComponentOperation* Find() const;
};

}  // namespace engine
