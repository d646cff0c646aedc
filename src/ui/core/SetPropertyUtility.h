// For setters that act only if the value has changed:
//
//     if (SetProperty(color_, color)) SetVerticesDirty();
#pragma once

#include <type_traits>
#include <utility>

namespace Lumora {

/// `SetProperty` stores a value in `current`. Returns false if `current` had this value already.
template <class T>
bool SetProperty(T& current, const std::type_identity_t<T>& value) {
    if (current == value) return false;
    current = value;
    return true;
}

}  // namespace Lumora
