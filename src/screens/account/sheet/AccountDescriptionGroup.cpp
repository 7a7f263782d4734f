/*
 * Fills the account sheet by handing the work to one component per block. SetData does the whole
 * sheet and hides the guild, mine and cave titles that do not apply, while Follow rewrites the
 * party block alone. The cave group gets its distance from here; the text for the guild gold comes
 * from the caller.
 */
#include "screens/account/sheet/AccountDescriptionGroup.h"

#include "engine/widgets/ScrollView.h"
#include "model/social/Guild.h"
#include "model/user/User.h"
#include "screens/account/levels/AccountLevelBonusInfoGroup.h"
#include "screens/account/seasons/AccountCKSeasonGroup.h"
#include "screens/account/sheet/AccountCaveGroup.h"
#include "screens/account/sheet/AccountCombatInfoGroup.h"
#include "screens/account/sheet/AccountGuildInfoGroup.h"
#include "screens/account/sheet/AccountMineDefenseGroup.h"
#include "screens/account/sheet/AccountMissionInfoGroup.h"
#include "screens/account/sheet/AccountNoncombatInfoGroup.h"
#include "screens/account/sheet/AccountPartyInfoGroup.h"
#include "ui/widgets/UIGuildFlag.h"

DESCRIBE(AccountDescriptionGroup) {
    FIELD(guildInfoGroup, partyInfoGroup, ckSeasonGroup, levelBonusInfoGroup, noncombatInfoGroup, combatInfoGroup,
          missionInfoGroup, mineDefenseGroup, caveGroup, guildFlag, guildTitleGroup, mineDefenseTitleGroup,
          caveTitleGroup, mPanel);
}

using Global::Data::User;

void AccountDescriptionGroup::SetData() {
    SetGuild();
    missionInfoGroup->SetData();
    ckSeasonGroup->CheckData();
    partyInfoGroup->SetBasicInfo();
    levelBonusInfoGroup->SetData();
    noncombatInfoGroup->SetEcononmy();
    combatInfoGroup->SetBattleInfo();

    // Only the title is switched here. Without mine data the group's own SetData leaves its label
    // as it was.
    mineDefenseTitleGroup->SetActive(static_cast<bool>(User().Mine()));
    mineDefenseGroup->SetData();
    // No record counts as 0, which hides the title and makes the cave group write its fixed text.
    const float distance = User().CaveRecord() ? User().CaveRecord()->distanceRecord : 0;
    caveTitleGroup->SetActive(distance > 0);
    caveGroup->SetData(distance);
}

// The party goes on behind the window.
void AccountDescriptionGroup::Follow() {
    partyInfoGroup->SetBasicInfo();
}

// A guild whose record is still on its way is left out too.
void AccountDescriptionGroup::SetGuild() {
    // The last part matters most: the guild group's SetData dereferences this record, so it may
    // run only after this test.
    const bool isMember = User().Guild() != 0 && !User().GuildUUID.empty() && Global::Data::Guild().Data();
    guildTitleGroup->SetActive(isMember);
    guildInfoGroup->GetNode()->SetActive(isMember);
    if (!isMember) return;
    guildFlag->SetData();
    guildInfoGroup->SetData();
}

void AccountDescriptionGroup::SetGuildGold(const std::string& value) {
    guildInfoGroup->SetGuildGold(value);
}

void AccountDescriptionGroup::SetFocus() {
    // Scrolling is stopped before the reset, so that it cannot carry the view off again.
    mPanel->Stop();
    mPanel->ResetPosition();
}
