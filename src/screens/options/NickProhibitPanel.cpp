#include "screens/options/NickProhibitPanel.h"

#include "engine/base/Text.h"
#include "model/user/User.h"
#include "tables/texts/UIText.h"

DESCRIBE(NickProhibitPanel) {}

void NickProhibitPanel::Init(UI_PANEL id, const Args& arguments) {
    NickNamePanel::Init(id, arguments);
    if (Global::Data::User().Nick().empty()) EndPanel();
}

void NickProhibitPanel::ClickCloseBtn(const Ref<Node>& go) {
    if (!IsAffordable()) NickNamePanel::ClickCloseBtn(go);
}

void NickProhibitPanel::SetSubmitBtn() {
    NickNamePanel::SetSubmitBtn();
    buttonClose->SetActive(!IsAffordable());
}

std::string NickProhibitPanel::BannedText(const std::string& word) const {
    return Text::Format(Util::UIText("UI_ETC_305"), word);
}
