/*
 * Switches one screen between the daily draw and the table of total effects.
 * DisplayCurrentPanelType derives the whole view from currentPanel and the party level, and it
 * serves opening, reloading and a change of tab alike. The draw reports back through
 * RepositWeaponTrans and DisplaySpeechBubble.
 */
#include "screens/weapons/transcendence/WeaponTransPanel.h"

#include "core/enums/SHOP_PANEL_TYPE.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/widgets/Typewriter.h"
#include "model/user/User.h"
#include "screens/weapons/transcendence/WeaponTrans.h"
#include "screens/weapons/transcendence/WeaponTransEffect.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/panels/Panel.h"
#include "ui/tabs/TabContainer.h"

DESCRIBE(WeaponTransPanel) {
    FIELD(contentMainGrp, transEffectGroup, unqualifiedGroup, TransBottomDescGrp, GOTabWeaponTrans, GOTabTransTotal);
    FIELD(labelSpeechBubble, labelWarning, LBTransDesc, buttonClose, buttonDiaPlus, buttonNextDesc);
    CLICK(buttonClose, ClickCloseBtn);
    CLICK(buttonDiaPlus, onClickDiaPlusBtn);
    CLICK(buttonNextDesc, NextDesc);
}

namespace {

constexpr const char* DESCRIPTIONS[] = {"UI_TRANS_07", "UI_TRANS_08", "UI_TRANS_09"};

}  // namespace

void WeaponTransPanel::OnCreate() {
    const auto bind = [this](const auto& tab, PANEL_TYPE type) {
        Util::Clicks(tab->GetNode()).Add(this, [this, type] {
            // The handler flips between the two tabs and takes no target, so a press on the open
            // tab must be dropped or it would leave it.
            if (currentPanel != type) OnClickChangeTransPanelBtn();
        });
    };
    bind(GOTabWeaponTrans, PANEL_TYPE::TRANS);
    bind(GOTabTransTotal, PANEL_TYPE::TRANSEFFECTDESC);
}

void WeaponTransPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    labelWarning->SetText(Text::Format(Util::UIText("UI_Trans_ReqLv"), Table::ConstInt("Transcendence_Need_Lv")));
    DisplayCurrentPanelType();
}

void WeaponTransPanel::DisplayCurrentPanelType() {
    const bool isDraw = currentPanel == PANEL_TYPE::TRANS;
    // The level bars the draw alone; the table of effects opens at any level.
    const bool isTooEarly = isDraw && Global::Data::User().PartyLv() < Table::ConstInt("Transcendence_Need_Lv");
    GOTabWeaponTrans->Init(isDraw, false);
    GOTabTransTotal->Init(!isDraw, false);
    unqualifiedGroup->SetActive(isTooEarly);
    // One of three groups is in view: the warning, the draw or the effects. The draw is not set up
    // at all while the level is too low.
    contentMainGrp->GetNode()->SetActive(isDraw && !isTooEarly);
    transEffectGroup->GetNode()->SetActive(!isDraw);
    if (!isDraw) transEffectGroup->Init();
    if (isDraw && !isTooEarly) contentMainGrp->Init();
    // Must follow the draw's Init, which decides whether cards are already waiting for a choice.
    DisplaySpeechBubble(isDraw && !isTooEarly && contentMainGrp->IsChooseState(), isTooEarly);
}

void WeaponTransPanel::OnClickChangeTransPanelBtn() {
    using enum PANEL_TYPE;
    currentPanel = currentPanel == TRANS ? TRANSEFFECTDESC : TRANS;
    DisplayCurrentPanelType();
}

void WeaponTransPanel::DisplaySpeechBubble(bool is_chance_retry, bool is_unqualified) {
    const char* words = currentPanel == PANEL_TYPE::TRANS ? "UI_TRANS_07" : "UI_TRANS_22";
    // Later tests win: too low a level outranks a waiting choice, which outranks the words of the
    // tab.
    if (is_chance_retry) words = "UI_TRANS_11";
    if (is_unqualified) words = "UI_TRANS_08";
    labelSpeechBubble->SetKey(words);
    // Starts the typing over, so that the new words are written out from their first letter.
    labelSpeechBubble->GetNode()->Get<Typewriter>()->ResetToBeginning();
}

void WeaponTransPanel::RepositWeaponTrans() {
    // Lays the table anew from the account, after which the bubble goes back to the words of the
    // tab.
    contentMainGrp->Init();
    DisplaySpeechBubble(false, false);
}

void WeaponTransPanel::onClickDiaPlusBtn() {
    Global::UI::Panel().GoToShop(App::Enum::SHOP_PANEL_TYPE::CASH);
}

void WeaponTransPanel::SetInfoContent() {
    // Goes on from the words last shown, as transInfoDesc is not set back here.
    TransBottomDescGrp->SetActive(true);
    SetTransDesc();
}

void WeaponTransPanel::SetTransDesc() {
    LBTransDesc->SetKey(DESCRIPTIONS[transInfoDesc]);
}

void WeaponTransPanel::NextDesc() {
    // Wraps round at the end: from 2 the next is (2 + 1) % 3 = 0.
    transInfoDesc = (transInfoDesc + 1) % std::size(DESCRIPTIONS);
    SetTransDesc();
}
