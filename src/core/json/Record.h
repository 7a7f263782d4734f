#pragma once
#include <concepts>
#include <limits>
#include <map>
#include <optional>
#include <string>
#include <type_traits>
#include <vector>

#include "core/json/Json.h"
#include "engine/base/NamedEnum.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"

// Lists the members of a class that travel as JSON, under their own names. The members of its bases come first by
// themselves; a class that adds none needs no list. The class says in its public part that it has a list, and the list
// stands in its .cpp, so that whoever includes the record does not compile its JSON:
//
//     struct Pet : Core::Record {                         // Pet.h
//         int idx = 0;
//         std::optional<std::string> nick;  // null while unset
//         std::vector<Ref<Skill>> skills;
//         HAS_FIELDS;
//     };
//     FIELDS_OF(Pet, idx, nick, skills);                  // Pet.cpp
//
// Templates, and records that a single file uses, list them in place: FIELDS(idx, nick, skills);
//
// A member is a bool, number, text, enumeration, BigInteger, LocalTime, Json::Raw, a class with such a list (CText is
// one), or a Ref, optional, vector, OrderedMap or std::map of those; or a class derived from such a list or map.
//
// Reading skips unknown members and leaves absent ones as the constructor set them. Null empties a Ref, optional,
// list, map or text and leaves anything else. A Ref gets a new object; lists and maps are replaced. After its members
// are read, the record's public `void AfterDecode()` runs, if it has one.
#define HAS_FIELDS ::Json::Fields JsonFields() const
#define FIELDS_OF(Class, ...) ::Json::Fields Class::JsonFields() const JSON_SHAPE(__VA_ARGS__) static_assert(true)
#define FIELDS(...) ::Json::Fields JsonFields() const JSON_SHAPE(__VA_ARGS__) static_assert(true)

// A record from which others with a list derive names itself below its own, so that theirs begin with its members:
//
//     HAS_FIELDS;
//     HAS_HEIRS(Unit);
//
// Of the functions that this declares, a call with a record finds that of its nearest base, and never its own.
#define HAS_HEIRS(Class) \
    friend const Class* BaseOf(const auto* heir, const Class*) requires(!std::same_as<decltype(heir), const Class*>)

