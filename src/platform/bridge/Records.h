#pragma once

#include <string>

#include "core/json/Record.h"
#include "platform/bridge/JSONObject.h"

// What the records of the services do with their FIELDS list. A field that travels in a way of its own is not listed.
namespace vrel {

// Fills each field from the member of its name. One that is missing or unusable leaves the field as it is.
void ReadFields(const JSONObject& json, Json::Fields fields);

// Adds the fields to `json` in their order.
JSONObject WriteFields(Json::Fields fields, JSONObject json = JSONObject::Object());

// "playerId = 7, isNew = True"
std::string ListFields(Json::Fields fields);

// A line for the log: the opening, the content, " }" and a line feed.
std::string LogLine(std::string_view opening, std::string_view content);

// The constructors and the log text of a record whose listed fields are all there is to it.
#define VREL_RECORD(Name, opening)                         \
    Name() = default;                                      \
    explicit Name(const JSONObject& json) {                \
        ReadFields(json, Name::JsonFields());              \
    }                                                      \
    std::string toString() const {                         \
        return LogLine(opening, ListFields(JsonFields())); \
    }                                                      \
    static_assert(true)

}  // namespace vrel
