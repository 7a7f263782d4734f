#pragma once

#include "tables/rows/CBilling.h"
#include "ui/helpers/Hierarchy.h"

// A parcel as the event of a screen: what lies in it, and what the party's level adds. The screen that shows it owns
// the node and sells the parcel.
class ShopItemPackageEventGrp : public Object {
public:
    explicit ShopItemPackageEventGrp(const Ref<Node>& node) : nodes(Util::GetAllChild(node)), gameObject(node) {}

    void Init(int productId);
    void SetData();
    void SetActive(bool on) { gameObject->SetActive(on); }

private:
    void SetClickEvent();
    static void OnClickInfoBtn();
    void OnClickBuyBtn();

    App::UI::NodeMap nodes;
    Ref<Node> gameObject;
    TBL::Data::CBilling item;
};
