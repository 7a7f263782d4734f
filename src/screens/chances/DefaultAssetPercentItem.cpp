/*
 * Shows one box entry and hides the chances that are certain.
 */
#include "screens/chances/DefaultAssetPercentItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "tables/texts/UIText.h"

DESCRIBE(DefaultAssetPercentItem) {
    FIELD(objRate, objEachCount, labelName, labelAllRate, labelGainCount, labelEachRateCount);
}

std::string PercentText(float rate) {
    return Text::Format("{0:F2}%", rate);
}

void DefaultAssetPercentItem::SetData(const BoxChance& chance) {
    labelName->SetText(chance.name);
    // Only a rate below 100 is worth showing.
    objRate->SetActive(chance.rate < 100);
    labelAllRate->SetText(PercentText(chance.rate));
    labelGainCount->SetText(chance.gainCount);
    // A fixed count comes as exactly 100 and hides this part; a range of four amounts shows
    // 25.00%.
    objEachCount->SetActive(chance.eachGainCount < 100);
    labelEachRateCount->SetText(Text::Format(Util::UIText("UI_ChancePopup_Each"), PercentText(chance.eachGainCount)));
}
