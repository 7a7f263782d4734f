#pragma once

#include "screens/heroes/HeroPages.h"

class Label;
class ScrollView;
class Sprite;

// The page that tells where the numbers of a hero, or of the helper, come from: what they began with, what they have
// grown to, and what the whole party gets from them.
class CharacterStatusInfoList : public HeroPage {
    COMPONENT(CharacterStatusInfoList, HeroPage)

    void Init(int idx) override;

private:
    Ref<ScrollView> scrollView;
    Ref<Node> baseStatGrid, unitStatGrid, partyStatGrid;
    Ref<Node> baseStatTitleGroup, unitStatTitleGroup, partyStattitleGroup;
    Ref<Label> labelBubble;
    Ref<Sprite> spGodSprite;
};
