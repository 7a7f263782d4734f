#pragma once

#include "core/enums/GOODS_TYPE.h"
#include "screens/shop/cards/ShopOffer.h"
#include "tables/rows/CBilling.h"
#include "ui/helpers/ProductSale.h"

// A product for real money: diamonds, a period, a lantern fitter, or a parcel.
class ProductOffer : public ShopOffer {
public:
    ProductOffer(TBL::Data::CBilling row, App::Enum::ShopItemType kind) : ShopOffer(kind, row.ProductID()), row(row) {}

    ShopFace Face() const override;
    ShopButton Button() const override;
    void Press(const Action& changed) override;
    Action Question(const Action& changed) override;
    Width CardWidth() const override;

    // Its period has run out, and for a while going on is rewarded.
    bool HasBonus() const;

    const TBL::Data::CBilling row;

private:
    bool IsPeriod() const { return App::Enum::IsPeriod(row.GoodsType()); }
    ProductSale::Then AfterPurchase() const;
    std::string Limit() const;
    std::string TimeText() const;
    void ShowDiamonds(ShopFace& face) const;
    void ShowParcel(ShopFace& face) const;
    void ShowPeriod(ShopFace& face) const;
};
