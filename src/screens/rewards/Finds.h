#pragma once

#include <string_view>
#include <vector>

#include "engine/base/Ref.h"
#include "net/protocol/StringMap.h"

class Label;

// What a party has found by itself: its boxes by kind, and the guild's ores. What did not come stands there pale, with
// the picture around its label.
namespace Finds {

// One label for each kind: wood, copper, silver and gold. The format is that of a number above 0.
void ShowBoxes(const std::vector<Ref<Label>>& labels, const App::Net::StringMap<int>& boxes, std::string_view format);
// One label for each row of the table GuildCandy.
void ShowOres(const std::vector<Ref<Label>>& labels, const App::Net::StringMap<int>& ores);

}  // namespace Finds
