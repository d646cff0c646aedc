// For setters that act only if the value has changed:
//
//     if (SetProperty(color_, color)) SetVerticesDirty();
#pragma once

#include <type_traits>
#include <utility>

namespace Lumora {

/// Stores the value. Returns false if it is the same as before.
template <class T>
bool SetProperty(T& current, const std::type_identity_t<T>& value) {
    if (current == value) return false;
    current = value;
    return true;
}

}  // namespace Lumora
