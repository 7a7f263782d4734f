#pragma once

#include "engine/content/Template.h"
#include "tables/rows/CCapsuleKingdom.h"

class Arranger;
class Grid;
class Sprite;

// A hero whose weapons a floor holds.
class CKDisplayFace : public Component {
    COMPONENT(CKDisplayFace, Component)

    Ref<Sprite> face;
};

// Whose weapons of which grades a floor can give, in one line.
class CKDisplayItem : public Component {
    COMPONENT(CKDisplayItem, Component)

    void Initialized(const TBL::Data::CCapsuleKingdom& row);
    float Width() const;

    // One face for each hero; none named stands for all of them.
    static void ShowFaces(const Ref<Node>& grid, const Template& face, std::vector<int> heroes);

private:
    Template facePref, weaponGradePref;
    Ref<Grid> faceTrans, weaponGradeTrans;
    Ref<Arranger> tableGrid;
};
