/*
 * Lists a hero's costumes as cards in a wrapping list. Init computes the order and gives each card
 * its costume by index; UpdateAsset computes it again and rebuilds the list only if it differs.
 */
#include "screens/heroes/costumes/CostumeList.h"

#include "model/user/User.h"
#include "screens/heroes/costumes/CostumeItem.h"
#include "tables/Tables.h"
#include "ui/views/Data.h"
#include "ui/widgets/ZYUIWrapContent.h"

DESCRIBE(CostumeList) {
    FIELD(wrap, CostumeEmptyGroup, item);
}

std::vector<int> CostumeList::CostumesOf(int charIdx) {
    enum Group { CURRENT, ENDED, NOT_YET };
    const auto groupOf = [](int id) {
        const CostumeOffer offer(Table::Reader().Costume[id]);
        return offer.isInWindow ? CURRENT : offer.isBeforeWindow ? NOT_YET : ENDED;
    };
    std::vector<int> ids = App::UI::Data::GetCharCostumeList(charIdx);
    std::ranges::reverse(ids);
    // A costume whose sale hasn't begun is left out unless the wardrobe contains it.
    std::erase_if(ids,
                  [&](int id) { return groupOf(id) == NOT_YET && !Global::Data::User().CostumeMap().Contains(id); });
    // The sort is stable, so each group keeps the reversed order: 1, 2, 3, 4 with 2 ended becomes
    // 4, 3, 1, 2.
    std::ranges::stable_sort(ids, {}, groupOf);
    return ids;
}

void CostumeList::Init(int charIdx) {
    nowCharIdx = charIdx;
    constexpr int CARDS = 5;
    // The cards read this member by index, so it has to be filled before Show.
    ids = CostumesOf(charIdx);
    CostumeEmptyGroup->SetActive(ids.empty());
    wrap->Show<CostumeItem>(item, CARDS, static_cast<int>(ids.size()),
                            {this, [this](CostumeItem& card, int index) { card.Init(ids[index]); }});
}

// The cards stay where they are while the same costumes are on offer.
void CostumeList::UpdateAsset() {
    if (CostumesOf(nowCharIdx) == ids)
        wrap->UpdateChildren();
    else
        Init(nowCharIdx);
}
