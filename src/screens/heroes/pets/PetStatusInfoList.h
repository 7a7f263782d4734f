#pragma once

#include "screens/heroes/HeroPages.h"

class Label;
class ScrollView;
class Sprite;
class TableLayout;

// The page of what a battle pet's outfit gives the whole party.
class PetStatusInfoList : public HeroPage {
    COMPONENT(PetStatusInfoList, HeroPage)

    void Init(int charIdx) override;

private:
    Ref<ScrollView> scrollView;
    Ref<TableLayout> table;
    Ref<Node> partyStatGrid, NoneEquip;
    Ref<Sprite> face;
    Ref<Label> noneEquipLabel;
    Template line;
};
