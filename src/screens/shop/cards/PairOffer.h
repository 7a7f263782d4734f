#pragma once

#include "net/records/EventMap.h"
#include "screens/shop/cards/BoxOffer.h"

// Two boxes of pets' clothes side by side, for a few days: two events of the calendar.
class PairOffer : public ShopOffer {
public:
    PairOffer(const App::Net::EventItem& left, const App::Net::EventItem& right);

    ShopFace Face() const override;
    ShopButton Button() const override { return {}; }
    void Press(const Action&) override {}
    Action Question(const Action& changed) override;
    Width CardWidth() const override { return Width::PAIR; }
    std::vector<Ref<ShopOffer>> Halves() const override { return {left, right}; }
    bool IsOver() const override;

private:
    Ref<BoxOffer> left, right;
    int64_t eventEnd;
};
