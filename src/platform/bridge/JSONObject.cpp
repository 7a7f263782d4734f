/*
 * Turns JSON text into a tree of JSONObject values and back, and reads or changes the members of
 * that tree. Parse lets Boost.JSON read the text and Converted rebuilds the result recursively;
 * Print walks the tree the other way. In an object names[i] belongs to children[i], so both lists
 * must grow together, while an array leaves names empty.
 */
#include "platform/bridge/JSONObject.h"

#include <algorithm>
#include <cmath>

#include <boost/json/parse.hpp>

#include "core/json/Json.h"
#include "engine/base/Numbers.h"

namespace vrel {
namespace {

JSONObject Converted(const boost::json::value& parsed) {
    if (parsed.is_bool()) return parsed.get_bool();
    if (parsed.is_int64()) return parsed.get_int64();
    // Boost gives uint64 only for numbers above the int64 range. As a double they keep their size
    // but not every digit.
    if (parsed.is_uint64()) return static_cast<double>(parsed.get_uint64());
    if (parsed.is_double()) return parsed.get_double();
    if (parsed.is_string()) return std::string(parsed.get_string());

    JSONObject json;
    if (parsed.is_array()) {
        json = JSONObject::Array();
        for (const auto& item : parsed.get_array()) json.Add(Converted(item));
    } else if (parsed.is_object()) {
        // Made an object before any member is set, so that {} does not come back as null.
        json = JSONObject::Object();
        for (const auto& member : parsed.get_object()) json.Set(member.key(), Converted(member.value()));
    }
    return json;
}

}  // namespace

JSONObject JSONObject::Object(Members members) {
    JSONObject object;
    object.value = ObjectTag();
    object.Set(members);
    return object;
}

JSONObject JSONObject::Array() {
    JSONObject array;
    array.value = ArrayTag();
    return array;
}

JSONObject JSONObject::Parse(std::string_view text) {
    boost::json::error_code error;
    const boost::json::value parsed = boost::json::parse(text, error);
    // Broken text and the plain text null give the same result, so a caller cannot tell them
    // apart.
    return error ? JSONObject() : Converted(parsed);
}

std::string JSONObject::Print() const {
    Json::Writer writer;
    if (IsArray() || IsObject()) {
        writer.Open(IsArray() ? '[' : '{');
        for (size_t i = 0; i < children.size(); ++i) {
            if (IsObject()) writer.Name(names[i]);
            writer.Verbatim(children[i].Print());
        }
        writer.Close(IsArray() ? ']' : '}');
    } else if (IsFlag()) {
        writer.Bool(Flag());
    } else if (IsText()) {
        writer.Text(Text());
    } else if (std::holds_alternative<int64_t>(value)) {
        writer.Int(Int64());
    } else if (std::holds_alternative<double>(value) && std::isfinite(Number())) {
        writer.Double(Number());
    } else {
        // NaN and infinity end here too, as JSON has no way to write them.
        writer.Null();
    }
    return writer.Take();
}

// A member that holds null counts as present, whereas operator[] reads as null in both cases.
bool JSONObject::Has(std::string_view name) const {
    return std::ranges::find(names, name) != names.end();
}

bool JSONObject::Flag() const {
    return IsFlag() && std::get<bool>(value);
}

int JSONObject::Int(int fallback) const {
    // A double holds every 32-bit int exactly, so the fallback survives the detour.
    return ToInt(static_cast<double>(Int64(fallback)));
}

int64_t JSONObject::Int64(int64_t fallback) const {
    if (const auto* whole = std::get_if<int64_t>(&value)) return *whole;
    const auto* real = std::get_if<double>(&value);
    // Flags and texts are not converted: the text "5" gives the fallback, not 5.
    return real ? ToInt64(*real) : fallback;
}

double JSONObject::Number() const {
    const auto* real = std::get_if<double>(&value);
    return real ? *real : static_cast<double>(Int64());
}

std::string JSONObject::Text(std::string_view fallback) const {
    return IsText() ? std::get<std::string>(value) : std::string(fallback);
}

const JSONObject& JSONObject::operator[](std::string_view name) const {
    // One shared null that outlives the call, so the reference stays valid and a chain such as
    // json["a"]["b"] needs no check in between.
    static const JSONObject ABSENT;
    const auto found = std::ranges::find(names, name);
    return found == names.end() ? ABSENT : children[found - names.begin()];
}

JSONObject& JSONObject::Set(std::string_view name, JSONObject member) {
    // Whatever else was here is dropped, an array with its items included.
    if (!IsObject()) *this = Object();
    if (const auto found = std::ranges::find(names, name); found != names.end()) {
        children[found - names.begin()] = std::move(member);
    } else {
        names.emplace_back(name);
        children.push_back(std::move(member));
    }
    return *this;
}

// A name given twice keeps its first place and its last value: a=1, b=2, a=3 becomes
// {"a":3,"b":2}.
JSONObject& JSONObject::Set(Members members) {
    for (const auto& [name, member] : members) Set(name, member);
    return *this;
}

void JSONObject::Add(JSONObject item) {
    // As in Set, a value of another kind is replaced, so adding to an object loses its members.
    if (!IsArray()) *this = Array();
    children.push_back(std::move(item));
}

}  // namespace vrel
