#pragma once

#include "engine/content/Template.h"
#include "tables/rows/CCapsuleKingdom.h"

class CKDisplayItem;

// What a floor can give walks past, again and again, in equal lines one behind the other.
class PrizeTicker : public Component {
    COMPONENT(PrizeTicker, Component)

    void Show(const TBL::Data::CCapsuleKingdom& floor);

private:
    void OnFrame() override;

    Template displayPref;
    Ref<Node> displayTrans;
    std::vector<Ref<CKDisplayItem>> displayList;
};
