/*
 * Declares the outer component of the sheet, which refers to one component per block and to the
 * titles above some of them. SetData fills it as a whole, and the other public methods change one
 * part.
 */
#pragma once

#include <string>

#include "engine/scene/Node.h"

class AccountCaveGroup;
class AccountCKSeasonGroup;
class AccountCombatInfoGroup;
class AccountGuildInfoGroup;
class AccountLevelBonusInfoGroup;
class AccountMineDefenseGroup;
class AccountMissionInfoGroup;
class AccountNoncombatInfoGroup;
class AccountPartyInfoGroup;
class ScrollView;
class UIGuildFlag;

// The party in numbers, block by block. What the player has not met yet is left out.
class AccountDescriptionGroup : public Component {
    COMPONENT(AccountDescriptionGroup, Component)

    void SetData();
    // Rewrites the party block alone; the rest keeps what SetData gave it.
    void Follow();
    // Takes a finished text. SetData never writes this label.
    void SetGuildGold(const std::string& value);
    // Back to its top.
    void SetFocus();

private:
    void SetGuild();

    Ref<AccountGuildInfoGroup> guildInfoGroup;
    Ref<AccountPartyInfoGroup> partyInfoGroup;
    Ref<AccountCKSeasonGroup> ckSeasonGroup;
    Ref<AccountLevelBonusInfoGroup> levelBonusInfoGroup;
    Ref<AccountNoncombatInfoGroup> noncombatInfoGroup;
    Ref<AccountCombatInfoGroup> combatInfoGroup;
    Ref<AccountMissionInfoGroup> missionInfoGroup;
    Ref<AccountMineDefenseGroup> mineDefenseGroup;
    Ref<AccountCaveGroup> caveGroup;
    Ref<UIGuildFlag> guildFlag;
    // For the mine and the cave only the title is hidden, for the guild the title and its group
    // together.
    Ref<Node> guildTitleGroup, mineDefenseTitleGroup, caveTitleGroup;
    Ref<ScrollView> mPanel;
};
