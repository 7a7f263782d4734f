/*
 * Parses JSON text into a Boost.JSON tree and copies it into records. DecodeWith builds the tree
 * and hands its root to a codec; the Form readers ask Value for a bool, number or text, and
 * ReadFields calls the codec of each member that it finds in the record's table. A Value only
 * points into the tree, so it must not outlive that call. Errors gain a member name at each record
 * they pass on the way up.
 */
#include <boost/json/monotonic_resource.hpp>
#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>
#include <charconv>

#include "core/json/Record.h"
#include "core/numbers/BigInteger.h"
#include "core/time/LocalTime.h"
#include "engine/base/Numbers.h"

namespace Json {
namespace {
using boost::json::kind;

constexpr size_t maxDepth = 64;

const boost::json::value& NodeOf(Value value) {
    return *static_cast<const boost::json::value*>(value.Node());
}

// No message here quotes a value: it may be a key, and the message goes to the log.
[[noreturn]] void Expected(const char* what) {
    throw GameError(std::string(what) + " was expected");
}

double TextToDouble(std::string_view text) {
    const std::optional<double> number = TryParseDouble(text);
    if (!number || std::isnan(*number)) Expected("a number");
    return *number;
}

// Clamps before the cast, since a double beyond the range of float has no defined conversion: 1e39
// becomes the largest float, about 3.4e38.
template <class Real>
Real Finite(double number) {
    return static_cast<Real>(
        Clamp<double>(number, std::numeric_limits<Real>::lowest(), std::numeric_limits<Real>::max()));
}

// The tree lies in `memory` and copies its strings, so it survives the local `repaired` text but
// must be gone before the resource is.
boost::json::value Parse(std::string_view text, boost::json::monotonic_resource& memory) {
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    boost::json::parse_options options;
    options.max_depth = maxDepth;

    boost::json::error_code error;
    boost::json::value root = boost::json::parse(text, error, &memory, options);
    if (!error) return root;

    // One bad byte in a nickname must not cost the whole reply.
    if (const std::string repaired = RepairUtf8(text); repaired != text) return Parse(repaired, memory);
    // Repaired text repairs to itself, so the retry runs once at most and a real syntax error ends
    // here.
    throw GameError(error.message());
}
}  // namespace

bool Value::IsNull() const {
    return NodeOf(*this).is_null();
}

bool Value::IsText() const {
    return NodeOf(*this).is_string();
}

// Text other than true, false or empty must be a number: "0" is false, "2" is true and "yes"
// throws.
bool Value::AsBool() const {
    if (const auto* text = NodeOf(*this).if_string()) {
        if (Text::EqualsIgnoringCase(*text, "true")) return true;
        if (text->empty() || Text::EqualsIgnoringCase(*text, "false")) return false;
    }
    return AsDouble() != 0;
}

int64_t Value::AsInt64() const {
    const boost::json::value& json = NodeOf(*this);
    if (json.is_int64()) return json.get_int64();
    if (json.is_string()) return json.get_string().empty() ? 0 : ToNumber(json.get_string());
    return ToInt64(AsDouble());
}

uint64_t Value::AsUInt64() const {
    const boost::json::value& json = NodeOf(*this);
    if (json.is_uint64()) return json.get_uint64();
    if (json.is_double()) return Saturate<uint64_t>(json.get_double());
    if (const auto* text = json.if_string()) {
        uint64_t number = 0;
        const auto [end, error] = std::from_chars(text->begin(), text->end(), number);
        // Digits alone are read exactly, up to 18446744073709551615; other forms such as "12.5" go
        // through double.
        return error == std::errc() && end == text->end() ? number : Saturate<uint64_t>(AsDouble());
    }
    // Ordinary integers end here, as the parser keeps the unsigned kind for those above the int64
    // range; negatives become 0.
    return std::max<int64_t>(AsInt64(), 0);
}

double Value::AsDouble() const {
    const boost::json::value& json = NodeOf(*this);
    switch (json.kind()) {
        case kind::double_: return Finite<double>(json.get_double());
        case kind::int64: return static_cast<double>(json.get_int64());
        case kind::uint64: return static_cast<double>(json.get_uint64());
        case kind::bool_: return json.get_bool();
        case kind::string: return json.get_string().empty() ? 0 : Finite<double>(TextToDouble(json.get_string()));
        // Null throws here like an array or object, so the Form readers of numbers test for it
        // first.
        default: Expected("a number");
    }
}

std::string Value::AsText() const {
    const boost::json::value& json = NodeOf(*this);
    if (json.is_string()) return std::string(json.get_string());
    if (json.is_null()) return {};
    if (json.is_structured()) Expected("a text");
    if (!json.is_double()) return Serialized();

    // The digits have no exponent, so that they still read as a big number.
    char digits[400];
    // 1e20 gives "100000000000000000000". Tiny values are the longest in this form, under 330
    // characters, so the buffer holds every double.
    return {digits, std::to_chars(digits, std::end(digits), AsDouble(), std::chars_format::fixed).ptr};
}

std::string Value::Serialized() const {
    return boost::json::serialize(NodeOf(*this));
}

size_t Value::ItemCount() const {
    if (!NodeOf(*this).is_array()) Expected("an array");
    return NodeOf(*this).get_array().size();
}

Value Value::Item(size_t index) const {
    // Relies on ItemCount to have checked the kind, and on the caller to stay below that count.
    return Value(&NodeOf(*this).get_array()[index]);
}

size_t Value::MemberCount() const {
    if (!NodeOf(*this).is_object()) Expected("an object");
    return NodeOf(*this).get_object().size();
}

std::string_view Value::MemberName(size_t index) const {
    return NodeOf(*this).get_object().begin()[index].key();
}

Value Value::MemberValue(size_t index) const {
    return Value(&NodeOf(*this).get_object().begin()[index].value());
}

// Whole digits are read exactly; "12.0" or "1e3" falls back to double and gives 12 or 1000.
int64_t ToNumber(std::string_view text) {
    int64_t number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? number : ToInt64(TextToDouble(text));
}

void ReadFields(Value json, Fields fields) {
    if (json.IsNull()) return;
    if (!NodeOf(json).is_object()) Expected("an object");
    if (!fields.shape) return;

    char* record = static_cast<char*>(const_cast<void*>(fields.record));
    const Shape::Field* field = nullptr;
    try {
        for (const boost::json::key_value_pair& member : NodeOf(json).get_object()) {
            const Shape::Field* found = fields.shape->Find(member.key(), field);
            if (!found) continue;
            field = found;
            field->codec->read(Value(&member.value()), record + field->offset);
        }
    } catch (const std::exception& error) {
        // `field` is set before its codec can throw. Nested records each add their name, as in
        // "pet: idx: a number was expected"; members read earlier keep their new values.
        throw GameError(std::string(field->name) + ": " + error.what());
    }
}

void DecodeWith(const Codec& codec, std::string_view text, void* value) {
    // Declared before `root`, so that the tree dies first. The size is an estimate from the text
    // length; the resource grows when it is short.
    boost::json::monotonic_resource memory(text.size() * 4 + 1024);
    const boost::json::value root = Parse(text, memory);
    codec.read(Value(&root), value);
}

void Form<bool>::Read(Value json, bool& value) {
    if (!json.IsNull()) value = json.AsBool();
}

void Form<float>::Read(Value json, float& value) {
    if (!json.IsNull()) value = Finite<float>(json.AsDouble());
}

void Form<double>::Read(Value json, double& value) {
    if (!json.IsNull()) value = json.AsDouble();
}

void Form<std::string>::Read(Value json, std::string& value) {
    value = json.AsText();
}

void Form<Raw>::Read(Value json, Raw& value) {
    value.json = json.Serialized();
}

void Form<BigInteger>::Read(Value json, BigInteger& value) {
    // Null keeps the old number, while an empty text replaces it with a default one.
    if (json.IsNull()) return;
    const std::string text = json.AsText();
    value = text.empty() ? BigInteger() : BigInteger(text);
}

void Form<LocalTime>::Read(Value json, LocalTime& value) {
    if (json.IsText()) value = LocalTime::TryParse(json.AsText()).value_or(value);
}

}  // namespace Json
