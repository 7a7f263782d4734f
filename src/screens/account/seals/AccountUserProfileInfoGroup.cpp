/*
 * Builds the items of one group of seals, writes how many are open, and passes the marks on to
 * them.
 */
#include "screens/account/seals/AccountUserProfileInfoGroup.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "screens/account/seals/AccountUserProfileItem.h"
#include "ui/widgets/Rows.h"

DESCRIBE(AccountUserProfileInfoGroup) {
    FIELD(profileSource, grid, LBGroupName, LBGroupCount);
}

void AccountUserProfileInfoGroup::Set(const std::vector<TBL::Data::CCharSeal>& seals) {
    items = Rows<AccountUserProfileItem>(grid, profileSource, seals.size());
    for (size_t i = 0; i < items.size(); ++i) items[i]->Set(seals[i]);
    // The name is taken from the first seal, so the list must not be empty.
    LBGroupName->SetText(seals.front().GroupName());
    // OpenFlag is filled by Set, so the count has to follow the loop above; 3 open out of 8 reads
    // 3 / 8.
    LBGroupCount->SetText(Text::Format(
        "{0} / {1}", std::ranges::count_if(items, [](const auto& item) { return item->OpenFlag(); }), items.size()));
}

void AccountUserProfileInfoGroup::Mark(int worn, int lookedAt) {
    for (const auto& item : items) item->Mark(item->ID() == worn, item->ID() == lookedAt);
}
