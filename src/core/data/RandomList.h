// A list that returns each of its elements once before it starts again: in their order, or shuffled anew each time.
#pragma once

#include <vector>

#include "core/Utils.h"
#include "engine/base/Fields.h"

namespace Vantorel {

template <class T>
class RandomList {
public:
    std::vector<T> list;  ///< the elements; changes take effect after `ResetAll`
    bool randomOnInit = false;  ///< whether the elements are returned in random order

    RandomList() = default;
    explicit RandomList(std::vector<T> items, bool isShuffled = false) : list(std::move(items)), randomOnInit(isShuffled) {}

    /// Returns the next element. The list must not be empty. The element is returned by reference, so that a `RandomList` inside it keeps
    /// its position.
    T& GetNextValue() {
        CheckInit();
        if (next_ == dealt_.size()) ResetRandom();
        return dealt_.at(next_++);
    }
    /// Starts again with the same elements, which are shuffled if `randomOnInit` is set.
    void ResetRandom() {
        next_ = 0;
        if (randomOnInit) Utils::RandomList(dealt_);
    }
    /// Takes over the changes of `list` and starts again.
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
