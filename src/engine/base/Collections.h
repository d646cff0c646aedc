// Maps and sets that keep the order in which entries were added, also after removals, saving and loading.
// Saved records must use these, because their JSON text is hashed: the same content has to give the same text.
#pragma once

#include <cstddef>
#include <stdexcept>
#include <unordered_map>
#include <utility>
#include <vector>

namespace engine {

/// A hash map that is iterated in the order in which the keys were added. Removing a key takes linear time.
template <class K, class V, class Hash = std::hash<K>>
class OrderedMap {
public:
    using Entry = std::pair<K, V>;
    using key_type = K;
    using mapped_type = V;

    bool empty() const { return entries_.empty(); }
    size_t size() const { return entries_.size(); }
    auto begin() { return entries_.begin(); }
    auto end() { return entries_.end(); }
    auto begin() const { return entries_.begin(); }
    auto end() const { return entries_.end(); }

    bool Contains(const K& key) const { return places_.contains(key); }
    V* Find(const K& key) {
        auto place = places_.find(key);
        return place == places_.end() ? nullptr : &entries_[place->second].second;
    }
    const V* Find(const K& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
    /// Returns the value of `key`, or `missing` if the map has no such key.
    V Get(const K& key, V missing = V()) const {
        const V* found = Find(key);
        return found ? *found : missing;
    }
    const V& At(const K& key) const {
        if (const V* found = Find(key)) return *found;
        throw std::out_of_range("OrderedMap: no such key");
    }
    /// Returns the value of `key`. If the map has no such key, first adds it at the end with a default value.
    V& operator[](const K& key) {
        auto [place, added] = places_.try_emplace(key, entries_.size());
        if (added) entries_.emplace_back(key, V());
        return entries_[place->second].second;
    }
    /// Adds a key at the end with this value, or replaces the value of an existing key, which keeps its place in the order.
    void Set(const K& key, V value) { (*this)[key] = std::move(value); }
    /// Adds a key at the end with this value. If the map has the key already, returns false and changes nothing.
    bool Add(const K& key, V value) {
        if (!places_.try_emplace(key, entries_.size()).second) return false;
        entries_.emplace_back(key, std::move(value));
        return true;
    }
    bool Remove(const K& key) {
        auto found = places_.find(key);
        if (found == places_.end()) return false;
        size_t place = found->second;
        places_.erase(found);
        entries_.erase(entries_.begin() + static_cast<std::ptrdiff_t>(place));
        for (size_t i = place; i < entries_.size(); ++i) places_[entries_[i].first] = i;
        return true;
    }
    void Clear() {
        entries_.clear();
        places_.clear();
    }
    bool operator==(const OrderedMap& other) const { return entries_ == other.entries_; }

private:
    std::vector<Entry> entries_;
    std::unordered_map<K, size_t, Hash> places_;
};

/// A hash set that is iterated in the order in which the elements were added. Removing an element takes linear time.
template <class K, class Hash = std::hash<K>>
class OrderedSet {
public:
    using key_type = K;

    bool empty() const { return entries_.empty(); }
    size_t size() const { return entries_.size(); }
    auto begin() const { return entries_.begin(); }
    auto end() const { return entries_.end(); }
    const K& operator[](size_t index) const { return entries_[index]; }

    bool Contains(const K& key) const { return places_.contains(key); }
    bool Add(const K& key) {
        if (!places_.try_emplace(key, entries_.size()).second) return false;
        entries_.push_back(key);
        return true;
    }
    bool Remove(const K& key) {
        auto found = places_.find(key);
        if (found == places_.end()) return false;
        size_t place = found->second;
        places_.erase(found);
        entries_.erase(entries_.begin() + static_cast<std::ptrdiff_t>(place));
        for (size_t i = place; i < entries_.size(); ++i) places_[entries_[i]] = i;
        return true;
    }
    void Clear() {
        entries_.clear();
        places_.clear();
    }
    bool operator==(const OrderedSet& other) const { return entries_ == other.entries_; }

private:
    std::vector<K> entries_;
    std::unordered_map<K, size_t, Hash> places_;
};

}  // namespace engine
