/*
 * Entries lie in one vector in order of arrival, and a hash index from key to place joins them
 * once there are more than eight. Lookups by key go through PlaceOf, which uses the index if it
 * has been built and otherwise scans. New entries go through Append, which does not look for
 * duplicates, so its callers search first. Append, Remove and Clear change both containers and
 * must keep them in step.
 */
#pragma once

#include <initializer_list>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/base/Error.h"
#include "engine/base/Text.h"

// A map that keeps the order in which its keys came. Replacing a value keeps its place, removing keeps the order of the
// rest. Adding or removing moves the values: walk Keys() or Values() where that can happen meanwhile.
template <class K, class V>
class OrderedMap {
public:
    using Entry = std::pair<K, V>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<Entry> initial) {
        // Through Set, so a repeated key keeps its first place and takes its last value: a=1, b=2,
        // a=3 gives a=3, b=2.
        for (const Entry& entry : initial) Set(entry.first, entry.second);
    }

    size_t Size() const { return entries.size(); }
    bool IsEmpty() const { return entries.empty(); }
    bool Contains(const K& key) const { return PlaceOf(key) != NOWHERE; }

    // nullptr when absent.
    V* Find(const K& key) { return const_cast<V*>(std::as_const(*this).Find(key)); }
    const V* Find(const K& key) const {
        const size_t place = PlaceOf(key);
        return place == NOWHERE ? nullptr : &entries[place].second;
    }

    // Throws when absent.
    V& At(const K& key) { return const_cast<V&>(std::as_const(*this).At(key)); }
    const V& At(const K& key) const {
        if (const V* value = Find(key)) return *value;
        Fail("key not found: ", key);
    }

    V GetOr(const K& key, V fallback = V()) const {
        const V* value = Find(key);
        return value ? *value : std::move(fallback);
    }

    // Adds an empty value when absent.
    V& operator[](const K& key) {
        V* value = Find(key);
        return value ? *value : Append(key, V());
    }

    // Adds or replaces.
    V& Set(const K& key, V value) {
        V* present = Find(key);
        return present ? *present = std::move(value) : Append(key, std::move(value));
    }

    // Throws when present.
    V& Add(const K& key, V value) {
        if (Contains(key)) Fail("key already present: ", key);
        return Append(key, std::move(value));
    }

    bool Remove(const K& key) {
        const size_t place = PlaceOf(key);
        if (place == NOWHERE) return false;
        // The key passed in may be a reference into this very entry, so the index is cleared with
        // the key moved out here, which outlives the erase.
        const Entry removed = std::move(entries[place]);
        entries.erase(entries.begin() + place);
        index.erase(removed.first);
        // Entries behind the gap slide down by one: after removing place 2, places 3 and 4 become
        // 2 and 3. This walks the whole index, so removal takes time in proportion to the size.
        for (auto& [other, at] : index) at -= at > place;
        return true;
    }

    void Clear() {
        index.clear();
        entries.clear();
    }
    void Reserve(size_t count) { entries.reserve(count); }

    // Throws std::out_of_range when there is no such place.
    const Entry& EntryAt(size_t place) const { return entries.at(place); }

    std::vector<K> Keys() const {
        std::vector<K> keys;
        for (const Entry& entry : entries) keys.push_back(entry.first);
        return keys;
    }
    std::vector<V> Values() const {
        std::vector<V> values;
        for (const Entry& entry : entries) values.push_back(entry.second);
        return values;
    }

    // Values may be changed through these, but not keys: the index would still hold the old one.
    auto begin() { return entries.begin(); }
    auto end() { return entries.end(); }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }

private:
    static constexpr size_t NOWHERE = static_cast<size_t>(-1);
    static constexpr size_t SEARCHED_IN_LINE = 8;  // smaller maps do without the index

    size_t PlaceOf(const K& key) const {
        // Once built, the index stays in use when the map shrinks to eight or fewer, until the
        // last entry goes.
        if (!index.empty()) {
            const auto found = index.find(key);
            return found == index.end() ? NOWHERE : found->second;
        }
        for (size_t place = 0; place < entries.size(); ++place)
            if (entries[place].first == key) return place;
        return NOWHERE;
    }

    V& Append(const K& key, V value) {
        entries.emplace_back(key, std::move(value));
        // Starts at the first place not yet indexed. The ninth entry finds the index empty and
        // adds places 0 to 8; the tenth adds only place 9.
        if (!index.empty() || entries.size() > SEARCHED_IN_LINE)
            for (size_t place = index.size(); place < entries.size(); ++place)
                index.emplace(entries[place].first, place);
        return entries.back().second;
    }

    // Names the key itself if it is a number, an enum or a string, and otherwise only its type.
    [[noreturn]] static void Fail(const char* message, const K& key) {
        if constexpr (std::is_arithmetic_v<K> || std::is_enum_v<K> || std::same_as<K, std::string>)
            throw GameError(message + Text::Of(key));
        else
            throw GameError(message + Text::TypeName(typeid(K)));
    }

    std::vector<Entry> entries;
    // Either empty or complete: a key missing here while others are present would count as absent.
    std::unordered_map<K, size_t> index;
};
