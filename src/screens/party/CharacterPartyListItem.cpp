/*
 * Shows a character in a party editor and passes taps back to that editor. Each mode's Init goes
 * through InitFor, which replaces the leftovers of the card's last use, and then adds its own ban
 * or badge. SetData asks the editor's callbacks for membership and team, so they must be set
 * before Init. The card keeps no party of its own: after a change it calls SetData and shows what
 * the editor now answers.
 */
#include "screens/party/CharacterPartyListItem.h"

#include "core/links/Refusal.h"
#include "engine/base/Text.h"
#include "engine/draw/DrawPanel.h"
#include "engine/draw/Label.h"
#include "engine/motion/tween/Tween.h"
#include "engine/widgets/Touch.h"
#include "screens/party/HeroFaces.h"
#include "tables/Tables.h"
#include "tables/rows/CGuild_Raid.h"
#include "tables/rows/CMapData.h"
#include "ui/helpers/Sales.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"

DESCRIBE(CharacterPartyListItem) {
    FIELD(selectedGroup, unSelectedGroup, lockedGroup, advantageTagGroup, teamTagGroup, banDungeonGroup,
          missionPowerGroup, characterPanel, levelPanel, tagPanel, characterIcon, teamTagBg, characterLevel,
          labelTeamTag, labelMissionPower, inPartyTween, inPartyTeamTagTween);
    METHOD(ClickInPartyBtn);
}

namespace {

constexpr Color BADGE_TEXT{0, 0, 0, 1}, AT_TOP_SPEED{0.82f, 0.21f, 0.21f, 1};

struct TeamTag {
    const char *inMine, *inRaid;
    Color colour;
};
// In order of team number, beginning with team 1.
constexpr TeamTag TEAM_TAGS[] = {{"UI_MINE_ATEAM", "UI_RAID_38", {0, 65 / 255.f, 1, 200 / 255.f}},
                                 {"UI_MINE_BTEAM", "UI_RAID_39", {0, 1, 65 / 255.f, 200 / 255.f}}};

}  // namespace

void CharacterPartyListItem::Init(int idx, const DrawPanel& parent_panel, int map_id) {
    InitFor(idx, parent_panel, {.mapId = map_id});
}

void CharacterPartyListItem::InitRaid(int idx, const DrawPanel& parent_panel, int raid_idx, int team) {
    InitFor(idx, parent_panel, {.team = team, .raidIdx = raid_idx});
}

void CharacterPartyListItem::InitMine(int idx, const DrawPanel& parent_panel, int team) {
    InitFor(idx, parent_panel, {.team = team});
}

// Ban and badge are set after InitFor, which clears both. Here a character who is not owned shows
// the ban mark too, unlike in InitCave.
void CharacterPartyListItem::InitMission(int idx, const DrawPanel& parent_panel, float power, bool is_used) {
    InitFor(idx, parent_panel, {});
    isBanDungeon = is_used;
    banDungeonGroup->SetActive(is_used);
    SetBadge(power, Text::Of(power, "0.##"), BADGE_TEXT);
}

void CharacterPartyListItem::InitCave(int idx, const DrawPanel& parent_panel, bool IsBan, float caveMovSpd,
                                      bool isMaxSpd) {
    InitFor(idx, parent_panel, {});
    SetUsed(IsBan);
    SetBadge(caveMovSpd, Text::Of(caveMovSpd, "N1") + " m/s", isMaxSpd ? AT_TOP_SPEED : BADGE_TEXT);
}

// The index must have a unit view. `use` is replaced as a whole, so a card that last served a raid
// does not carry its bans into a mission.
void CharacterPartyListItem::InitFor(int idx, const DrawPanel& parent_panel, Use next) {
    characterIndex = idx;
    unit = Global::UI::Data().Unit()[idx];
    if (!unit) throw GameError(Text::Format("idx:{0}. not_existed_character_data", idx));
    use = next;

    // With the parent at depth 20, the three layers get 21, 22 and 23.
    int step = 0;
    for (const Ref<DrawPanel>& layer : {characterPanel, levelPanel, tagPanel})
        layer->SetDepth(parent_panel.Depth() + ++step);  // an order of their own would lift them over popups
    SetData();
    SetBadge(0, "", BADGE_TEXT);
}

// A value of 0 or less hides the badge, which is how InitFor clears it.
void CharacterPartyListItem::SetBadge(float value, const std::string& text, Color colour) {
    missionPower = value;
    missionPowerGroup->SetActive(value > 0);
    labelMissionPower->SetText(text);
    labelMissionPower->tint = colour;
}

