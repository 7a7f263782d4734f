/*
 * Builds compact JSON in one growing string. EncodeWith runs a codec against a fresh Writer and
 * takes the string; WriteFields walks a record's member table and writes each name followed by its
 * value. Values, names and opening brackets pass through Verbatim, where Separate judges from the
 * last character whether a comma is due.
 */
#include <charconv>

#include "core/json/Record.h"
#include "core/numbers/BigInteger.h"
#include "core/time/LocalTime.h"
#include "engine/base/Text.h"

namespace Json {
namespace {
constexpr int deepest = 64;

template <class Number>
std::string Digits(Number number) {
    // to_chars would write "nan" or "inf", which JSON does not have.
    if constexpr (std::floating_point<Number>)
        if (!std::isfinite(number)) throw GameError("a number that is not finite cannot be written");
    char digits[32];
    // The shortest digits that read back as the same number; a double needs at most 24 characters.
    return {digits, std::to_chars(digits, std::end(digits), number).ptr};
}

// Moves the first character of `text` to `out`.
void MoveCharacter(std::string_view& text, std::string& out) {
    const std::string_view before = text;
    const bool good = ::Text::TakeCodePoint(text) != 0xFFFD;
    out += good ? before.substr(0, before.size() - text.size()) : "\xEF\xBF\xBD";
}

void AppendEscaped(char letter, std::string& out) {
    constexpr std::string_view special = "\"\\\n\r\t";
    out += '\\';
    if (const size_t place = special.find(letter); place != special.npos) {
        out += "\"\\nrt"[place];
    } else {
        out += letter < 16 ? "u000" : "u001";
        out += "0123456789abcdef"[letter & 15];
    }
}
}  // namespace

std::string RepairUtf8(std::string_view text) {
    std::string repaired;
    repaired.reserve(text.size());
    while (!text.empty()) MoveCharacter(text, repaired);
    return repaired;
}

void Writer::Separate() {
    // After `{"a":1` a comma is due; after an opening bracket, a colon or nothing it is not. A
    // finished text ends in a quote, so its content cannot mislead this test.
    if (!out.empty() && out.back() != '{' && out.back() != '[' && out.back() != ':') out += ',';
}

void Writer::Verbatim(std::string_view json) {
    Separate();
    out += json;
}

void Writer::Null() {
    Verbatim("null");
}

void Writer::Bool(bool value) {
    Verbatim(value ? "true" : "false");
}

void Writer::Int(int64_t value) {
    Verbatim(Digits(value));
}

void Writer::UInt(uint64_t value) {
    Verbatim(Digits(value));
}

void Writer::Float(float value) {
    Verbatim(Digits(value));
}

void Writer::Double(double value) {
    Verbatim(Digits(value));
}

void Writer::Text(std::string_view value) {
    // Only the opening quote goes through Verbatim, as a comma may belong before it; the rest is
    // appended directly, or commas would land inside the text.
    Verbatim("\"");
    while (!value.empty()) {
        const auto letter = static_cast<uint8_t>(value.front());
        if (letter >= 0x80) {
            MoveCharacter(value, out);
            continue;
        }
        if (letter < ' ' || letter == '"' || letter == '\\')
            AppendEscaped(value.front(), out);
        else
            out += value.front();
        value.remove_prefix(1);
    }
    out += '"';
}

void Writer::Name(std::string_view name) {
    Text(name);
    out += ':';
}

void Writer::Open(char bracket) {
    if (++depth > deepest) throw GameError("records are nested too deeply");
    Verbatim({&bracket, 1});
}

void Writer::Close(char bracket) {
    --depth;
    // Bypasses Verbatim, which would put a comma before the bracket.
    out += bracket;
}

void WriteFields(Writer& writer, Fields fields) {
    writer.Open('{');
    if (fields.shape) {
        for (const Shape::Field& field : fields.shape->List()) {
            writer.Name(field.name);
            field.codec->write(writer, static_cast<const char*>(fields.record) + field.offset);
        }
    }
    writer.Close('}');
}

std::string EncodeWith(const Codec& codec, const void* value) {
    Writer writer;
    codec.write(writer, value);
    return writer.Take();
}

void Form<bool>::Write(Writer& writer, const bool& value) {
    writer.Bool(value);
}

void Form<float>::Write(Writer& writer, const float& value) {
    writer.Float(value);
}

void Form<double>::Write(Writer& writer, const double& value) {
    writer.Double(value);
}

void Form<std::string>::Write(Writer& writer, const std::string& value) {
    writer.Text(value);
}

void Form<Raw>::Write(Writer& writer, const Raw& value) {
    // An empty Raw would leave a name without a value, so it becomes null.
    value.json.empty() ? writer.Null() : writer.Verbatim(value.json);
}

void Form<BigInteger>::Write(Writer& writer, const BigInteger& value) {
    writer.Text(value.ToNet());
}

void Form<LocalTime>::Write(Writer& writer, const LocalTime& value) {
    writer.Text(value.ToString("yyyy-MM-ddTHH:mm:ss"));
}

}  // namespace Json
