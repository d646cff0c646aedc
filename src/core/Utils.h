// Random choices for the game's rules. All of them take their random numbers from `engine::GameRandom()`. So one call more or less changes the
// results of all later calls.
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

    /// Shuffles the elements of `list` from the index `start` to the end, in place.
    template <class T>
    static std::vector<T>& RandomList(std::vector<T>& list, int start = 0) {
        for (int i = static_cast<int>(list.size()) - 1; i >= start; --i) {
            int other = engine::GameRandom().Range(start, i + 1);
            std::swap(list[static_cast<size_t>(i)], list[static_cast<size_t>(other)]);
        }
        return list;
    }

    /// Returns a random element of `list`, which must not be empty.
    template <class T>
    static const T& RandomSelect(const std::vector<T>& list) {
        return list[static_cast<size_t>(engine::GameRandom().Range(0, static_cast<int>(list.size())))];
    }

    /// Returns a random element of `list`; null if the list is empty. `getWeight` returns the weight of an element as an integer. If all weights are
    /// 0, all elements are equally likely.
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

    /// Returns a random element of `list`. `weights` contains one weight for each element. Returns null and logs an error if the list is empty or
    /// `weights` has another length.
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

    /// Not used. Returns the URL of a file in the app's read-only content. Returns a full path unchanged.
    static std::string GetStreamingAssetFilePath(std::string_view fileName);
};

/// Makes random decisions without long series of successes or failures: after a success the chance is low, and it grows with each failure. On
/// average, decisions succeed with the probability that `Init` gets.
class PRDRandom {
public:
    /// Sets how likely a success is on average, from 0 to 1. Each failure raises the chance of the next decision; if `probability` is new, the chance
    /// starts low again.
    void Init(float probability);
    bool PRDRoll();

    float Chance() const { return c * static_cast<float>(n); }  ///< probability that the next roll succeeds

private:
    int n = 0;
    float p = 0, c = 0;
};

/// Converts between the average probability p of a `PRDRandom` and its constant c: the n-th attempt since the last success has the chance n * c.
/// `GetPRDC` is a faster `CFromP`, which rounds the probability down to whole percents.
class PRDMap {
public:
    static float GetPRDC(float probability);
    static float CFromP(float probability);
    static float PFromC(float constant);
};

/// Chooses an element for each new star brick: one that few star bricks on the field have, and never the same one twice in a row. Call `PutElement`
/// when a star brick leaves the field.
class ElementRandomPool {
public:
    static void InitPool();
    static ElementType GetElement();
    static void PutElement(ElementType element);
};

}  // namespace Vantorel
