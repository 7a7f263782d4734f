#pragma once

#include "engine/scene/Node.h"
#include "tables/rows/CArmsBoxDesc.h"
#include "tables/rows/CBilling.h"

class Label;
class Sprite;
class TableLayout;

// A period package in detail: what it brings, and for how long.
class PackageInfoPanelMontlyItemGroup : public Component {
    COMPONENT(PackageInfoPanelMontlyItemGroup, Component)

    void Init(const TBL::Data::CBilling& billing, const TBL::Data::CArmsBoxDesc& desc);

private:
    Ref<TableLayout> table;
    Ref<Sprite> productImage;
    Ref<Label> labelPeriod, labelDesc;
};
