#include "screens/account/levels/AccountLevelInfoPanel.h"

#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Spring.h"
#include "screens/account/levels/AccountLevelInfoItem.h"
#include "tables/Tables.h"
#include "tables/lookups/AccountLvMap.h"
#include "ui/widgets/Rows.h"

DESCRIBE(AccountLevelInfoPanel) {
    FIELD(grid, buttonClose, mPanel, listPref);
    CLICK(buttonClose, ClickCloseBtn);
}

namespace {

constexpr float SCROLL_STRENGTH = 8;

}  // namespace

void AccountLevelInfoPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    // A level without a row of its own, or out of use, has what the one below it gives.
    const auto& bonuses = Table::GenData().AccountLv;
    const auto inEffect = bonuses.GetOr(bonuses.PartyLv());
    const auto levels = Table::Reader().AccountLv.Values();
    const auto rows = Rows<AccountLevelInfoItem>(grid, listPref, levels.size());
    for (size_t i = 0; i < rows.size(); ++i) rows[i]->SetData(levels[i], levels[i] == inEffect);
    Spring::Begin(mPanel->GetNode(), {}, SCROLL_STRENGTH);
}
