#include "screens/tools/CheatPanel.h"

#include "engine/base/Numbers.h"
#include "engine/motion/tween/TweenKinds.h"
#include "model/user/User.h"

DESCRIBE(CheatPanel) {
    FIELD(msgBox, popupObj, closeBtnObj, submitBtnObj);
    METHOD(CloseBtnClick, AddBox, AddArm, SubmitInput, ArmsBox, OpenBox);
    CLICK(closeBtnObj, EventController);
    CLICK(submitBtnObj, EventController);
}

void CheatPanel::Init(UI_PANEL id, const Args& arguments) {
    BasePanel::Init(id, arguments);
    popupObj->onFinished.Clear();
    popupObj->PlayForward();
}

void CheatPanel::EventController(const Ref<Node>& button) {
    if (button->Name() == "CloseBtn") CloseBtnClick();
}

void CheatPanel::EndPanel() {
    popupObj->onFinished.Set(On(this, &CheatPanel::Hide));
    popupObj->PlayReverse();
}

void CheatPanel::Hide() {
    GetNode()->SetActive(false);
    BasePanel::EndPanel();
}

void CheatPanel::AddBox(const std::string& idx, const std::string& count) {
    Global::Data::User().AddBoxInven(ParseInt(idx), ParseInt(count), 0);
}

void CheatPanel::AddArm(const std::string& idx, const std::string& count) {
    Global::Data::User().AddWeaponInven(ParseInt(idx), ParseInt(count));
}
