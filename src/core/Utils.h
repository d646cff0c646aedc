// Chance and choice. Everything here draws from the one generator of the game's rules, so number and order of draws matter.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/GameTypes.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"

namespace Vantorel {

struct Utils {
    static bool RandomTrue(float rate) { return engine::GameRandom().Value() < rate || rate >= 1; }

    /// Shuffles from an index to the end, in place.
    template <class T>
    static std::vector<T>& RandomList(std::vector<T>& list, int start = 0) {
        for (int i = static_cast<int>(list.size()) - 1; i >= start; --i) {
            int other = engine::GameRandom().Range(start, i + 1);
            std::swap(list[static_cast<size_t>(i)], list[static_cast<size_t>(other)]);
        }
        return list;
    }

    /// The list must not be empty.
    template <class T>
    static const T& RandomSelect(const std::vector<T>& list) {
        return list[static_cast<size_t>(engine::GameRandom().Range(0, static_cast<int>(list.size())))];
    }

    /// By whole weights; all 0: evenly. Null for an empty list.
    template <class T, class F>
        requires std::is_invocable_r_v<int, F, const T&>
    static const T* RandomSelect(const std::vector<T>& list, F&& getWeight) {
        if (list.empty()) return nullptr;
        int total = 0;
        for (const T& entry : list) total += getWeight(entry);
        if (total == 0) return &RandomSelect(list);
        int drawn = engine::GameRandom().Range(0, total);
        for (const T& entry : list)
            if ((drawn -= getWeight(entry)) < 0) return &entry;
        return &list.back();
    }

    /// By a list of weights beside the list. Null, with an error, when their lengths differ or there is nothing to draw.
    template <class T>
    static const T* RandomSelect(const std::vector<T>& list, const std::vector<float>& weights) {
        if (list.size() != weights.size() || list.empty()) {
            engine::LogError("Length Error");
            return nullptr;
        }
        float total = 0;
        for (float weight : weights) total += weight;
        float drawn = engine::GameRandom().Range(0.0f, total), sum = 0;
        for (size_t i = 0; i < list.size(); ++i)
            if (drawn < (sum += weights[i])) return &list[i];
        return &RandomSelect(list);
    }

    /// Address of a file in the app's read-only content.
    static std::string GetStreamingAssetFilePath(std::string_view fileName);
};

/// A trigger whose chance grows with every failure, so that luck and bad luck stay short. The long-run rate is the nominal one.
class PRDRandom {
public:
    /// The same probability again keeps the count of attempts.
    void Init(float probability);
    bool PRDRoll();

    float Chance() const { return c * static_cast<float>(n); }  ///< of the next roll

private:
    int n = 0;
    float p = 0, c = 0;
};

/// The growth of a chance for whole percents, computed once.
class PRDMap {
public:
    static float GetPRDC(float probability);
    static float CFromP(float probability);
    static float PFromC(float constant);
};

/// Deals the elements of star bricks evenly, never one twice in a row.
class ElementRandomPool {
public:
    static void InitPool();
    static ElementType GetElement();
    static void PutElement(ElementType element);
};

}  // namespace Vantorel
