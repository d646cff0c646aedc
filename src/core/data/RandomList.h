// A bag that deals each of its items once before it begins anew: in their order, or shuffled each time.
#pragma once

#include <vector>

#include "core/Utils.h"
#include "engine/base/Fields.h"

namespace Vantorel {

template <class T>
class RandomList {
public:
    std::vector<T> list;  ///< changes show after `ResetAll`
    bool randomOnInit = false;

    RandomList() = default;
    explicit RandomList(std::vector<T> items, bool isShuffled = false) : list(std::move(items)), randomOnInit(isShuffled) {}

    /// The bag must hold something. What bags the item has itself go on from deal to deal.
    T& GetNextValue() {
        CheckInit();
        if (next_ == dealt_.size()) ResetRandom();
        return dealt_.at(next_++);
    }
    void ResetRandom() {
        next_ = 0;
        if (randomOnInit) Utils::RandomList(dealt_);
    }
    void ResetAll() {
        isFilled_ = false;
        CheckInit();
        next_ = 0;
    }

    FIELDS(list, randomOnInit)

private:
    void CheckInit() {
        if (std::exchange(isFilled_, true)) return;
        dealt_ = list;
        if (randomOnInit) Utils::RandomList(dealt_);
    }

    std::vector<T> dealt_;
    size_t next_ = 0;
    bool isFilled_ = false;
};

}  // namespace Vantorel
