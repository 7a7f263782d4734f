#pragma once

#include "engine/scene/Node.h"
#include "tables/rows/CArmsBoxDesc.h"
#include "tables/rows/CBilling.h"

class BuyPackageInfoPanel;
class Label;
class Sprite;
class TableLayout;

// A period package that has run out and comes with something extra while a clock runs. The popup ends with the clock.
class PackageInfoPanelMontlyItemBonusGroup : public Component {
    COMPONENT(PackageInfoPanelMontlyItemBonusGroup, Component)

    void Init(const TBL::Data::CBilling& product, const TBL::Data::CArmsBoxDesc& desc, BuyPackageInfoPanel& popup);

private:
    void OnFrame() override;
    void ClickDetailBtn();

    Ref<TableLayout> table;
    Ref<Sprite> productImage, productBonusImage;
    Ref<Label> labelPeriod, labelDesc;
    Ref<Node> buttonDetail;
    Lease<BuyPackageInfoPanel> buyPackageInfoPanel;
    TBL::Data::CArmsBoxDesc armsBoxDesc;
    TBL::Data::CBilling billing;
    bool isUpdate = false;  // the clock runs
};
