#pragma once

#include <bit>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Args.h"
#include "engine/base/Geometry.h"
#include "engine/base/NamedEnum.h"

// The one list of a class that templates, clips, delayed calls and outside messages know it by:
//
//   class ShopPanel : public TSBasePanel {             DESCRIBE(ShopPanel) {                  // in the .cpp, outside
//       COMPONENT(ShopPanel, TSBasePanel)                  FIELD(labelGold, buttonBuy, rows); // any namespace
//       struct Row {                                       OPTIONAL_FIELD(badge);
//           RECORD(Row)                                    CLICK(buttonBuy, ClickBuy);
//           Ref<Node> go;                                  METHOD(OnAnimEnd);
//       };                                             }
//       ...                                            DESCRIBE_RECORD(ShopPanel::Row) { FIELD(go); }
//   };
//
// CLICK calls the method when that field's node, the `go` of a record, or one of a list of them, is clicked; it may
// take the clicked node. It is bound when the component is made, before OnCreate.
//
// A field is a plain value (anything with a ParseValue), a Ref to a node or component, a record (by value or in a Ref),
// or a vector of one of these. Templates name a class without its namespace; DESCRIBE_AS gives it another name.

class Component;
class Node;
struct TypeInfo;

// Read a value as templates write it; they throw on a text that is none. Add an overload beside a type of your own.
void ParseValue(std::string_view text, bool& value);
void ParseValue(std::string_view text, int& value);
void ParseValue(std::string_view text, int64_t& value);
void ParseValue(std::string_view text, float& value);
void ParseValue(std::string_view text, double& value);
void ParseValue(std::string_view text, std::string& value);
void ParseValue(std::string_view text, Vec2& value);  // one number stands for both
void ParseValue(std::string_view text, Vec3& value);  // one number stands for all; of two, z stays
void ParseValue(std::string_view text, Color& value);

// By name, without regard to letter case.
int ParseEnumerator(std::string_view text, const EnumTable& table);

template <NamedEnum E>
void ParseValue(std::string_view text, E& value) {
    value = static_cast<E>(ParseEnumerator(text, EnumTableOf(value)));
}

template <class T>
void ParseValue(std::string_view text, std::optional<T>& value) {
    ParseValue(text, value.emplace());
}

// How to handle a field of one C++ type without knowing the type.
struct FieldType {
    enum Kind { VALUE, LINK, RECORD_OF_FIELDS, LIST };

    Kind kind;

    // VALUE
    void (*parse)(void* field, std::string_view text) = nullptr;
    void (*copy)(void* field, const void* from) = nullptr;

    // LINK. `find` gives the node or its component of the field's type, or nullptr.
    Object* (*find)(Node& node) = nullptr;
    Object* (*linked)(const void* field) = nullptr;
    void (*relink)(void* field, Object* sameType) = nullptr;

    // RECORD_OF_FIELDS. `open` gives the record's address; one in an empty Ref is made, or nullptr without `make`.
    const TypeInfo& (*record)() = nullptr;
    void* (*open)(void* field, bool make) = nullptr;

    // LIST. `entry` with the index `size` appends one.
    const FieldType* element = nullptr;
    size_t (*size)(const void* field) = nullptr;
    void* (*entry)(void* field, size_t index) = nullptr;
};

struct FieldInfo {
    std::string name;
    const FieldType* type;
    ptrdiff_t offset;
    bool optional;  // a link that templates may leave empty

    // `owner` is a record's address, or TypeInfo::address of a component for the class that lists this field.
    void* In(void* owner) const { return static_cast<char*>(owner) + offset; }
};

struct MethodInfo {
    std::string name;
    MethodId id;
    void (*call)(Component& component, const Args& arguments);
};

// One CLICK: the field with the button, and the method.
struct ClickInfo {
    const FieldType* type;
    ptrdiff_t offset;
    MethodId id;
    void (*call)(Component& component, const Ref<Node>& clicked);
};

// A class of components, or of records. The lists hold the class's own members; those of its base stand there.
struct TypeInfo {
    explicit TypeInfo(std::string_view name);
    TypeInfo(TypeInfo&&) noexcept;
    ~TypeInfo();

    std::string name;  // without its namespace
    const TypeInfo* base = nullptr;
    Ref<Component> (*make)() = nullptr;  // nullptr for records and abstract classes
    void* (*address)(Component&) = nullptr;
    std::vector<FieldInfo> fields;
    std::vector<MethodInfo> methods;
    std::vector<ClickInfo> clicks;

