/*
 * Shows one language and asks before passing on the choice. SetData keeps the code and the
 * handler, SelectData draws the mark, and a tap leads through the question to OnClickYes, which
 * hands the code to the handler.
 */
#include "screens/options/OptionLanguageItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "screens/options/OptionLanguagePanel.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/panels/Panel.h"

DESCRIBE(OptionLanguageItem) {
    FIELD(button, label, goCheck);
    CLICK(button, OnClickButton);
}

void OptionLanguageItem::SetData(const std::string& code, const std::string& name,
                                 Handler<const std::string&> onChosen) {
    index = code;
    label->SetText(name);
    callBack = std::move(onChosen);
}

void OptionLanguageItem::SelectData(bool isSelect) {
    goCheck->SetActive(isSelect);
    label->tint = Util::ConvertColor(isSelect ? "227,219,177,255" : "179,159,112,255");
}

void OptionLanguageItem::OnClickButton() {
    // The language in use needs no question, so a tap on it ends here.
    if (index == OptionLanguagePanel::Current()) return;
    const std::string question = Text::Format(Util::UIText("UI_LANGUAGE_SELECT_DESC_TEXT"), label->GetText());
    Global::UI::Panel().ShowQuestion(question, On(this, &Self::OnClickYes));
}
