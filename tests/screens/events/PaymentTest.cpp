/*
 * Checks the bar of weekly payments: its fill and the number of marks lit for an amount paid.
 * Announce() enters the marks as running events, which must happen before the group is
 * initialised, and Init() is then repeated on one group for each amount.
 */
#include "engine/content/Template.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Progress.h"
#include "net/connection/RunningEvents.h"
#include "screens/events/payment/WeekPaymentEventGrp.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"

namespace {

using namespace App::Net;

void Announce(std::initializer_list<int> amounts) {
    for (const int amount : amounts) {
        const auto mark = Make<EventItem>();
        mark->idx = static_cast<int>(Global::Events()->Size()) + 1;
        mark->category = 2;
        mark->value = amount;
        mark->end = Global::Utils().Secs() + 60;
        Global::Events()->Add(mark->idx, mark);
    }
}

TEST_F(ServerTest, ThePaymentBarLightsTheMarksThatArePaid) {
    // The amounts are out of order, while the bar has them as four marks a third apart. At 20,000
    // it is halfway between 10,000 (1/3) and 30,000 (2/3), hence 0.5.
    Announce({50'000, 0, 10'000, 30'000});
    const auto group = Instantiate("UI/Event/WeekPaymentEventGrp", Global::UI::Panel().UIRoot());
    const struct {
        int paid;
        float bar;
        int lit;  // with the mark at 0
    } cases[] = {{0, 0, 1}, {9'999, 0.333f, 1}, {10'000, 0.333f, 2}, {20'000, 0.5f, 2}, {50'000, 1, 4}, {90'000, 1, 4}};
    for (const auto& each : cases) {
        const auto item = Make<EventJoin::Item>();
        item->idx = 1;
        item->value = each.paid;
        item->state = 1;
        group->Get<WeekPaymentEventGrp>()->Init({item});
        EXPECT_NEAR(group->FindBelow("progressBar")->Get<Progress>()->Value(), each.bar, 0.001f) << each.paid;
        int lit = 0;
        for (const auto& mark : group->FindBelow("arrowGrid")->Children())
            lit += mark->IsActive() && mark->Get<Sprite>()->tint == Color::Bytes(255, 213, 43);
        EXPECT_EQ(lit, each.lit) << each.paid;
    }
    Global::Events()->Clear();
    // Without marks and items the group hides itself.
    group->Get<WeekPaymentEventGrp>()->Init({});
    EXPECT_FALSE(group->IsActive());
}

}  // namespace
