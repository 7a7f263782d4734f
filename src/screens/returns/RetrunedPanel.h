#pragma once

#include "core/numbers/BigInteger.h"
#include "model/user/UserTypes.h"
#include "ui/panels/base/TSBasePanel.h"
#include "ui/panels/links/StageScreens.h"

class Label;
class ReturnedPanelExpDetailGroup;

// What a return by hand has brought: the party floats in, the results follow row by row, and OK starts the map choice.
// Opened with a ReturnedOpening.
class RetrunedPanel : public TSBasePanel {
    COMPONENT(RetrunedPanel, TSBasePanel)
    using ReturnedPanelType = App::UI::ReturnedOpening::Type;

    void Init(UI_PANEL id, const Args& arguments) override;
    void ClickCloseBtn(const Ref<Node>&) override {}
    bool ActionAndroidBackButton() override;

    void SetNormalMode(const BigInteger& karma);
    void SerRewardDesc(const BigInteger& karma);

    // For a layout that shows the end of a sleep; each leaves out what the layout lacks.
    void SetSleepInfo(const BigInteger&) {}
    void SetSleepTitle();
    void SetSleepDesc();
    void SerSleepRewardDesc(const BigInteger& cost);
    void SetSleepBtn();
    void CloseSleepPanel() { EndPanel(); }
    Routine CRQuit();

private:
    void SetText();
    void PlaceCharacter(const App::Data::LatestReturnCharInfo& who, const Ref<Node>& point);
    void PlayCharacterTweens(int group, Action finished);
    void OnCompleteCharacterAnimation();
    Routine ShowRows();
    Routine rows;  // while they come in
    void ShowNewLevel();
    void OnClickButtonSkip();
    void OnClickButtonShowDetail();
    void OnClickButtonClose();
    void Leave();
    void SetSleepLabel(std::initializer_list<const char*> way, const std::string& text);

    Ref<ReturnedPanelExpDetailGroup> expDetailGroup;
    Ref<Node> mainGroup, rowsBelow, charContainer, newMarkObj, newLevelObj, buttonShowDetail, buttonOk, buttonSkip;
    std::vector<Ref<Node>> charPoints, tweens;
    Ref<Label> labelStage, labelMax, labelTime, labelExp, labelOfflineStage;
    Ref<Label> labelExpPerMin, labelStagePerMin, labelGuide;
    Ref<Label> labelNewLevel, labelNewPlaces;
    Ref<Label> labelDoubleReturnBonus, labelTenTimesReturnBonus;

    ReturnedPanelType returnPanelType = ReturnedPanelType::Normal;
    BigInteger expReward;
    std::vector<Lease<Node>> charAnims;
    bool isSkipTimeRecord = false;  // there was no return before this one
    bool isLeaving = false;
};
