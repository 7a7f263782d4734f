#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/base/NamedEnum.h"

namespace vrel {

// Any JSON value, as the bridge needs it: members keep their order, integers have 64 bits, and no read throws. What is
// absent, or of another kind than asked for, reads as the fallback.
class JSONObject {
public:
    using Members = std::initializer_list<std::pair<std::string_view, JSONObject>>;

    JSONObject() = default;  // null
    JSONObject(bool flag) : value(flag) {}
    JSONObject(std::integral auto number) : value(static_cast<int64_t>(number)) {}
    JSONObject(double number) : value(number) {}
    JSONObject(std::string text) : value(std::move(text)) {}
    JSONObject(const char* text) : value(std::string(text)) {}
    template <NamedEnum E>
    JSONObject(E named) : value(EnumName(named)) {}

    static JSONObject Object(Members members = {});
    static JSONObject Array();
    template <class T>
    static JSONObject Array(const std::vector<T>& list) {
        JSONObject array = Array();
        for (const T& item : list) array.Add(item);
        return array;
    }
    // The native side takes null for an empty list.
    template <class T>
    static JSONObject ArrayOrNull(const std::vector<T>& list) {
        return list.empty() ? JSONObject() : Array(list);
    }

    static JSONObject Parse(std::string_view text);  // null when it is no JSON
    std::string Print() const;

    bool IsNull() const { return std::holds_alternative<std::monostate>(value); }
    bool IsFlag() const { return std::holds_alternative<bool>(value); }
    bool IsText() const { return std::holds_alternative<std::string>(value); }
    bool IsArray() const { return std::holds_alternative<ArrayTag>(value); }
    bool IsObject() const { return std::holds_alternative<ObjectTag>(value); }
    bool HasMembers() const { return !names.empty(); }
    bool Has(std::string_view name) const;

    bool Flag() const;
    int Int(int fallback = 0) const;
    int64_t Int64(int64_t fallback = 0) const;
    double Number() const;
    std::string Text(std::string_view fallback = {}) const;

    const JSONObject& operator[](std::string_view name) const;
    // The elements of an array, or the values of an object's members.
    const std::vector<JSONObject>& Children() const { return children; }
    const std::vector<std::string>& Names() const { return names; }

    // What `read` makes of each element; nothing when this is no array.
    template <class Read>
    auto List(Read read) const {
        std::vector<decltype(read(*this))> list;
        if (IsArray())
            for (const JSONObject& item : children) list.push_back(read(item));
        return list;
    }
    template <class T>
    std::vector<T> List() const {
        return List([](const JSONObject& item) { return T(item); });
    }

    // A member that exists keeps its place.
    JSONObject& Set(std::string_view name, JSONObject member);
    JSONObject& Set(Members members);
    void Add(JSONObject item);

private:
    struct ArrayTag {};
    struct ObjectTag {};

    std::variant<std::monostate, bool, int64_t, double, std::string, ArrayTag, ObjectTag> value;
    std::vector<JSONObject> children;
    std::vector<std::string> names;
};

// The enumerator of exactly that name.
template <NamedEnum E>
E ByName(std::string_view name, E fallback) {
    for (const EnumTable::Entry& entry : EnumTableOf(fallback).Entries())
        if (entry.name == name) return static_cast<E>(entry.value);
    return fallback;
}

}  // namespace vrel
