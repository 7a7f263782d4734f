#pragma once

#include "engine/scene/Node.h"

class DrawPanel;
class Label;
class Sprite;
class Tween;
namespace App::UI {
class Unit;
}

// A character's card below a party editor's row: in the party, at home or not owned, with the tags of the mode.
// All editors share one pool of cards, so each sets the callbacks anew and then calls the Init of its mode.
class CharacterPartyListItem : public Component {
    COMPONENT(CharacterPartyListItem, Component)
    enum class State { NONE, SELECTED, UNSELECTED, LOCKED };
    using IsSelectItem = std::function<bool(int idx)>;
    using GetTeamNumber = std::function<int(int idx)>;  // 0: in none
    using EditPartyList = Handler<int>;
    using ClickItem = Handler<bool>;

    static constexpr const char* TEMPLATE = "UI/Character/PartyListItem";

    // `parent_panel` is the one above the cards' grid. All throw for an index that is no character or helper.
    void Init(int idx, const DrawPanel& parent_panel, int map_id);
    void InitRaid(int idx, const DrawPanel& parent_panel, int raid_idx, int team);
    void InitMine(int idx, const DrawPanel& parent_panel, int team);
    void InitMission(int idx, const DrawPanel& parent_panel, float power, bool is_used);
    void InitCave(int idx, const DrawPanel& parent_panel, bool IsBan, float caveMovSpd, bool isMaxSpd);

    // Draws it anew, and forgets SetUsed.
    void SetData();
    void SetUsed(bool is_used);
    void SetState(State target_state) { state = target_state; }
    void ClearDelegates();

    void ClickInPartyBtn();
    void AddToPartyList();
    void RemoveFromPartyList();

    int CharacterIndex() const { return characterIndex; }
    float MissionPower() const { return missionPower; }

    IsSelectItem isSelectItem;
    GetTeamNumber getTeamNumber;
    EditPartyList AddPartyList, RemovePartyList;
    ClickItem OnClickPartyItem;

private:
    // What the modes set differently.
    struct Use {
        int mapId = 0;  // whose suitable characters are marked
        int team = 0;
        int raidIdx = 0;  // whose bans apply
    };

    void InitFor(int idx, const DrawPanel& parent_panel, Use next);
    void SetBadge(float value, const std::string& text, Color colour);
    void ShowFace();
    void ShowTeam();
    bool IsBannedFromRaid() const;
    bool IsEditable() const;
    void PlayJoining();

    Ref<Node> selectedGroup, unSelectedGroup, lockedGroup;
    Ref<Node> advantageTagGroup, teamTagGroup, banDungeonGroup, missionPowerGroup;
    Ref<DrawPanel> characterPanel, levelPanel, tagPanel;
    Ref<Sprite> characterIcon, teamTagBg;
    Ref<Label> characterLevel, labelTeamTag, labelMissionPower;
    Ref<Tween> inPartyTween, inPartyTeamTagTween;

    int characterIndex = -1;
    Ref<App::UI::Unit> unit;
    State state = State::NONE;
    Use use;
    bool isBanDungeon = false;
    float missionPower = 0;
};