    // These two search the bases too; nullptr when there is none.
    const FieldInfo* FindField(std::string_view fieldName, const TypeInfo** listedBy = nullptr) const;
    const MethodInfo* FindMethod(std::string_view methodName) const;

    // Of the component classes.
    static const TypeInfo* Find(std::string_view name);
    static bool Register(const TypeInfo& type);

    void BindClicks(Component& component) const;

    // Empties every link, so that destroyed objects hold on to nothing.
    void Unlink(void* owner) const;
};

template <class T>
concept Record = requires {
    T::RecordType();
};

template <class T>
Object* LinkTarget(Node& node);  // in Node.h

template <class T>
struct FieldTypeOf {
    static constexpr FieldType TYPE{
        .kind = FieldType::VALUE,
        .parse = [](void* field, std::string_view text) { ParseValue(text, *static_cast<T*>(field)); },
        .copy = [](void* field, const void* from) { *static_cast<T*>(field) = *static_cast<const T*>(from); }};
};

template <class T>
struct FieldTypeOf<Ref<T>> {
    static constexpr FieldType TYPE{
        .kind = FieldType::LINK,
        .find = &LinkTarget<T>,
        .linked = [](const void* field) { return static_cast<const Ref<T>*>(field)->Identity(); },
        .relink = [](void* field, Object* sameType) { *static_cast<Ref<T>*>(field) = Ref<T>::Of(sameType); }};
};

template <Record T>
struct FieldTypeOf<T> {
    static constexpr FieldType TYPE{
        .kind = FieldType::RECORD_OF_FIELDS, .record = &T::RecordType, .open = [](void* field, bool) { return field; }};
};

template <Record T>
struct FieldTypeOf<Ref<T>> {
    static constexpr FieldType TYPE{
        .kind = FieldType::RECORD_OF_FIELDS, .record = &T::RecordType, .open = [](void* field, bool make) -> void* {
            auto& record = *static_cast<Ref<T>*>(field);
            if (!record && make) record = Make<T>();
            return record.Get();
        }};
};

template <class T>
struct FieldTypeOf<std::vector<T>> {
    static constexpr FieldType TYPE{
        .kind = FieldType::LIST,
        .element = &FieldTypeOf<T>::TYPE,
        .size = [](const void* field) { return static_cast<const std::vector<T>*>(field)->size(); },
        .entry = [](void* field, size_t index) -> void* {
            auto& list = *static_cast<std::vector<T>*>(field);
            return index < list.size() ? &list[index] : &list.emplace_back();
        }};
};

// Makes the node a button, if it is none, and adds the handler of its click.
void BindClick(const Ref<Node>& node, Handler<const Ref<Node>&> handler);

// The part of Members that does not depend on the class.
class MemberList {
protected:
    explicit MemberList(std::string_view name) : type(name) {}

    void AddField(std::string_view name, const FieldType& fieldType, ptrdiff_t offset, bool optional);
    void AddMethod(std::string_view name, MethodId id, void (*call)(Component&, const Args&));
    void AddClick(ClickInfo click);

    TypeInfo type;
};

// What the body of DESCRIBE writes into, under the name `members`.
template <class T>
class Members : MemberList {
public:
    static TypeInfo OfRecord(std::string_view name) {
        Members members(name);
        T::Describe(members);
        return std::move(members.type);
    }

    static TypeInfo OfComponent(std::string_view name) {
        TypeInfo type = OfRecord(name);
        type.base = &T::Base::StaticType();
        type.address = [](Component& component) -> void* { return &static_cast<T&>(component); };
        if constexpr (std::default_initializable<T>) type.make = [] { return Ref<Component>(T::template Build<T>()); };
        return type;
    }

    template <class F, class Owner>
    void Field(std::string_view name, F Owner::*member, bool optional = false) {
        AddField(name, FieldTypeOf<F>::TYPE, OffsetOf(member), optional);
    }

    // The method takes the first of the caller's arguments, as many as it has parameters; missing ones are empty.
    template <auto METHOD_POINTER>
    void Method(std::string_view name) {
        AddMethod(name, MethodId(METHOD_POINTER), [](Component& component, const Args& args) {
            Call(static_cast<T&>(component), METHOD_POINTER, args);
        });
    }

    template <auto METHOD_POINTER, class F, class Owner>
    void Click(F Owner::*button) {
        AddClick({&FieldTypeOf<F>::TYPE, OffsetOf(button), MethodId(METHOD_POINTER),
                  [](Component& component, const Ref<Node>& clicked) {
                      T& self = static_cast<T&>(component);
                      if constexpr (std::invocable<decltype(METHOD_POINTER), T&, const Ref<Node>&>)
                          (self.*METHOD_POINTER)(clicked);
                      else
                          (self.*METHOD_POINTER)();
                  }});
    }

private:
    using MemberList::MemberList;

