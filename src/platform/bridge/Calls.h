#pragma once

#include <algorithm>
#include <span>

#include "platform/bridge/ResultAPI.h"
#include "platform/bridge/VRELVantorPlugin.h"

// What all services do alike: a call is one line, and the answers are a table.
namespace vrel {

// The calls of one "class".
struct Calls {
    // The immediate answer.
    JSONObject operator()(const char* method, JSONObject::Members keys = {}) const { return Send(method, {}, keys); }

    template <class... A>
    void operator()(const char* method, Handler<A...> listener, JSONObject::Members keys = {}) const {
        Send(method, listener ? std::any(std::move(listener)) : std::any(), keys);
    }

    JSONObject Send(const char* method, std::any listener, JSONObject::Members keys) const {
        return VRELVantorPlugin::callNative(
            VRELVantorPlugin::createParam(className, method, std::move(listener)).Set(keys));
    }

    const char* className;
};

// An answer with the listener that waited for it.
struct Reply {
    const JSONObject& operator[](std::string_view name) const { return json[name]; }

    // Throws when the listener is not one for these arguments.
    template <class Listener, class... A>
    void TellOnly(const A&... arguments) const {
        const Listener* typed = std::any_cast<Listener>(&listener);
        if (!typed) throw GameError("The answer to " + json["method"].Text() + " is for another kind of listener");
        (*typed)(arguments...);
    }

    // The same with the answer's result first.
    template <class Listener, class... A>
    void Tell(const A&... arguments) const {
        TellOnly<Listener>(ResultAPI(json["resultAPI"]), arguments...);
    }

    // The record in that member, unless it is missing or empty.
    template <class Record>
    std::optional<Record> Maybe(std::string_view name) const {
        return json[name].HasMembers() ? std::optional(Record(json[name])) : std::nullopt;
    }

    const JSONObject& json;
    std::any listener;
};

// How the answers to some methods are read.
struct Reading {
    std::vector<std::string_view> methods;
    void (*deliver)(const Reply&);
};

// An answer without a listener, or to a method that is not listed, is dropped.
inline void Deliver(const Reply& reply, std::span<const Reading> readings) {
    if (!reply.listener.has_value()) return;
    const std::string method = reply["method"].Text();
    for (const Reading& reading : readings)
        if (std::ranges::count(reading.methods, method)) return reading.deliver(reply);
}

inline void DeliverOnce(const JSONObject& reply, std::span<const Reading> readings) {
    Deliver({reply, VRELVantorPlugin::popHandler(reply["handler"].Int(-1))}, readings);
}

}  // namespace vrel