void CharacterPartyListItem::SetData() {
    if (!unit->isHave) {
        state = State::LOCKED;
    } else {
        // Without this callback the state stays as it was, for instance as SetState left it.
        if (isSelectItem) state = isSelectItem(characterIndex) ? State::SELECTED : State::UNSELECTED;
        // The editor's answer overrides the team given to Init. A locked card is not asked about
        // and keeps the given one.
        if (getTeamNumber) use.team = getTeamNumber(characterIndex);
    }
    selectedGroup->SetActive(state == State::SELECTED);
    unSelectedGroup->SetActive(state == State::UNSELECTED);
    lockedGroup->SetActive(state == State::LOCKED);
    ShowFace();

    // Map 0 stands for no map, and the table is not read for it.
    advantageTagGroup->SetActive(
        use.mapId != 0 && std::ranges::count(Table::Reader().MapData[use.mapId].SuitableCharID(), characterIndex) > 0);
    ShowTeam();
    // The ban is worked out anew from the raid alone. Outside a raid this clears it, so a ban set
    // by InitMission or InitCave lasts until the next SetData.
    isBanDungeon = IsBannedFromRaid();
    banDungeonGroup->SetActive(isBanDungeon);
}

void CharacterPartyListItem::ShowFace() {
    if (state == State::NONE) return;
    const std::string icon = HeroFaces::IconOf(characterIndex);
    characterIcon->SetSprite(Util::GetCharacterAtlas(icon), icon);
    characterIcon->grey = state == State::LOCKED;
    characterLevel->GetNode()->SetActive(state != State::LOCKED);
    characterLevel->SetText(Text::Of(unit->Grade()));
}

// Teams count from 1, so team 2 reads TEAM_TAGS[1], and 0 hides the tag. The wording follows the
// panel that is open, not the Init that was called.
void CharacterPartyListItem::ShowTeam() {
    teamTagGroup->SetActive(use.team > 0);
    if (use.team < 1 || use.team > std::ssize(TEAM_TAGS)) return;
    const TeamTag& tag = TEAM_TAGS[use.team - 1];
    const bool inMine = Global::UI::Panel().IsOpen(App::Enum::UI_PANEL::MINE_DEFENCE_SETTING_PANEL);
    labelTeamTag->SetKey(inMine ? tag.inMine : tag.inRaid);
    teamTagBg->tint = tag.colour;
}

// The raid's row names up to three banned characters in its Speech columns, as text. Character 12
// is therefore compared as "12".
bool CharacterPartyListItem::IsBannedFromRaid() const {
    if (use.raidIdx < 1) return false;
    const auto raid = Table::Reader().Guild_Raid[use.raidIdx];
    const std::string own = Text::Of(characterIndex);
    return raid.Speech1() == own || raid.Speech2() == own || raid.Speech3() == own;
}

// A locked card remembers the ban, which blocks taps on it, but its mark is left alone.
void CharacterPartyListItem::SetUsed(bool is_used) {
    isBanDungeon = is_used;
    if (state != State::LOCKED) banDungeonGroup->SetActive(is_used);
}

// Cards are pooled, so without this SetData could ask the callbacks of an editor that used the
// card before.
void CharacterPartyListItem::ClearDelegates() {
    isSelectItem = nullptr;
    getTeamNumber = nullptr;
    AddPartyList = RemovePartyList = nullptr;
    OnClickPartyItem = nullptr;
}

bool CharacterPartyListItem::IsEditable() const {
    return !unit->isHelper && !isBanDungeon;
}

// Asks the editor again, so a hero whom AddPartyList did not take in gets no joining animation.
void CharacterPartyListItem::PlayJoining() {
    if (isSelectItem && !isSelectItem(characterIndex)) return;
    inPartyTween->Restart();
    inPartyTeamTagTween->Restart();
}

// The branch uses the state from before the tap. SetData then reads the outcome, and
// OnClickPartyItem hears whether the character is in the party now.
void CharacterPartyListItem::ClickInPartyBtn() {
    if (!IsEditable()) return;
    Touch::Rest();
    if (state == State::UNSELECTED) {
        AddPartyList(characterIndex);
        PlayJoining();
    } else if (state == State::SELECTED) {
        RemovePartyList(characterIndex);
    } else if (state == State::LOCKED) {
        Core::Refuse(Util::HowToMeet(characterIndex));
    }
    SetData();
    OnClickPartyItem(state == State::SELECTED);
}

// Adds without a tap: the current state is not checked, and OnClickPartyItem is not told.
void CharacterPartyListItem::AddToPartyList() {
    if (!IsEditable() || !AddPartyList || !unit->Base()) return;
    AddPartyList(characterIndex);
    PlayJoining();
    SetData();
}

void CharacterPartyListItem::RemoveFromPartyList() {
    if (!IsEditable() || !RemovePartyList || !unit->Base()) return;
    RemovePartyList(characterIndex);
    SetData();
}
