#pragma once

#include <exception>

#include "net/connection/Ask.h"

namespace App::Data {

// For callers who hear how a request ended as an error or null.
template <class... Rest>
Net::OnRefused TellError(Handler<const std::exception*, Rest...> onRecv) {
    return [onRecv = std::move(onRecv)](const std::string& result) {
        const GameError error(result);
        onRecv(&error, std::decay_t<Rest>()...);
    };
}

}  // namespace App::Data
