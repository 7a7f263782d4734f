/*
 * Walks over the fields of a component by way of their type descriptions, through records and
 * lists down to single values and links. Copy goes through two fields of one type side by side,
 * while Unbound collects the path to each required link or record that is empty.
 */
#include "engine/content/loader/Fields.h"

#include "engine/base/Text.h"

namespace {

// Declared ahead because the two overloads call each other.
void ListUnbound(const TypeInfo& type, void* owner, const std::string& prefix, std::vector<std::string>& names);

void ListUnbound(const FieldType& type, void* field, const std::string& name, std::vector<std::string>& names) {
    if (type.kind == FieldType::LINK) {
        if (!type.linked(field)) names.push_back(name);
    } else if (type.kind == FieldType::RECORD_OF_FIELDS) {
        if (void* record = type.open(field, false))
            ListUnbound(type.record(), record, name + ".", names);
        else
            names.push_back(name);
    } else if (type.kind == FieldType::LIST) {
        // An empty list counts only if it would hold links. Entries are named by index, as in
        // "rows[1].label".
        if (type.size(field) == 0 && type.element->kind == FieldType::LINK) names.push_back(name + "[]");
        for (size_t i = 0; i < type.size(field); ++i)
            ListUnbound(*type.element, type.entry(field, i), Text::Format("{0}[{1}]", name, i), names);
    }
}

void ListUnbound(const TypeInfo& type, void* owner, const std::string& prefix, std::vector<std::string>& names) {
    // An optional field is passed over with everything inside it.
    for (const FieldInfo& field : type.fields)
        if (!field.optional) ListUnbound(*field.type, field.In(owner), prefix + field.name, names);
}

}  // namespace

void Fields::Copy(const FieldType& type, void* to, void* from, const LinkMap* links) {
    switch (type.kind) {
        case FieldType::VALUE: type.copy(to, from); break;
        case FieldType::LINK:
            // The map is asked about empty links too, so it has to cope with null.
            if (links) type.relink(to, (*links)(type.linked(from)));
            break;
        case FieldType::RECORD_OF_FIELDS:
            if (void* original = type.open(from, false)) {
                // Opened for writing only if the original has a record; otherwise `to` stays as it
                // was.
                void* record = type.open(to, true);
                for (const FieldInfo& field : type.record().fields)
                    Copy(*field.type, field.In(record), field.In(original), links);
            }
            break;
        case FieldType::LIST:
            // Never shortens a list: entries that `to` has beyond the length of `from` stay.
            for (size_t i = 0; i < type.size(from); ++i)
                Copy(*type.element, type.entry(to, i), type.entry(from, i), links);
            break;
    }
}

std::vector<std::string> Fields::Unbound(Component& component) {
    std::vector<std::string> names;
    // Each class in the chain is asked for its own fields, with the address of its own part of the
    // component.
    for (const TypeInfo* type = &component.Type(); type; type = type->base)
        ListUnbound(*type, type->address(component), "", names);
    return names;
}
