/*
 * Lists the golden bells and replaces the explaining line below them every five seconds.
 */
#include "screens/guild/season/GoldenBellPanel.h"

#include "engine/draw/Label.h"
#include "screens/guild/season/GoldenBellItem.h"
#include "tables/texts/UIText.h"

DESCRIBE(GoldenBellPanel) {
    FIELD(GOGoodsGrid, GOCloseBtn, LBInfo);
    CLICK(GOCloseBtn, ClickCloseBtn);
    METHOD(InfoTextLoop);
}

void GoldenBellPanel::Init(UI_PANEL id, const Args& arguments) {
    constexpr float SECONDS_TO_READ = 5;
    TSBasePanel::Init(id, arguments);
    GoldenBellItem::ShowAll(GOGoodsGrid);
    // Starts the explanation from its first line at each opening.
    line = 0;
    CallRepeating("InfoTextLoop", 0, SECONDS_TO_READ);
}

void GoldenBellPanel::InfoTextLoop() {
    constexpr const char* LINES[] = {"UI_GUILD_102", "UI_GUILD_103", "UI_GUILD_104", "UI_GUILD_106"};
    LBInfo->SetText(Util::UIText(LINES[line++ % std::size(LINES)]));
}
