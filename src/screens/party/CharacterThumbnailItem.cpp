/*
 * Shows a small face and reports taps on it in two steps: first to the host above it, whoever was
 * tapped, then to the callback if the unit is owned.
 */
#include "screens/party/CharacterThumbnailItem.h"

#include "core/enums/BATTLE_PET.h"
#include "engine/motion/tween/TweenKinds.h"
#include "screens/party/HeroFaces.h"
#include "tables/Tables.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CHelper.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"

DESCRIBE(CharacterThumbnailItem) {
    FIELD(selectedObj, characterIcon);
    METHOD(OnClick);
}

namespace {

bool IsOwned(int idx) {
    const auto unit = Global::UI::Data().Unit().GetOr(idx);
    return unit && unit->isHave;
}

}  // namespace

// Helpers come first, then characters in table order without the battle pets.
std::vector<int> CharacterThumbnailItem::Everybody() {
    std::vector<int> units;
    for (const auto [idx, row] : Table::Reader().Helper) units.push_back(idx);
    for (const auto [idx, row] : Table::Reader().Character)
        if (row.UnitType() != App::Enum::BATTLE_PET::UNIT_TYPE) units.push_back(idx);
    return units;
}

// The grey is fixed here, while OnClick checks ownership afresh. A unit gained in between stays
// grey until the next Init.
void CharacterThumbnailItem::Init(int unit, Handler<int> onChosen) {
    idx = unit;
    callback = std::move(onChosen);
    HeroFaces::ShowSmall(*characterIcon, HeroFaces::IconOf(unit));
    characterIcon->grey = !IsOwned(unit);
}

void CharacterThumbnailItem::OnClick() {
    // The host may destroy this item while it handles the tap. The lease shows whether it still
    // exists before `idx` and `callback` are used.
    const Lease opening(this);
    if (const auto host = GetNode()->GetAbove<ThumbnailHost>()) host->OnClickCharListItem(idx);
    if (opening && IsOwned(idx)) callback(idx);
}

void CharacterThumbnailItem::SetSelected(bool selected) {
    selectedObj->SetActive(selected);
    characterIcon->GetNode()->Get<ScaleTween>()->Play(selected);
}