    template <class F, class Owner>
    static ptrdiff_t OffsetOf(F Owner::*member) {
        F T::*const own = member;  // a pointer to a data member is its offset
        return std::bit_cast<ptrdiff_t>(own);
    }

    template <class R, class Owner, class... A>
    static void Call(T& component, R (Owner::*method)(A...), const Args& args) {
        [&]<size_t... I>(std::index_sequence<I...>) {
            (component.*method)(args.Get<std::decay_t<A>>(I, {})...);
        }
        (std::index_sequence_for<A...>());
    }
};

// COMPONENT and RECORD leave the class in its public part.
#define COMPONENT(Class, BaseClass)         \
public:                                     \
    using Self = Class;                     \
    using Base = BaseClass;                 \
    static const TypeInfo& StaticType();    \
    const TypeInfo& Type() const override { \
        return StaticType();                \
    }                                       \
    static void Describe(Members<Class>& members);

#define RECORD(Class)                    \
public:                                  \
    using Self = Class;                  \
    static const TypeInfo& RecordType(); \
    static void Describe(Members<Class>& members);

#define MEMBERS_JOIN_(a, b) a##b
#define MEMBERS_JOIN(a, b) MEMBERS_JOIN_(a, b)

#define DESCRIBE_AS(Class, name)                                               \
    const TypeInfo& Class::StaticType() {                                      \
        static const TypeInfo type = Members<Self>::OfComponent(name);         \
        return type;                                                           \
    }                                                                          \
    [[maybe_unused]] static const bool MEMBERS_JOIN(registered, __COUNTER__) = \
        TypeInfo::Register(Class::StaticType());                               \
    void Class::Describe([[maybe_unused]] Members<Self>& members)

#define DESCRIBE(Class) DESCRIBE_AS(Class, #Class)

#define DESCRIBE_RECORD(Class)                                        \
    const TypeInfo& Class::RecordType() {                             \
        static const TypeInfo type = Members<Self>::OfRecord(#Class); \
        return type;                                                  \
    }                                                                 \
    void Class::Describe([[maybe_unused]] Members<Self>& members)

// FIELD, OPTIONAL_FIELD and METHOD take any number of names.
#define FIELD(...) MEMBERS_EACH(MEMBERS_FIELD, __VA_ARGS__)
#define FIELD_AS(name, written) members.Field(written, &Self::name)
#define OPTIONAL_FIELD(...) MEMBERS_EACH(MEMBERS_OPTIONAL, __VA_ARGS__)
#define METHOD(...) MEMBERS_EACH(MEMBERS_METHOD, __VA_ARGS__)
#define CLICK(button, method) members.Click<&Self::method>(&Self::button)

#define MEMBERS_FIELD(name) members.Field(#name, &Self::name);
#define MEMBERS_OPTIONAL(name) members.Field(#name, &Self::name, true);
#define MEMBERS_METHOD(name) members.Method<&Self::name>(#name);

// Writes `macro(name)` for each of the names.
#define MEMBERS_EACH(macro, ...) __VA_OPT__(MEMBERS_AGAIN4(MEMBERS_NEXT(macro, __VA_ARGS__))) static_assert(true)
#define MEMBERS_NEXT(macro, name, ...) macro(name) __VA_OPT__(MEMBERS_LATER MEMBERS_NONE(macro, __VA_ARGS__))
#define MEMBERS_LATER() MEMBERS_NEXT
#define MEMBERS_NONE ()
#define MEMBERS_AGAIN4(...) MEMBERS_AGAIN3(MEMBERS_AGAIN3(MEMBERS_AGAIN3(MEMBERS_AGAIN3(MEMBERS_AGAIN3(__VA_ARGS__)))))
#define MEMBERS_AGAIN3(...) MEMBERS_AGAIN2(MEMBERS_AGAIN2(MEMBERS_AGAIN2(MEMBERS_AGAIN2(MEMBERS_AGAIN2(__VA_ARGS__)))))
#define MEMBERS_AGAIN2(...) MEMBERS_AGAIN1(MEMBERS_AGAIN1(MEMBERS_AGAIN1(MEMBERS_AGAIN1(MEMBERS_AGAIN1(__VA_ARGS__)))))
#define MEMBERS_AGAIN1(...) __VA_ARGS__
