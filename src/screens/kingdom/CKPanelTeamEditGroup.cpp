/*
 * Shows the party editor beside the floor's boss and starts the fight. Init stores the floor and
 * the way back, hands the editor the user's own joins list, and StartCKBattle later sends that
 * same list to the server. The controls are hidden while the request runs; an accepted one leads
 * to the battle scene, a refused one brings them back.
 */
#include "screens/kingdom/CKPanelTeamEditGroup.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/motion/tween/Tween.h"
#include "model/rules/Tower.h"
#include "model/user/Links.h"
#include "model/user/User.h"
#include "net/records/Kingdom.h"
#include "screens/party/PartyEditor.h"
#include "screens/weapons/decks/WeaponSetGroup.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"

DESCRIBE(CKPanelTeamEditGroup) {
    FIELD(buttonBack, buttonDungeon, monsterPivot, labelFloor, labelMonsterName, labelBossProperty, tweenRightGroup,
          weaponSetGroup);
    CLICK(buttonBack, OnClickButtonBack);
    CLICK(buttonDungeon, StartCKBattle);
}

using App::Enum::UI_PANEL;
using App::Net::KingdomBegin;
using Global::Data::User;

namespace {

constexpr BossFigure::Sizes FIGURE_IN_EDITOR{.big = 80, .boss = 70, .other = 90, .most = 2.5f};

}  // namespace

void CKPanelTeamEditGroup::Init(const TBL::Data::CCapsuleKingdom& data, Action onBack) {
    dungeon = data;
    onClickBackButton = std::move(onBack);
    // The lambda looks KingdomInfo up at each call, so the editor isn't tied to a list from an
    // earlier KingdomInfo.
    GetNode()->Get<PartyEditor>()->Show({.party = []() -> std::vector<int>& { return User().KingdomInfo->joins; },
                                         .size = App::Data::LargestTowerParty()});
    ShowControls(true);
    ShowBoss();
    tweenRightGroup->Restart();
}

void CKPanelTeamEditGroup::ShowBoss() {
    labelFloor->SetText(Text::Format(Util::UIText("UI_CK_TEXT_07"), dungeon.Stage()));
    labelMonsterName->SetText(dungeon.Name());
    BossFigure::ShowDefence(*labelBossProperty, dungeon.BossTag());
    boss.Show(monsterPivot, BossFigure::Of(dungeon), FIGURE_IN_EDITOR);
}

void CKPanelTeamEditGroup::ShowControls(bool on) {
    buttonBack->SetActive(on);
    weaponSetGroup->GetNode()->SetActive(on);
    if (on) weaponSetGroup->Init();
}

void CKPanelTeamEditGroup::OnClickButtonBack() {
    GetNode()->Get<PartyEditor>()->Clear();
    // The callback leaves the member before it runs, so it can lead to a new Init without being
    // overwritten in the middle of its own call.
    std::exchange(onClickBackButton, nullptr)();
}

void CKPanelTeamEditGroup::StartCKBattle() {
    const App::Net::Kingdom& kingdom = *User().KingdomInfo;
    // Both checks end before anything is sent or hidden: first a party with nobody in it, then a
    // floor for which no weapons have been drawn.
    if (kingdom.joins.empty()) return Global::UI::Panel().ShowError(Util::UIText("UI_POPUP_MEMBER_LACK_TEXT"));
    if (kingdom.rewards.empty()) return Global::UI::Panel().ShowError(Util::UIText("UI_POPUP_FIRST_DG_REWARD_TEXT"));

    const auto request = Make<KingdomBegin::Req>();
    request->idx = kingdom.idx;
    request->joins = kingdom.joins;
    // The answer is stored even if this view has gone, since it concerns the user's data. The
    // battle loads only if the view still exists and is showing.
    const auto take = [self = Lease(this)](KingdomBegin::Ack& ack) {
        App::Data::Take(ack);
        if (self && self->GetNode()->IsActiveInHierarchy()) EnterBattle();
    };
    const auto refused = [self = Lease(this)](const std::string& result) {
        App::Net::ShowRefusal(result);
        if (self) self->ShowControls(true);
    };
    ShowControls(false);
    Ask<KingdomBegin>(request, take, refused, {.covered = true});
}

// The stage scene after the fight opens the lobby again.
void CKPanelTeamEditGroup::EnterBattle() {
    App::Data::DeviceLink::Inst().SendEvent("NightmareTower_join");
    Global::UI::Panel().stackPanel.push_back(UI_PANEL::CK_PANEL);
    Global::UI::Panel().LoadScene("CapsuleKingdom", false);
}
