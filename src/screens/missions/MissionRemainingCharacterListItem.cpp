/*
 * Fills a grid with one small face for each hero that MissionUtil::HeroesAtHome returns, and shows
 * the group around it only if there is at least one.
 */
#include "screens/missions/MissionRemainingCharacterListItem.h"

#include "model/rules/MissionUtil.h"
#include "screens/party/HeroFaces.h"
#include "ui/widgets/Rows.h"

DESCRIBE(MissionRemainingCharacterListItem) {
    FIELD(icon);
}

void MissionRemainingCharacterListItem::ShowAll(const Ref<Node>& group, const Ref<Node>& grid) {
    const std::vector<int> heroes = MissionUtil::HeroesAtHome();
    const auto rows = Rows<Self>(grid, Template::Find("UI/Mission/MissisonRemainingCharacterListItem"), heroes.size());
    for (size_t i = 0; i < rows.size(); ++i) rows[i]->SetData(heroes[i]);
    group->SetActive(!heroes.empty());
}

void MissionRemainingCharacterListItem::SetData(int idx) {
    HeroFaces::ShowSmall(*icon, HeroFaces::IconOf(idx));
}
