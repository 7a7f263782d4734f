#pragma once

#include <memory>

#include "net/connection/Ask.h"

// Holds the battle for as long as anybody keeps it.
using Standstill = std::shared_ptr<void>;

// What the server pays or sells on the road goes by the last report. So it gets one first, and no other stage is won
// until `reported` has asked for what it wants and let go of what it gets.
void ReportStage(const Handler<Standstill>& reported, const App::Net::OnRefused& refused);
