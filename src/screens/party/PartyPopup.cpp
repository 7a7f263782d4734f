/*
 * Lets a party be put together from a list of hero cards. Show settles the first members and
 * builds the cards, ClickHero adds or removes one, and ShowParty draws the row and the count from
 * members after each change. The caller's terms are copied, so its own list stays untouched until
 * it takes Chosen.
 */
#include "screens/party/PartyPopup.h"

#include "core/enums/HELPER.h"
#include "core/links/Refusal.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/units/BattlePet.h"
#include "screens/party/DgPartyListItem.h"
#include "tables/Tables.h"
#include "tables/rows/CCharacter.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/CharacterIcons.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"
#include "ui/widgets/Rows.h"

DESCRIBE(DgPartyItem) {
    FIELD(charIcon, charGrade, gradeGrp);
}

DESCRIBE(PartyPopup) {
    FIELD(partyGrid, charListGrid, helper, penguinPartyItem, partyCountLabel, tipLabel, memberItem, heroItem);
    FIELD(buttonConfirm);
    CLICK(buttonConfirm, ClickConfirm);
}

using App::Enum::HELPER;

namespace {

bool Holds(const std::vector<int>& list, int idx) {
    return std::ranges::count(list, idx) > 0;
}

}  // namespace

void DgPartyItem::Init(int charIdx) {
    charIcon->SetSpriteName(Util::GetCharcterIcon(charIdx));
    const int grade = Global::UI::Data().Unit()[charIdx]->Grade();
    charGrade->SetText(Text::Of(grade));
    // A grade of 0 hides the whole group, so no bare zero is seen.
    gradeGrp->SetActive(grade > 0);
}

void PartyPopup::Show(const Terms& wanted) {
    terms = wanted;
    members = terms.members;
    // Without given members the party starts with the first of the sorted inventory. The banned go
    // before the cut, so that they take up no places: of eight heroes with two banned and a size
    // of 5, six remain and the first five join.
    if (members.empty()) {
        members = Global::UI::Data().SortedCharInven();
        std::erase_if(members, [&](int idx) { return Holds(terms.banned, idx); });
        members.resize(std::min<size_t>(members.size(), terms.size));
    }
    std::vector<int> heroes;
    // The list comes from the character table and not from the inventory, so heroes the player
    // does not own get a card too. Battle pets share that table and are left out.
    for (const auto [id, row] : Table::Reader().Character)
        if (row.UnitType() != App::Data::BattlePet::unitType && !Holds(terms.banned, id)) heroes.push_back(id);
    // Added after the loop, so the helper's card is the last one.
    if (terms.showsHelper) heroes.push_back(+HELPER::CHAR_INDEX);

    const auto cards = Rows<DgPartyListItem>(charListGrid, heroItem, heroes.size());
    for (size_t i = 0; i < cards.size(); ++i) {
        cards[i]->Init(heroes[i], Holds(members, heroes[i]));
        cards[i]->onTouch = On(this, &PartyPopup::ClickHero);
    }
    helper->SetActive(terms.showsHelper);
    if (terms.showsHelper) penguinPartyItem->Init(+HELPER::CHAR_INDEX);
    tipLabel->SetText(terms.tip.empty() ? "" : Util::UIText(terms.tip));
    ShowParty();
}

// The last member stays, and nobody enters a full party.
void PartyPopup::ClickHero(DgPartyListItem& hero) {
    if (!Holds(members, hero.Index())) {
        if (std::ssize(members) >= terms.size) return Core::Refuse(Util::UIText("UI_Character_023"));
        members.push_back(hero.Index());
    } else {
        if (members.size() == 1) return Core::Refuse(Util::UIText("UI_POPUP_MEMBER_LACK_TEXT"));
        std::erase(members, hero.Index());
    }
    // The card's mark is taken from the list after the change, so the two cannot differ. A refusal
    // has returned before this and leaves both alone.
    hero.SetInParty(Holds(members, hero.Index()));
    ShowParty();
}

// The front-most hero stands last, as on the road.
void PartyPopup::ShowParty() {
    // Starts from the sorted inventory, since members keeps the order of the touches. Reversing
    // puts the first of that order at the end: inventory 9, 4, 7 with members 7, 9 gives the row
    // 7, 9.
    std::vector<int> row = Global::UI::Data().SortedCharInven();
    std::erase_if(row, [this](int idx) { return !Holds(members, idx); });
    std::ranges::reverse(row);
    const auto places = Rows<DgPartyItem>(partyGrid, memberItem, row.size());
    for (size_t i = 0; i < places.size(); ++i) places[i]->Init(row[i]);
    partyCountLabel->SetText(Text::Format("{0} : {1} / {2}", Util::UIText("UI_ETC_146"), members.size(), terms.size));
}
