/*
 * Asks the player to confirm and pay for a change of rewards, on behalf of one of two screens told
 * apart by panelType. For DG_REWARD_SELECTE the cost comes from the dungeon view data and the
 * request is sent from here, with OnReset closing the panel afterwards. For the other type the
 * cost, the check and the reset itself all belong to the chain panel.
 */
#include "screens/dungeon/DgRewardResetPanel.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "model/user/User.h"
#include "screens/dungeon/DgClearChainPanel.h"
#include "screens/dungeon/DgForkPanel.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/views/Dungeon.h"

DESCRIBE(DgRewardResetPanel) {
    FIELD(GOCloseBtn, GOResetBtn, GOCoverBtn, LBDesc, LBResetCost, grades);
    CLICK(GOCloseBtn, ClickCloseBtn);
    CLICK(GOResetBtn, ClickResetBtn);
}

namespace {

DgClearChainPanel* Chain() {
    return Global::UI::Panel().As<DgClearChainPanel>(App::Enum::UI_PANEL::DUNGEON_CLEAR_CHAIN_PANEL);
}

}  // namespace

void DgRewardResetPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    panelType = data.Get<Opening>(0).type;
    SetIcon();
    if (panelType == PANEL_TYPE::DG_REWARD_SELECTE) {
        LBDesc->SetKey("UI_Dungeon_036");
        const float cost = Global::UI::Data().Dungeon().resetRewardCost();
        SetBtn(Text::Of(cost), Global::Data::User().Assets()[App::Enum::ASSET::DIAMOND]->CheckCost(cost));
    } else if (const DgClearChainPanel* chain = Chain()) {
        LBDesc->SetKey("UI_Dungeon_037");
        SetBtn(Text::Of(chain->GetRewardResetCost()), chain->CheckRewardReset());
    }
}

void DgRewardResetPanel::SetIcon() {
    int grade = 0;
    // The number goes up before it is used, so the first label gets grade 1 and the order of the
    // labels in the list decides their names.
    for (const Ref<Label>& label : grades)
        label->SetText(Text::Format("[{0}]", Util::UIText(Text::Format("UI_ArmGradeName_{0:000}", ++grade))));
}

void DgRewardResetPanel::SetBtn(const std::string& cost, bool canPay) {
    LBResetCost->SetText(cost);
    GOCoverBtn->SetActive(!canPay);
}

void DgRewardResetPanel::ClickResetBtn() {
    // The cover doubles as the flag that SetBtn leaves behind when the player cannot pay. The
    // closing test keeps a second tap from resetting twice while the panel goes away.
    if (GOCoverBtn->IsActive() || IsClosing()) return;
    if (panelType == PANEL_TYPE::DG_REWARD_SELECTE)
        return Global::UI::Data().Dungeon().RewardReset(On(this, &DgRewardResetPanel::OnReset));
    EndPanel();
    // The chain panel is looked up again at the click, and without it this panel just closes.
    if (DgClearChainPanel* chain = Chain()) chain->OnClickRewardResetBtn();
}

void DgRewardResetPanel::OnReset() {
    if (auto* fork = Global::UI::Panel().As<DgForkPanel>(UI_PANEL::DUNGEON_FORK_PANEL)) fork->UpdateForkRewardIcon();
    EndPanel();
}
