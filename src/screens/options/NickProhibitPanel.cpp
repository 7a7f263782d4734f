/*
 * Keeps the name panel open while the current name is banned, and lets go without a new one only
 * when the player cannot pay.
 */
#include "screens/options/NickProhibitPanel.h"

#include "engine/base/Text.h"
#include "model/rules/BannedWords.h"
#include "model/user/User.h"
#include "tables/texts/UIText.h"

DESCRIBE(NickProhibitPanel) {}

// The server may have granted a new name although its answer was lost.
void NickProhibitPanel::Reload() {
    NickNamePanel::Reload();
    if (!Util::CheckProhibitText(Global::Data::User().Nick())) EndPanel();
}

void NickProhibitPanel::ClickCloseBtn(const Ref<Node>& go) {
    // The same test hides the button; here it also stops a close that comes another way.
    if (!IsAffordable()) NickNamePanel::ClickCloseBtn(go);
}

void NickProhibitPanel::SetSubmitBtn() {
    NickNamePanel::SetSubmitBtn();
    buttonClose->SetActive(!IsAffordable());
}

std::string NickProhibitPanel::BannedText(const std::string& word) const {
    return Text::Format(Util::UIText("UI_ETC_305"), word);
}
