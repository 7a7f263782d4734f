#pragma once

#include "engine/scene/Node.h"
#include "tables/rows/CArmsBoxDesc.h"
#include "tables/rows/CBilling.h"

class Label;
class Sprite;

// All lanterns to one level, in detail: what comes back of the diamonds that were paid for them.
class PackageInfoPanelStraightUpgradeGroup : public Component {
    COMPONENT(PackageInfoPanelStraightUpgradeGroup, Component)

    void Init(const TBL::Data::CBilling& billing, const TBL::Data::CArmsBoxDesc& desc);

private:
    Ref<Sprite> productImage;
    Ref<Label> labelDesc, labelGems;
};
