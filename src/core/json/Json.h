#pragma once
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

// The machinery below FIELDS(...): reading, writing and member tables. Records include "core/json/Record.h".
namespace Json {

// One value of a parsed text, valid while that text is being decoded. The As... calls take what a server may send in
// place of their type (a number as text, a text as number, a flag as 0 or 1) and throw GameError on anything else.
class Value {
public:
    explicit Value(const void* node) : node(node) {}

    bool IsNull() const;
    bool IsText() const;
    bool AsBool() const;
    int64_t AsInt64() const;  // saturates
    uint64_t AsUInt64() const;
    double AsDouble() const;
    std::string AsText() const;
    std::string Serialized() const;

    size_t ItemCount() const;  // of an array
    Value Item(size_t index) const;
    size_t MemberCount() const;  // of an object
    std::string_view MemberName(size_t index) const;
    Value MemberValue(size_t index) const;

    const void* Node() const { return node; }

private:
    const void* node;
};

// Writes compact JSON and sets the commas itself. Invalid UTF-8 in a text is replaced.
class Writer {
public:
    void Null();
    void Bool(bool value);
    void Int(int64_t value);
    void UInt(uint64_t value);
    void Float(float value);  // throws on NaN and infinity
    void Double(double value);
    void Text(std::string_view value);
    void Verbatim(std::string_view json);
    void Name(std::string_view name);  // of the member whose value follows
    void Open(char bracket);           // throws when records contain themselves
    void Close(char bracket);

    std::string Take() { return std::move(out); }

private:
    void Separate();

    std::string out;
    int depth = 0;
};

// How a type travels. To teach JSON a new type, specialise it with
//     static void Write(Writer&, const T&);  static void Read(Value, T&);
template <class T>
struct Form;

// A Form without its type.
struct Codec {
    void (*write)(Writer&, const void*);
    void (*read)(Value, void*);
};

template <class T>
void WriteErased(Writer& writer, const void* value) {
    Form<T>::Write(writer, *static_cast<const T*>(value));
}

template <class T>
void ReadErased(Value json, void* value) {
    Form<T>::Read(json, *static_cast<T*>(value));
}

template <class T>
inline constexpr Codec codecOf{&WriteErased<T>, &ReadErased<T>};

// One argument of FIELDS(...).
struct Member {
    template <class T>
    Member(const T& member) : address(&member), codec(&codecOf<T>) {}

    const void* address;
    const Codec* codec;
};

class Shape;

// A record as JSON sees it: the table of its class and the place that the table's offsets count from.
struct Fields {
    const Shape* shape = nullptr;
    const void* record = nullptr;
};

// The members of a record class, those of its base first; measured once on the first record that is read or written.
class Shape {
public:
    struct Field {
        std::string_view name;
        ptrdiff_t offset;
        const Codec* codec;
    };

    Shape(const void* record, Fields base, std::string_view names, std::initializer_list<Member> members);
    ~Shape();

    const std::vector<Field>& List() const { return fields; }
    const Field* Find(std::string_view name, const Field* previous) const;

private:
    std::vector<Field> fields;
};

void WriteFields(Writer& writer, Fields fields);
void ReadFields(Value json, Fields fields);

// These two throw GameError; NJson is the form that warns instead.
std::string EncodeWith(const Codec& codec, const void* value);
void DecodeWith(const Codec& codec, std::string_view text, void* value);

template <class T>
std::string Encode(const T& value) {
    return EncodeWith(codecOf<T>, &value);
}

// Fills what the text names and leaves the rest of `value` as it is.
template <class T>
void DecodeInto(std::string_view text, T& value) {
    DecodeWith(codecOf<T>, text, &value);
}

// Text with every byte that is no part of a UTF-8 character replaced by U+FFFD.
std::string RepairUtf8(std::string_view text);

// A JSON text as a log may have it: its length and its start, with the values of keys and sessions hidden.
std::string Excerpt(std::string_view text);

}  // namespace Json
