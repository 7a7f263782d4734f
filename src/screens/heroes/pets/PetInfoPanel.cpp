/*
 * Shows one help page at a time from a fixed table, and the next button goes round through them.
 */
#include "screens/heroes/pets/PetInfoPanel.h"

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"

DESCRIBE(PetInfoPanel) {
    FIELD(buttonNext, buttonClose, icon, labelTitle, labelDesc);
    CLICK(buttonNext, ClickNextBtn);
    CLICK(buttonClose, ClickCloseBtn);
}

namespace {

struct Page {
    const char *icon, *title, *text;
};
// Titles and texts are keys, which the labels take through SetKey. A further page needs only a
// further entry, as the count is taken from the array.
constexpr Page PAGES[] = {{"icon_go_pet01", "UI_Pet", "UI_Pet_Help_Description1"},
                          {"icon_pet_food_01", "Pet_Food", "UI_Pet_Help_Description2"}};

}  // namespace

void PetInfoPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    ShowPage();
}

void PetInfoPanel::ShowPage() {
    icon->SetSpriteName(PAGES[page].icon);
    labelTitle->SetKey(PAGES[page].title);
    labelDesc->SetKey(PAGES[page].text);
}

void PetInfoPanel::ClickNextBtn() {
    // With two pages, page 1 gives (1 + 1) % 2 = 0, the first one again.
    page = (page + 1) % std::size(PAGES);
    ShowPage();
}
