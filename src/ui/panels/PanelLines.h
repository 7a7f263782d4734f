#pragma once

#include <iosfwd>

class Journey;

namespace App::UI {

// `expect screen SHOP_PANEL`: that id is open.
void TeachPanelLines(Journey& journey);
// A line for each row of the panel table whose screen is not built.
void ListUnbuiltScreens(std::ostream& out);

}  // namespace App::UI
