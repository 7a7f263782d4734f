/*
 * Builds a row for each entry of the language table and marks the one in use. Every row gets the
 * same callback, and ChangeButtonStatus moves the mark by comparing codes.
 */
#include "screens/options/OptionLanguagePanel.h"

#include "core/settings/CInfo.h"
#include "screens/options/OptionLanguageItem.h"
#include "tables/Tables.h"
#include "tables/rows/CLanguage.h"

DESCRIBE(OptionLanguagePanel) {
    FIELD(buttonPref, table);
}

void OptionLanguagePanel::Init(Handler<const std::string&> callBack) {
    for (const auto row : Table::Reader().Language.Values()) {
        const Ref<Node> item = buttonPref.Instantiate(table);
        item->SetName(row.CountryCode());
        itemList.push_back(item->Get<OptionLanguageItem>());
        itemList.back()->SetData(row.CountryCode(), row.CountryName(), callBack);
    }
    ChangeButtonStatus(Current());
}

void OptionLanguagePanel::ChangeButtonStatus(const std::string& code) {
    for (const Ref<OptionLanguageItem>& item : itemList) item->SelectData(item->Index() == code);
}

const std::string& OptionLanguagePanel::Current() {
    // Stands in while no language is saved. It is static because Current returns a reference,
    // which must outlive the call.
    static const std::string UNTOLD = "EN";
    const std::string& language = Global::Info().Language;
    return language.empty() ? UNTOLD : language;
}

std::string OptionLanguagePanel::CurrentName() {
    const auto row = Table::Reader().Language.Find(Current());
    // A code without a row in the table is shown as it is.
    return row ? row.CountryName() : Current();
}
