/*
 * Builds the row of faces once, when the component is created, and afterwards works on the items
 * kept in characterItems. The order of ids from UnitsOf is the order of the faces, and Fill
 * decides by the id how an item is set up. The unit selected last stays in nowIdx, so a refill can
 * mark it again.
 */
#include "screens/heroes/CharIcon.h"

#include "core/enums/BATTLE_PET.h"
#include "engine/base/Text.h"
#include "screens/party/CharacterListItem.h"
#include "tables/Tables.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CHelper.h"
#include "ui/widgets/Rows.h"

DESCRIBE(CharIcon) {
    FIELD(isShopList, itemGrid);
}

using App::Enum::BATTLE_PET;

namespace {

std::vector<int> UnitsOf(bool isShopList) {
    std::vector<int> units;
    if (isShopList)
        units.push_back(CharacterListItem::BOX);
    else
        for (const auto [id, row] : Table::Reader().Helper) units.push_back(id);
    // All battle pets share this one id, so the loop below leaves out rows of their unit type.
    if (Table::Reader().Character.Contains(+BATTLE_PET::CHAR_INDEX_01)) units.push_back(+BATTLE_PET::CHAR_INDEX_01);
    for (const auto [id, row] : Table::Reader().Character)
        if (id >= 1 && row.UnitType() != BATTLE_PET::UNIT_TYPE) units.push_back(id);
    return units;
}

void Fill(CharacterListItem& item, int unit) {
    if (unit == CharacterListItem::BOX)
        item.InitBox();
    else if (const auto helper = Table::Reader().Helper.Find(unit))
        item.Init(helper);
    else
        item.Init(Table::Reader().Character[unit]);
}

}  // namespace

void CharIcon::SetIcon() {
    const std::vector<int> units = UnitsOf(isShopList);
    std::vector<Template> faces;
    for (size_t i = 0; i < units.size(); ++i)
        faces.push_back(
            Template::Find(i % 2 == 0 ? "UI/Character/CharSelectIcon_L_odd" : "UI/Character/CharSelectIcon_L_even"));

    characterItems.clear();
    for (const Ref<Node>& face : ShowRows(itemGrid, faces)) {
        // The size before the push is the place of this face: for the third face two items are
        // kept, so it takes units[2].
        const int unit = units[characterItems.size()];
        characterItems.push_back(face->Get<CharacterListItem>());
        face->SetName(Text::Of(unit));
        Fill(*characterItems.back(), unit);
    }
}

void CharIcon::SetListItemClickAction(const Handler<int>& action) {
    for (const auto& item : characterItems) item->SetSelectAction(action);
}

void CharIcon::RefrashIcon() {
    // Each item is filled again from its own idx, so no list of ids has to be kept.
    for (const auto& item : characterItems) Fill(*item, item->idx);
    SelectIcon(nowIdx);
}

void CharIcon::SetAlarms() {
    for (const auto& item : characterItems)
        if (!item->isBox) item->SetAlarm();
}

void CharIcon::SelectIcon(int nextIdx) {
    nowIdx = nextIdx;
    const auto row = Table::Reader().Character.Find(nextIdx);
    // A pet's own id has no face in the row, so the shared one lights up; an id without a
    // Character row passes unchanged.
    const int shown = row && row.UnitType() == BATTLE_PET::UNIT_TYPE ? +BATTLE_PET::CHAR_INDEX_01 : nextIdx;
    for (const auto& item : characterItems) item->SelectIcon(item->idx == shown);
}

void CharIcon::SetInParty(int idx) {
    for (const auto& item : characterItems)
        if (item->idx == idx) item->SetInParty();
}
