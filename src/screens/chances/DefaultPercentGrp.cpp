/*
 * Builds the list from two kinds of row, chosen by whether an entry has a weapon filter.
 */
#include "screens/chances/DefaultPercentGrp.h"

#include "ui/widgets/Rows.h"

DESCRIBE(DefaultPercentGrp) {
    FIELD(assetItemPref, weaponItemPref, grid);
}

void DefaultPercentGrp::SetData(const std::vector<BoxEntry>& entries) {
    std::vector<Template> patterns;
    // There is one template per entry, in order, so rows[i] belongs to entries[i] and carries the
    // component fetched for it below.
    for (const BoxEntry& entry : entries) patterns.push_back(entry.weapons ? weaponItemPref : assetItemPref);
    const std::vector<Ref<Node>> rows = ShowRows(grid, patterns);
    for (size_t i = 0; i < rows.size(); ++i) {
        if (entries[i].weapons)
            rows[i]->Get<DefaultWeaponPercentItem>()->SetData(entries[i].chance, *entries[i].weapons);
        else
            rows[i]->Get<DefaultAssetPercentItem>()->SetData(entries[i].chance);
    }
}
