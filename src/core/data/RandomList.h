// An endless list: returns one element after the other, and starts again after the last one. It can shuffle the elements before each start.
#pragma once

#include <vector>

#include "core/Utils.h"
#include "engine/base/Fields.h"

namespace Vantorel {

template <class T>
class RandomList {
public:
    std::vector<T> list;  ///< the elements; call `ResetAll` after a change
    bool randomOnInit = false;  ///< whether the elements are returned in random order

    RandomList() = default;
    explicit RandomList(std::vector<T> items, bool isShuffled = false) : list(std::move(items)), randomOnInit(isShuffled) {}

    /// Returns the next element; after the last one, starts again. The order is random only if `randomOnInit` is set. The list must not be empty. The
    /// element is returned by reference, so that a `RandomList` inside it remembers its own next element.
    T& GetNextValue() {
        CheckInit();
        if (next_ == dealt_.size()) ResetRandom();
        return dealt_.at(next_++);
    }
    /// Starts again with the first element. If `randomOnInit` is set, shuffles the elements before.
    void ResetRandom() {
        next_ = 0;
        if (randomOnInit) Utils::RandomList(dealt_);
    }
    /// Starts again with the elements that `list` contains now. Call it after a change of `list`.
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
