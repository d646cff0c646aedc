// Settings that can have different values for each chapter, background, element, brick shape or rarity.
//
// `GetValue` returns the value for the chapter, element and so on that the caller names. `Value` returns the value for the current chapter or
// background. Both return `defaultValue` if `useOverride` is false or there is no special value. In content files, a plain value can stand for the
// whole setting: then it is `defaultValue`.
#pragma once

#include <functional>
#include <vector>

#include "core/GameTypes.h"
#include "engine/base/Collections.h"
#include "engine/base/Fields.h"

namespace Vantorel {

/// The indices of the current chapter and its background, counted from 0. `LevelManager` sets them. Outside of battles both are 0.
struct CurrentLook {
    static int& TemplateIndex();
    static int& BackgroundIndex();
};

namespace detail {
template <class T>
const T& Replaced(const T& defaultValue, bool useOverride, const std::vector<T>& list, int index) {
    return useOverride && index >= 0 && index < static_cast<int>(list.size()) ? list[static_cast<size_t>(index)] : defaultValue;
}
}  // namespace detail

template <class T>
struct OverrideLevelConfig {
    T defaultValue{};
    bool useOverride = false;
    std::vector<T> levelOverride;

    const T& GetValue(int index) const { return detail::Replaced(defaultValue, useOverride, levelOverride, index); }
    const T& Value() const { return GetValue(CurrentLook::TemplateIndex()); }

    static constexpr bool IS_WRAPPER = true;
    FIELDS(defaultValue, useOverride, levelOverride)
};

template <class T>
struct OverrideBackgroundConfig {
    T defaultValue{};
    bool useOverride = false;
    std::vector<T> backgroundOverride;

    const T& GetValue(int index) const { return detail::Replaced(defaultValue, useOverride, backgroundOverride, index); }
    const T& Value() const { return GetValue(CurrentLook::BackgroundIndex()); }

    static constexpr bool IS_WRAPPER = true;
    FIELDS(defaultValue, useOverride, backgroundOverride)
};

template <class T>
struct OverrideElementConfig {
    T defaultValue{};
    bool useOverride = false;
    std::vector<T> elementOverride = std::vector<T>(4);  ///< values for fire, ice, wind and thunder, in this order

    const T& GetValue(ElementType element) const {
        bool isElement = element != ElementType::None && element != ElementType::End;
        return detail::Replaced(defaultValue, useOverride && isElement, elementOverride, static_cast<int>(element) - 1);
    }

    static constexpr bool IS_WRAPPER = true;
    FIELDS(defaultValue, useOverride, elementOverride)
};

template <class T>
struct OverrideShapeConfig {
    T defaultValue{};
    bool useOverride = false;
    std::vector<T> shapeOverride = std::vector<T>(3);

    const T& GetValue(BrickShape shape) const { return detail::Replaced(defaultValue, useOverride, shapeOverride, static_cast<int>(shape) - 1); }

    static constexpr bool IS_WRAPPER = true;
    FIELDS(defaultValue, useOverride, shapeOverride)
};

template <class T>
struct OverrideRogueData {
    T defaultValue{};
    bool useOverride = false;
    std::vector<T> elementOverride = std::vector<T>(5);  ///< one value for each `Rarity`, not for each element, despite the name

    const T& GetValue(int index) const { return detail::Replaced(defaultValue, useOverride, elementOverride, index); }
    const T& Value() const { return defaultValue; }

    static constexpr bool IS_WRAPPER = true;
    FIELDS(defaultValue, useOverride, elementOverride)
};

template <class T>
struct OverrideDataList {
    T defaultValue{};
    bool useOverride = false;
    std::vector<T> overrideValue;
    std::function<int()> defaultIndex;

    const T& GetValue(int index) const { return detail::Replaced(defaultValue, useOverride, overrideValue, index); }
    const T& Value() const { return defaultIndex ? GetValue(defaultIndex()) : defaultValue; }

    static constexpr bool IS_WRAPPER = true;
    FIELDS(defaultValue, useOverride, overrideValue)
};

template <class K, class T>
struct OverrideDataDict {
    T defaultValue{};
    bool useOverride = false;
    engine::OrderedMap<K, T> overrideValue;
    std::function<K()> defaultIndex;

    const T& GetValue(const K& key) const {
        const T* found = useOverride ? overrideValue.Find(key) : nullptr;
        return found ? *found : defaultValue;
    }
    const T& Value() const { return defaultIndex ? GetValue(defaultIndex()) : defaultValue; }

    static constexpr bool IS_WRAPPER = true;
    FIELDS(defaultValue, useOverride, overrideValue)
};

}  // namespace Vantorel
