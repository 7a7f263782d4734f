#pragma once
#include <string>

#include "core/json/NJson.h"
#include "engine/base/Event.h"
#include "engine/scene/Routine.h"

// NJson in two steps: the first does the work, the second hands it over. A failure ends the routine without a call.
namespace Core::NJson {

template <class T>
Routine LateEncode(T value, Handler<const std::string&> callback) {
    const std::string text = Json::Encode(value);
    co_await Wait::Frame();
    callback(text);
}

template <class T>
Routine LateDecode(std::string text, Handler<const Decoded<T>&> callback) {
    Decoded<T> result;
    Json::DecodeInto(text, result);
    co_await Wait::Frame();
    callback(result);
}

}  // namespace Core::NJson
