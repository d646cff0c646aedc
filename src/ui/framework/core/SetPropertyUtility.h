// For setters that do something only when the value is another one:
//
//     if (SetProperty(color_, color)) SetVerticesDirty();
#pragma once

#include <type_traits>
#include <utility>

namespace Lumora {

/// Stores the value; false when it was there already.
template <class T>
bool SetProperty(T& current, const std::type_identity_t<T>& value) {
    if (current == value) return false;
    current = value;
    return true;
}

}  // namespace Lumora
