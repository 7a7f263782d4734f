#pragma once

class Journey;

namespace App::UI {

// `expect screen SHOP_PANEL`: that id is open.
void TeachPanelLines(Journey& journey);

}  // namespace App::UI
