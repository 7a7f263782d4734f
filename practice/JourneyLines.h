#pragma once

#include <functional>

class Journey;

namespace Practice {

class Server;

// Teaches a journey the lines `server ...`, `fellow ...` and `expect sent ...` (docs/practice.md). The server is asked
// for each time.
void TeachServerLines(Journey& journey, std::function<Server&()> server);

}  // namespace Practice
