// Random choices for the game's rules. All of them draw from `engine::GameRandom()`, so one draw more or less changes everything that is
// drawn later.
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

    /// Shuffles the elements from the index `start` to the end, in place.
    template <class T>
    static std::vector<T>& RandomList(std::vector<T>& list, int start = 0) {
        for (int i = static_cast<int>(list.size()) - 1; i >= start; --i) {
            int other = engine::GameRandom().Range(start, i + 1);
            std::swap(list[static_cast<size_t>(i)], list[static_cast<size_t>(other)]);
        }
        return list;
    }

    /// Returns a random element. The list must not be empty.
    template <class T>
    static const T& RandomSelect(const std::vector<T>& list) {
        return list[static_cast<size_t>(engine::GameRandom().Range(0, static_cast<int>(list.size())))];
    }

    /// Returns a random element; `getWeight` returns an integer weight for each. If all weights are 0, all elements are equally likely.
    /// Null if the list is empty.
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

    /// Returns a random element; `weights` has a weight for each. Null, with an error in the log, if the lengths differ or the list is empty.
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

    /// Returns the URL of a file in the app's read-only content.
    static std::string GetStreamingAssetFilePath(std::string_view fileName);
};

/// A random trigger with a pseudo-random distribution: its chance starts low after each success and grows with each failure. So there are no long
/// series of successes or failures, while on average it succeeds with the given probability.
class PRDRandom {
public:
    /// Sets the average probability. If it is unchanged, the failures since the last success still count.
    void Init(float probability);
    bool PRDRoll();

    float Chance() const { return c * static_cast<float>(n); }  ///< probability that the next roll succeeds

private:
    int n = 0;
    float p = 0, c = 0;
};

/// Computes by how much the chance of a `PRDRandom` grows with each attempt. `GetPRDC` rounds the probability down to whole percents and
/// reads the result from a table; `CFromP` computes it, and `PFromC` is the inverse function.
class PRDMap {
public:
    static float GetPRDC(float probability);
    static float CFromP(float probability);
    static float PFromC(float constant);
};

/// Chooses the elements of star bricks: each about equally often, and never the same one twice in a row. `PutElement` gives an element back whose
/// brick is gone.
class ElementRandomPool {
public:
    static void InitPool();
    static ElementType GetElement();
    static void PutElement(ElementType element);
};

}  // namespace Vantorel
