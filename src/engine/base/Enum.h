// ENUM_NAMES: gives an enumeration the names of its values, so that they can be read and written as text.
//
//     enum class Rarity { Normal, Rare, Epic };
//     ENUM_NAMES(Rarity, Normal, Rare, Epic)
//
// Write it right after the enumeration, in the same namespace. Saves contain the names and numbers of values, so never change either.
#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace engine {

struct EnumEntry {
    std::string name;
    int64_t value;
};

/// The names of an enumeration and their values, as `ENUM_NAMES` lists them.
class EnumInfo {
public:
    template <class... E>
    static EnumInfo Make(std::string_view type, std::string_view names, E... values) {
        return EnumInfo(type, names, {static_cast<int64_t>(values)...});
    }

    const std::string& TypeName() const { return typeName_; }
    /// Returns the names and their values, in the order in which `ENUM_NAMES` lists them.
    const std::vector<EnumEntry>& Entries() const { return entries_; }
    /// Returns the name of a value, the first one if it has several; null if it has none.
    const std::string* NameOf(int64_t value) const;
    /// Returns the value with this name. A text that is a whole number gives that number, even if no value has it. Any other text gives std::nullopt.
    std::optional<int64_t> Parse(std::string_view text) const;

private:
    EnumInfo(std::string_view type, std::string_view names, std::vector<int64_t> values);

    std::string typeName_;
    std::vector<EnumEntry> entries_;
};

/// An enumeration that has names, because `ENUM_NAMES` lists them.
template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E value) { EnumInfoOf(value); };

template <NamedEnum E>
const EnumInfo& EnumOf() {
    return EnumInfoOf(E());
}

/// Returns the name of a value, or its number as text if it has no name.
template <NamedEnum E>
std::string NameOf(E value) {
    const std::string* name = EnumOf<E>().NameOf(static_cast<int64_t>(value));
    return name ? *name : std::to_string(static_cast<int64_t>(value));
}

/// Returns the value with this name. A text that is a whole number is converted, even if no value has that number. Any other text gives std::nullopt.
template <NamedEnum E>
std::optional<E> ParseEnum(std::string_view text) {
    auto value = EnumOf<E>().Parse(text);
    return value ? std::optional<E>(static_cast<E>(*value)) : std::nullopt;
}

/// An enumeration whose values are flags (`ENUM_FLAGS`). They may be combined, so a valid number needn't have a name.
template <class E>
concept FlagEnum = std::is_enum_v<E> && requires(E value) {
    { Any(value) } -> std::same_as<bool>;
};

namespace detail {

/// True if an enumeration declares this value: then `__PRETTY_FUNCTION__` ends with "Rarity::Epic". For any other number it ends with "(Rarity)7".
template <auto VALUE>
consteval bool IsDeclared() {
    std::string_view text = __PRETTY_FUNCTION__;
    char next = text[text.rfind(')') + 1];
    return next != '-' && (next < '0' || next > '9');
}

template <class E, E... LISTED>
struct NameList {
    /// True if the enumeration declares this value, but `ENUM_NAMES` doesn't list it.
    template <int64_t VALUE>
    static consteval bool Forgets() {
        if constexpr (((static_cast<int64_t>(LISTED) == VALUE) || ...)) return false;
        else return IsDeclared<static_cast<E>(VALUE)>();
    }
    /// False if `ENUM_NAMES` lacks a value that the enumeration declares. May miss a value after a gap in the numbers, since trying every number
    /// would take too long.
    static consteval bool IsComplete() {
        return !Forgets<0>() && !(Forgets<static_cast<int64_t>(LISTED) + 1>() || ...) && !(Forgets<static_cast<int64_t>(LISTED) * 2>() || ...);
    }
};

}  // namespace detail

// Gives the enumeration `Type` the names of its values, so that they can be read and written as text. List all its values after `Type`. The macro
// defines a template, so that the names are only compiled in sources that use them, not wherever the header is included.
#define ENUM_NAMES(Type, ...)                                                                                                            \
    template <std::same_as<Type> Asked>                                                                                                  \
    const ::engine::EnumInfo& EnumInfoOf(Asked) {                                                                                        \
        using enum Type;                                                                                                                 \
        static_assert(::engine::detail::NameList<Asked, __VA_ARGS__>::IsComplete(), #Type " has a value that is missing in ENUM_NAMES"); \
        static const ::engine::EnumInfo info = ::engine::EnumInfo::Make(#Type, #__VA_ARGS__, __VA_ARGS__);                               \
        return info;                                                                                                                     \
    }

/// Defines the bit operators for an enumeration whose values are flags, and `Any(value)`, which is true if at least one flag is set.
#define ENUM_FLAGS(Type)                                                                                                       \
    constexpr Type operator|(Type a, Type b) {                                                                                 \
        return static_cast<Type>(static_cast<std::underlying_type_t<Type>>(a) | static_cast<std::underlying_type_t<Type>>(b)); \
    }                                                                                                                          \
    constexpr Type operator&(Type a, Type b) {                                                                                 \
        return static_cast<Type>(static_cast<std::underlying_type_t<Type>>(a) & static_cast<std::underlying_type_t<Type>>(b)); \
    }                                                                                                                          \
    constexpr Type operator~(Type a) { return static_cast<Type>(~static_cast<std::underlying_type_t<Type>>(a)); }              \
    constexpr Type& operator|=(Type& a, Type b) { return a = a | b; }                                                          \
    constexpr Type& operator&=(Type& a, Type b) { return a = a & b; }                                                          \
    constexpr bool Any(Type a) { return static_cast<std::underlying_type_t<Type>>(a) != 0; }

}  // namespace engine
