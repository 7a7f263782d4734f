#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "core/json/Record.h"

// Records to JSON text and back. A failure is a warning in the log and an empty result, never an exception.
namespace Core::NJson {

std::string EncodeAs(const Json::Codec& type, const void* value);

// Decodes into a value whose type is known only by its codec. With `logText` a failure also logs an excerpt.
bool DecodeAs(const Json::Codec& type, std::string_view text, void* value, bool logText = false);

// Takes a record, a Ref to one, a list or a map. Empty when it cannot be written.
template <class T>
std::string Encode(const T& value) {
    return EncodeAs(Json::codecOf<T>, &value);
}

template <class T>
using Decoded = std::conditional_t<std::is_base_of_v<Object, T>, Ref<T>, std::optional<T>>;

// A new T: as Ref<T> when T is an Object, else as std::optional<T>. Empty when the text is bad or is "null".
template <class T>
Decoded<T> Decode(std::string_view text) {
    Decoded<T> result;
    return DecodeAs(Json::codecOf<Decoded<T>>, text, &result, true) ? std::move(result) : Decoded<T>();
}

}  // namespace Core::NJson

namespace NJson = Core::NJson;
