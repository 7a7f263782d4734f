#pragma once

#include "core/enums/CHAR_INFO_PANEL_TYPE.h"
#include "engine/scene/Node.h"
#include "net/connection/Ask.h"

class Label;
class Sprite;
class UnitFigure;

// The left page of the hero screen: who is looked at, how strong, whether in the party, and the way to the next grade;
// among the costumes, what the worn one gives.
class CharInfo : public Component {
    COMPONENT(CharInfo, Component)
    using CHAR_INFO_PANEL_TYPE = App::Enum::CHAR_INFO_PANEL_TYPE;
    static constexpr int NO_COSTUME = -1;

    void Init(CHAR_INFO_PANEL_TYPE page, int charIdx, int costumeIdx = NO_COSTUME);
    // After a change of equipment.
    void SetStatsInfo();
    // The price of the next grade.
    void UpdateAsset();

private:
    bool IsAmongCostumes() const { return curPanelType == CHAR_INFO_PANEL_TYPE::COSTUME || nowCostumeIdx >= 0; }
    void PlaceForPage();
    void SetName();
    void SetBattleStats();
    void SetCostumeStats();
    void SetCharParty();
    void SetGradeBtn();
    void SetBuyTerms();
    void SetCostumeButtons();

    void ClickPartyBtn(const Ref<Node>& button);
    void ClickCharBuyBtn(const Ref<Node>& button);
    void UpdateGrade(const Ref<Node>& button);
    void ClickReturnKarmaBtn(const Ref<Node>& button);
    void OnClickCostumeOnButton();
    void OnClickCostumeOffButton();
    void OnClickCostumeBuyButton();

    Ref<UnitFigure> figure;
    Ref<Label> LBCharName, LBGrade;
    Ref<Node> LBLevel, GOCostumeAlam;

    Ref<Node> GOInfoGrid, GOCostumeInfoGrid, labelCostumeTitle, GONoCostumeGrp;
    Ref<Label> LBLevelInfo, LBAtkInfo, LBDefInfo, LBMDefInfo, LBHpInfo, LBCriInfo, LBCriDInfo, LBAtkSpdInfo;
    Ref<Label> LBMoveSpdInfo, LBHitInfo, LBDodgeInfo, labelNoStats;

    Ref<Node> GOPartyBtnGrp, GOCheckIcon, GOSpiritGrp, GOSpiritBtnGrp;
    Ref<Label> LBPartyInfo;

    Ref<Node> GOGradeUpGrp, GOActiveBtn, GOInactiveBtn, GOMaxGrp, grpSealLine, grpSealLineDisable;
    Ref<Label> LBInactiveTitle, LBGradeUpCost, LBInactiveGradeUpCost, LBGradeUpCostOver, LBInactiveGradeUpCostOver;
    Ref<Sprite> sprSealIcon, sprSealIconDisable;

    Ref<Node> GOBuyChar, GOBuyTrems, labelBuyTrems, BGBuyTrems;
    Ref<Label> LBBuyTermsInfo;

    Ref<Node> GOOwnGrp, GOCostumeOnBtn, GOCostumeOffBtn, GOCostumeBuyBtn;
    App::Net::Gate wearing;

    CHAR_INFO_PANEL_TYPE curPanelType = CHAR_INFO_PANEL_TYPE::NONE;
    int nowIdx = 0, nowCostumeIdx = NO_COSTUME;
};
