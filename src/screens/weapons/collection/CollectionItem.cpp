#include "screens/weapons/collection/CollectionItem.h"

#include "engine/draw/Label.h"
#include "tables/texts/UIText.h"

DESCRIBE(CollectionItem) {
    FIELD(Bg, labelTitle, labelInfo);
}

void CollectionItem::SetData(const std::string& titleKey, const std::string& statValue) {
    Bg->SetActive(true);
    labelTitle->SetText(Util::UIText(titleKey));
    labelInfo->SetText(statValue);
}

void CollectionItem::Clear() {
    Bg->SetActive(false);
    labelTitle->SetText({});
    labelInfo->SetText({});
}
