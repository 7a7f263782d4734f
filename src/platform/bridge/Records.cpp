/*
 * Turns records into JSON and back by walking the field list of their shape. A field's offset
 * gives its address and its codec translates the value as JSON text, so reading and writing go
 * through the same helper. The log text is built from the written JSON.
 */
#include "platform/bridge/Records.h"

#include "engine/base/Text.h"

namespace vrel {
namespace {

// The offset counts bytes, hence the char pointer. The const is cast away because ReadFields
// decodes into the record through this address, so a record passed there must really be writable.
void* AddressOf(Json::Fields fields, const Json::Shape::Field& field) {
    return const_cast<char*>(static_cast<const char*>(fields.record)) + field.offset;
}

}  // namespace

void ReadFields(const JSONObject& json, Json::Fields fields) {
    for (const Json::Shape::Field& field : fields.shape->List()) {
        if (!json.Has(field.name)) continue;
        try {
            Json::DecodeWith(*field.codec, json[field.name].Print(), AddressOf(fields, field));
        } catch (const GameError&) {
            // One odd member must not cost the listener its answer.
        }
    }
}

JSONObject WriteFields(Json::Fields fields, JSONObject json) {
    for (const Json::Shape::Field& field : fields.shape->List())
        json.Set(field.name, JSONObject::Parse(Json::EncodeWith(*field.codec, AddressOf(fields, field))));
    return json;
}

std::string ListFields(Json::Fields fields) {
    const JSONObject json = WriteFields(fields);
    std::vector<std::string> parts;
    for (const std::string& name : json.Names()) {
        const JSONObject& value = json[name];
        parts.push_back(name + " = " + (value.IsFlag() ? Text::Of(value.Flag()) : value.Text(value.Print())));
    }
    return Text::Join(parts, ", ");
}

std::string LogLine(std::string_view opening, std::string_view content) {
    return std::string(opening).append(content).append(" }\n");
}

}  // namespace vrel
