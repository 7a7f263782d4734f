/*
 * Shows the seals in groups with the details of one of them, and asks the server to wear it.
 * CheckUserProfile rebuilds the groups and then picks the seal to look at. A click on an item
 * comes back through SetData, which stores the seal's index in shown, refreshes the details and
 * marks the groups again. The worn seal is read anew from the user data each time, so after a
 * change it is enough to update the user and call SetData.
 */
#include "screens/account/seals/AccountUserProfileGroup.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Spring.h"
#include "model/user/Notifier.h"
#include "model/user/User.h"
#include "net/operations/Progress.h"
#include "screens/account/AccountInfoPanel.h"
#include "screens/account/goals/AchievementTitle.h"
#include "screens/account/seals/AccountUserProfileInfoGroup.h"
#include "screens/account/seals/SealPicture.h"
#include "tables/Tables.h"
#include "tables/rows/CTutorial.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/Rows.h"

DESCRIBE(AccountUserProfileGroup) {
    FIELD(teamSource, teamLineSource, teamGrid, mPanel, SPProfileIcon, LBSealName, LBSealDesc, markInUse, markLocked,
          buttonUse);
    CLICK(buttonUse, ClickUpdateSeal);
}

using App::Net::MySealUpdate;
using Global::Data::User;
using TBL::Data::CCharSeal;

namespace {

constexpr float SCROLL_STRENGTH = 8;

// The first picture counts while none is chosen, or the chosen one is no longer there.
int WornSeal() {
    const int worn = User().CurrentSeal();
    return Table::Reader().CharSeal.Contains(worn) ? worn : Table::ConstInt("DefaultCharSeal");
}

// Tells what opens a seal. ReqDataID is looked up in both tables, and ReqCheckData decides which
// match counts, since the same number may exist in both. With another kind, or no such row, the
// seal's own description is used.
std::string Condition(CCharSeal seal) {
    enum { MISSION = 1, ACHIEVEMENT = 2 };
    const auto mission = Table::Reader().Tutorial.Find(seal.ReqDataID());
    if (seal.ReqCheckData() == MISSION && mission)
        return Text::Format(Util::UIText("SealGetCond_Tutorial"), mission.Name());
    const auto achievement = Table::Reader().Achievement.Find(seal.ReqDataID());
    if (seal.ReqCheckData() == ACHIEVEMENT && achievement)
        return Text::Format(Util::UIText("SealGetCond_Achiv"),
                            Text::Trimmed(Util::UIText(AchievementTitle(achievement))), seal.ReqDataLevel());
    return seal.SealDesc();
}

}  // namespace

void AccountUserProfileGroup::CheckUserProfile() {
    SetGroups();
    Spring::Begin(mPanel->GetNode(), {}, SCROLL_STRENGTH);
    // shown outlives a visit, so the seal looked at last comes up again; the worn one steps in
    // when shown has no row. The groups must be built by now, because SetData marks them.
    const auto seal = Table::Reader().CharSeal.Find(shown);
    SetData(seal ? seal : Table::Reader().CharSeal[WornSeal()]);
}

void AccountUserProfileGroup::SetGroups() {
    OrderedMap<int, std::vector<CCharSeal>> teams;
    for (const CCharSeal seal : Table::Reader().CharSeal.Values()) teams[seal.GroupID()].push_back(seal);

    std::vector<Template> patterns;
    // Lines stand between teams only: three teams give team, line, team, line, team.
    for (size_t i = 0; i < teams.Size(); ++i) {
        if (i > 0) patterns.push_back(teamLineSource);
        patterns.push_back(teamSource);
    }
    groups.clear();
    for (const Ref<Node>& row : ShowRows(teamGrid, patterns))
        if (const auto group = row->Get<AccountUserProfileInfoGroup>()) {
            // The number of groups stored so far is also the index of the next team, because rows
            // without the component are passed over. With a line at row 1, row 2 gets team 1. This
            // is why groups is cleared before the loop.
            group->Set(teams.EntryAt(groups.size()).second);
            groups.push_back(group);
        }
}

void AccountUserProfileGroup::SetData(CCharSeal seal) {
    shown = seal.Index();
    SetDetailInfo();
    for (const auto& group : groups) group->Mark(WornSeal(), shown);
}

void AccountUserProfileGroup::SetDetailInfo() {
    const CCharSeal seal = Table::Reader().CharSeal[shown];
    const bool isOpen = Global::Notifier().IsSealOpen(seal), isWorn = shown == WornSeal();
    ShowSeal(*SPProfileIcon, seal.Icon());
    SPProfileIcon->grey = !isOpen;
    LBSealName->SetText(seal.SealName());
    LBSealDesc->SetText(isOpen ? seal.SealDesc() : Condition(seal));
    // The lock goes before the worn mark: a seal that is worn but not open shows the lock alone.
    markInUse->SetActive(isOpen && isWorn);
    markLocked->SetActive(!isOpen);
    buttonUse->SetActive(isOpen && !isWorn);
}

void AccountUserProfileGroup::ClickUpdateSeal() {
    // The page may be gone when the answer comes, so the user and the icon are updated in any case
    // and only the page's own refresh hangs on the lease. UpdateSeal comes first because SetData
    // reads the worn seal from the user. The player may have clicked on another seal meanwhile, so
    // self->shown is redrawn, not the one asked for.
    const auto take = [self = Lease(this)](const MySealUpdate::Ack& ack) {
        User().UpdateSeal(ack.currentSeal);
        const auto screen = Global::UI::Panel().Loaded(App::Enum::UI_PANEL::ACCOUNT_INFO_PANEL).As<AccountInfoPanel>();
        if (screen) screen->RefreshIcon();
        if (self) self->SetData(Table::Reader().CharSeal[self->shown]);
    };
    Ask<MySealUpdate>(Make<MySealUpdate::Req>(shown), take, {.gate = &changing});
}
