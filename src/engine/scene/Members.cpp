/*
 * Reads template text into typed values and keeps the tables by which component classes, fields
 * and methods are found by name at run time. The body of a DESCRIBE fills a TypeInfo through
 * MemberList, and Register then puts component types into one map for the whole program. Click
 * binding and unlinking reach the fields through the function pointers of FieldType, descending
 * through lists and records to the links.
 */
#include "engine/scene/Members.h"

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/content/Look.h"
#include "engine/scene/Node.h"

namespace {
// Made on first use, because Register is called while the statics of other source files are still
// being set up.
std::map<std::string, const TypeInfo*, std::less<>>& Classes() {
    static std::map<std::string, const TypeInfo*, std::less<>> classes;
    return classes;
}

[[noreturn]] void Refuse(std::string_view text, std::string_view wanted) {
    throw GameError(Text::Format("\"{0}\" is not {1}", text, wanted));
}

// With `most` 3, two words come back as two numbers, so a caller must look at the size before
// reading the third.
std::vector<float> ParseNumbers(std::string_view text, size_t most) {
    std::vector<float> numbers;
    for (const std::string& word : Text::Words(text)) numbers.push_back(ParseFloat(word));
    if (numbers.empty() || numbers.size() > most) Refuse(text, Text::Format("one to {0} numbers", most));
    if (numbers.size() == 1) numbers.assign(most, numbers[0]);
    return numbers;
}

void BindButtons(const FieldType& type, void* field, const Handler<const Ref<Node>&>& handler) {
    if (type.kind == FieldType::LIST) {
        for (size_t i = 0; i < type.size(field); ++i) BindButtons(*type.element, type.entry(field, i), handler);
        return;
    }
    if (type.kind == FieldType::RECORD_OF_FIELDS) {
        const FieldInfo* go = type.record().FindField("go");
        if (!go) throw GameError(type.record().name + " has no \"go\" to click");
        // Opened without making, so an empty Ref stays empty and gets no handler.
        if (void* record = type.open(field, false)) BindButtons(*go->type, go->In(record), handler);
        return;
    }
    // A link to a component stands for that component's node. Plain values have no `linked`, so
    // CLICK must name a field that leads to links.
    const auto button = Ref<Object>::Of(type.linked(field));
    const auto component = button.As<Component>();
    BindClick(component ? component->GetNode() : button.As<Node>(), handler);
}

void UnlinkField(const FieldType& type, void* field) {
    if (type.kind == FieldType::LINK) {
        type.relink(field, nullptr);
    } else if (type.kind == FieldType::RECORD_OF_FIELDS) {
        if (void* record = type.open(field, false)) type.record().Unlink(record);
    } else if (type.kind == FieldType::LIST && type.element->kind != FieldType::VALUE) {
        for (size_t i = 0; i < type.size(field); ++i) UnlinkField(*type.element, type.entry(field, i));
    }
}
}  // namespace

void ParseValue(std::string_view text, bool& value) {
    value = text == "yes" || text == "true" || text == "1";
    // False so far means either a written no or an unknown word; only the latter is refused.
    // Letter case counts, so "Yes" is refused too.
    if (!value && text != "no" && text != "false" && text != "0") Refuse(text, "yes or no");
}

void ParseValue(std::string_view text, int& value) {
    value = ParseInt(text);
}

void ParseValue(std::string_view text, int64_t& value) {
    value = ParseInt64(text);
}

void ParseValue(std::string_view text, float& value) {
    value = ParseFloat(text);
}

void ParseValue(std::string_view text, double& value) {
    value = ParseDouble(text);
}

void ParseValue(std::string_view text, std::string& value) {
    value = text;
}

void ParseValue(std::string_view text, Vec2& value) {
    const std::vector<float> numbers = ParseNumbers(text, 2);
    value = {numbers[0], numbers[1]};
}

void ParseValue(std::string_view text, Vec3& value) {
    const std::vector<float> numbers = ParseNumbers(text, 3);
    // "5 7" read over (1, 2, 3) gives (5, 7, 3), as the new vector is built in full before the old
    // z is overwritten.
    value = {numbers[0], numbers[1], numbers.size() > 2 ? numbers[2] : value.z};
}

void ParseValue(std::string_view text, Color& value) {
    const std::optional<Color> colour = Look::FindColour(text);
    if (!colour) Refuse(text, "a colour");
    value = *colour;
}

int ParseEnumerator(std::string_view text, const EnumTable& table) {
    if (const std::optional<int> exact = table.Parse(text)) return *exact;
    for (const EnumTable::Entry& entry : table.Entries())
        if (Text::EqualsIgnoringCase(entry.name, text)) return entry.value;
    Refuse(text, "one of " + table.Entries().front().name + " ... " + table.Entries().back().name);
}

// "ShopPanel::Row" becomes "Row". Without a colon rfind gives npos, and npos + 1 wraps to 0, which
// keeps the whole name.
TypeInfo::TypeInfo(std::string_view name) : name(name.substr(name.rfind(':') + 1)) {}
TypeInfo::TypeInfo(TypeInfo&&) noexcept = default;
TypeInfo::~TypeInfo() = default;

// The class's own fields come first, so they hide a base's field of the same name. `listedBy` is
// left untouched when nothing is found.
const FieldInfo* TypeInfo::FindField(std::string_view fieldName, const TypeInfo** listedBy) const {
    const auto found = std::ranges::find(fields, fieldName, &FieldInfo::name);
    if (found == fields.end()) return base ? base->FindField(fieldName, listedBy) : nullptr;
    if (listedBy) *listedBy = this;
    return &*found;
}

const MethodInfo* TypeInfo::FindMethod(std::string_view methodName) const {
    const auto found = std::ranges::find(methods, methodName, &MethodInfo::name);
    return found != methods.end() ? &*found : base ? base->FindMethod(methodName) : nullptr;
}

const TypeInfo* TypeInfo::Find(std::string_view name) {
    const auto found = Classes().find(name);
    return found != Classes().end() ? found->second : nullptr;
}

// The map keeps the address, so the type must live as long as the program, as the static in
// DESCRIBE does. Names are compared without namespaces, so equal names in two namespaces clash.
// The result only serves to initialise a static.
bool TypeInfo::Register(const TypeInfo& type) {
    if (!Classes().emplace(type.name, &type).second) throw GameError("two component classes are named " + type.name);
    return true;
}

void TypeInfo::BindClicks(Component& component) const {
    for (const ClickInfo& click : clicks) {
        const auto call = [&component, call = click.call](const Ref<Node>& clicked) { call(component, clicked); };
        // The offset counts from the described class, which need not start where its Component
        // part does; `address` makes that step.
        BindButtons(*click.type, static_cast<char*>(address(component)) + click.offset, {&component, call, click.id});
    }
}

// Covers this class's own fields only, so a base needs its own call with its own address.
void TypeInfo::Unlink(void* owner) const {
    for (const FieldInfo& field : fields) UnlinkField(*field.type, field.In(owner));
}

void MemberList::AddField(std::string_view name, const FieldType& fieldType, ptrdiff_t offset, bool optional) {
    type.fields.push_back({std::string(name), &fieldType, offset, optional});
}

void MemberList::AddMethod(std::string_view name, MethodId id, void (*call)(Component&, const Args&)) {
    type.methods.push_back({std::string(name), id, call});
}

void MemberList::AddClick(ClickInfo click) {
    type.clicks.push_back(click);
}
