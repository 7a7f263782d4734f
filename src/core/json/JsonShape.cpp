#include "core/json/Json.h"
#include "engine/base/Text.h"

namespace Json {
namespace {
ptrdiff_t Distance(const void* from, const void* to) {
    return static_cast<const char*>(to) - static_cast<const char*>(from);
}

// Names have a few letters: calling memcmp costs more than comparing them here.
bool IsSameName(std::string_view a, std::string_view b) {
    return a.size() == b.size() && std::mismatch(a.begin(), a.end(), b.begin()).first == a.end();
}
}  // namespace

Shape::Shape(const void* record, Fields base, std::string_view names, std::initializer_list<Member> members) {
    if (base.shape)
        for (const Field& field : base.shape->fields)
            fields.push_back({field.name, field.offset + Distance(record, base.record), field.codec});

    for (const Member& member : members) {
        const size_t comma = names.find(',');
        const std::string_view name = Text::Trimmed(names.substr(0, comma));
        names.remove_prefix(comma == names.npos ? names.size() : comma + 1);

        // A member hides a base's member of the same name.
        std::erase_if(fields, [&](const Field& field) { return field.name == name; });
        fields.push_back({name, Distance(record, member.address), member.codec});
    }
}

Shape::~Shape() = default;

// Members mostly come in the order of the table, so the search starts behind the previous one.
const Shape::Field* Shape::Find(std::string_view name, const Field* previous) const {
    const Field* const first = fields.data();
    const Field* const end = first + fields.size();
    const Field* const start = previous ? previous + 1 : first;
    for (const Field* field = start; field != end; ++field)
        if (IsSameName(field->name, name)) return field;
    for (const Field* field = first; field != start; ++field)
        if (IsSameName(field->name, name)) return field;
    return nullptr;
}

}  // namespace Json