#define JSON_SHAPE(...)                                                                                      \
    {                                                                                                        \
        static const ::Json::Shape jsonShape(this, ::Json::FieldsOfBase(this), #__VA_ARGS__, {__VA_ARGS__}); \
        return {&jsonShape, this};                                                                           \
    }

namespace Core {

// The base of records that are shared by Ref. Through a Ref to any of its bases such a record is written in full.
// Small values that are copied need no base, only FIELDS.
class Record : public Object {
public:
    virtual Json::Fields JsonFields() const { return {}; }
    HAS_HEIRS(Record);
};

}  // namespace Core

namespace Json {

template <class T>
concept HasFields = requires(const T& record) {
    record.JsonFields();
};

const void* BaseOf(const void*, const void*);  // of a record that derives from none

template <class Parent, class Base>
concept HasNoOtherList = !HasFields<Parent> || std::same_as<decltype(&Parent::JsonFields), decltype(&Base::JsonFields)>;

template <class Base, class... Parents>
constexpr bool hasAllLists = (HasNoOtherList<Parents, Base> && ...);

template <class T>
Fields FieldsOfBase(const T* record) {
    using Base = std::remove_cv_t<std::remove_pointer_t<decltype(BaseOf(record, record))>>;
#ifndef __clang__  // only g++ can list the parents of a class
    static_assert(hasAllLists<Base, __direct_bases(T)...>, "A parent of this record has a list, but no HAS_HEIRS");
#endif
    if constexpr (std::is_void_v<Base>)
        return {};
    else
        return record->Base::JsonFields();
}

// A member that holds any JSON, as its text.
struct Raw {
    std::string json = "null";
};

#define JSON_FORM(Type)                                 \
    template <>                                         \
    struct Json::Form<Type> {                           \
        static void Write(Writer& writer, const Type&); \
        static void Read(Value json, Type&);            \
    }

}  // namespace Json

namespace Core {
class BigInteger;
class LocalTime;
}  // namespace Core

JSON_FORM(bool);
JSON_FORM(float);
JSON_FORM(double);
JSON_FORM(std::string);
JSON_FORM(Json::Raw);
JSON_FORM(Core::BigInteger);  // a text of the integer digits
JSON_FORM(Core::LocalTime);   // "2000-01-01T00:00:00"; what cannot be read counts as absent

namespace Json {

// The number that a member name or a text stands for; throws when it is none.
int64_t ToNumber(std::string_view text);

template <std::integral T>
T Saturated(int64_t number) {
    if (std::cmp_less(number, std::numeric_limits<T>::min())) return std::numeric_limits<T>::min();
    if (std::cmp_greater(number, std::numeric_limits<T>::max())) return std::numeric_limits<T>::max();
    return static_cast<T>(number);
}

// Map keys and enumerations as text, and back.
template <class T>
std::string ToName(const T& key) {
    if constexpr (std::is_same_v<T, std::string>)
        return key;
    else if constexpr (NamedEnum<T>)
        return std::string(EnumName(key));
    else
        return std::to_string(static_cast<int64_t>(key));
}

template <class T>
T FromName(std::string_view name) {
    if constexpr (std::is_same_v<T, std::string>) {
        return std::string(name);
    } else if constexpr (std::is_enum_v<T>) {
        if constexpr (NamedEnum<T>)
            if (std::optional<T> named = ParseEnum<T>(name)) return *named;
        return static_cast<T>(FromName<std::underlying_type_t<T>>(name));
    } else {
        return Saturated<T>(ToNumber(name));
    }
}

template <std::integral T>
struct Form<T> {
    static void Write(Writer& writer, T value) { std::is_signed_v<T> ? writer.Int(value) : writer.UInt(value); }
    static void Read(Value json, T& value) {
        if (json.IsNull()) return;
        if constexpr (std::is_same_v<T, uint64_t>)
            value = json.AsUInt64();
        else
            value = Saturated<T>(json.AsInt64());
    }
};

template <class T>
requires std::is_enum_v<T>
struct Form<T> {
    static void Write(Writer& writer, T value) {
        std::string name = ToName(value);
        name == std::to_string(static_cast<int64_t>(value)) ? writer.Verbatim(name) : writer.Text(name);
    }
    static void Read(Value json, T& value) {
        if (json.IsText())
            value = FromName<T>(json.AsText());
        else if (!json.IsNull())
            value = static_cast<T>(Saturated<std::underlying_type_t<T>>(json.AsInt64()));
    }
};

template <class T>
struct Form<Ref<T>> {
    static void Write(Writer& writer, const Ref<T>& value) { value ? Form<T>::Write(writer, *value) : writer.Null(); }
    static void Read(Value json, Ref<T>& value) {
        value = json.IsNull() ? Ref<T>() : Make<T>();
        if (value) Form<T>::Read(json, *value);
    }
};

template <class T>
struct Form<std::optional<T>> {
    static void Write(Writer& writer, const std::optional<T>& value) {
        value ? Form<T>::Write(writer, *value) : writer.Null();
    }
    static void Read(Value json, std::optional<T>& value) {
        value.reset();
        if (!json.IsNull()) Form<T>::Read(json, value.emplace());
    }
};

// These overloads find the list or map that a class is or derives from.
template <class T>
void WriteItems(Writer& writer, const std::vector<T>& list) {
    writer.Open('[');
    for (const T& item : list) Form<T>::Write(writer, item);
    writer.Close(']');
}

template <class T>
void ReadItems(Value json, std::vector<T>& list) {
    const size_t count = json.IsNull() ? 0 : json.ItemCount();
    list.clear();
    list.reserve(count);
    for (size_t i = 0; i < count; ++i) {
        T item{};
        Form<T>::Read(json.Item(i), item);
        list.push_back(std::move(item));
    }
}

template <class V, class Map>
void WriteMap(Writer& writer, const Map& map) {
    writer.Open('{');
    for (const auto& [key, value] : map) {
        writer.Name(ToName(key));
        Form<V>::Write(writer, value);
    }
    writer.Close('}');
}

template <class K, class V>
void WriteItems(Writer& writer, const OrderedMap<K, V>& map) {
    WriteMap<V>(writer, map);
}

template <class K, class V>
void WriteItems(Writer& writer, const std::map<K, V>& map) {
    WriteMap<V>(writer, map);
}

template <class K, class V>
void ReadItems(Value json, OrderedMap<K, V>& map) {
    const size_t count = json.IsNull() ? 0 : json.MemberCount();
    map.Clear();
    map.Reserve(count);
    for (size_t i = 0; i < count; ++i) {
        V value{};
        Form<V>::Read(json.MemberValue(i), value);
        map.Set(FromName<K>(json.MemberName(i)), std::move(value));
    }
}

template <class K, class V>
void ReadItems(Value json, std::map<K, V>& map) {
    const size_t count = json.IsNull() ? 0 : json.MemberCount();
    map.clear();
    for (size_t i = 0; i < count; ++i) Form<V>::Read(json.MemberValue(i), map[FromName<K>(json.MemberName(i))]);
}

// Lists, maps and records.
template <class T>
struct Form {
    static constexpr bool hasItems = requires(Value json, T& value) { ReadItems(json, value); };
    static_assert(hasItems || HasFields<T>,
                  "This type cannot travel as JSON: does it lack FIELDS(...) or an #include?");

    static void Write(Writer& writer, const T& value) {
        if constexpr (hasItems)
            WriteItems(writer, value);
        else
            WriteFields(writer, value.JsonFields());
    }

    static void Read(Value json, T& value) {
        if constexpr (hasItems)
            ReadItems(json, value);
        else
            ReadFields(json, value.JsonFields());
        if constexpr (requires { value.AfterDecode(); })
            if (!json.IsNull()) value.AfterDecode();
    }
};

}  // namespace Json
