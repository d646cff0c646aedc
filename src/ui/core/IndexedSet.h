// A set whose items also have an index. Adding, finding and removing an item take constant time.
//
// Removing an item moves the last one into its place. The items are therefore in the order of adding only until one is removed. A loop that
// removes the item at an index has to look at the same index again.
#pragma once

#include <algorithm>
#include <cassert>
#include <unordered_map>
#include <vector>

namespace Lumora {

template <class T, class Hash = std::hash<T>>
class IndexedSet {
public:
    int Count() const { return static_cast<int>(list_.size()); }
    bool IsEmpty() const { return list_.empty(); }
    const T& operator[](int index) const { return list_[static_cast<size_t>(index)]; }
    const std::vector<T>& Items() const { return list_; }
    bool Contains(const T& item) const { return places_.contains(item); }
    /// Returns the index of an item; -1 if it isn't in the set.
    int IndexOf(const T& item) const {
        auto found = places_.find(item);
        return found == places_.end() ? -1 : found->second;
    }

    /// Adds an item that isn't in the set yet. If it may be there already, use `AddUnique`.
    void Add(const T& item) {
        [[maybe_unused]] bool isNew = AddUnique(item);
        assert(isNew && "the set has this item already");
    }
    /// Adds an item. Returns false if it is in the set already.
    bool AddUnique(const T& item) {
        if (!places_.try_emplace(item, Count()).second) return false;
        list_.push_back(item);
        return true;
    }
    /// Removes the item at `index`, and puts `item`, which isn't in the set yet, in its place.
    void Replace(int index, const T& item) {
        places_.erase((*this)[index]);
        places_[item] = index;
        list_[static_cast<size_t>(index)] = item;
    }
    bool Remove(const T& item) {
        int index = IndexOf(item);
        if (index >= 0) RemoveAt(index);
        return index >= 0;
    }
    void RemoveAt(int index) {
        places_.erase((*this)[index]);
        if (index < Count() - 1) {
            places_[list_.back()] = index;
            list_[static_cast<size_t>(index)] = std::move(list_.back());
        }
        list_.pop_back();
    }
    template <class F>
    void RemoveAll(const F& matches) {
        for (int i = 0; i < Count();)
            if (matches((*this)[i])) RemoveAt(i);
            else ++i;
    }
    void Clear() {
        list_.clear();
        places_.clear();
    }
    /// `Sort` sorts the items by `isBefore`; equal ones keep their order.
    template <class F>
    void Sort(const F& isBefore) {
        std::sort(list_.begin(), list_.end(), [&](const T& a, const T& b) {
            if (isBefore(a, b)) return true;
            return !isBefore(b, a) && places_.at(a) < places_.at(b);
        });
        for (int i = 0; i < Count(); ++i) places_[(*this)[i]] = i;
    }

private:
    std::vector<T> list_;
    std::unordered_map<T, int, Hash> places_;
};

}  // namespace Lumora
