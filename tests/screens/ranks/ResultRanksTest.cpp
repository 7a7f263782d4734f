/*
 * Fills the ranking block of the result screen, and one of its rows by itself, with made-up
 * amounts and reads back the labels and bars that are visible. SetData puts every amount at zero;
 * a place counts up only after PlayAnimation has been called for it and the loop has run for about
 * two seconds. So each check of a final amount or bar goes through CountUp first.
 */
#include <gmock/gmock.h>

#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "engine/journey/NodePath.h"
#include "engine/widgets/Progress.h"
#include "model/user/User.h"
#include "screens/ranks/DamageRankContainer.h"
#include "screens/ranks/ResultRankItem.h"
#include "tests/support/RecordedBattle.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"

namespace {

using App::Enum::GAME_MODE;
using testing::ElementsAre;
using testing::IsEmpty;
using Amounts = OrderedMap<int, BigInteger>;

class ResultRanks : public ServerTest {
protected:
    ResultRanks() { Global::Data::User().Init(account); }

    static std::vector<std::string> Texts(const std::string& path) {
        std::vector<std::string> texts;
        for (const Ref<Node>& label : NodePath(path).Shown()) texts.push_back(label->Get<Label>()->GetText());
        return texts;
    }
    static std::vector<float> Bars() {
        std::vector<float> bars;
        for (const Ref<Node>& bar : NodePath("sliderProgress").Shown()) bars.push_back(bar->Get<Progress>()->Value());
        return bars;
    }
    void CountUp(int places) {
        for (int place = 0; place < places; ++place) block->PlayAnimation(place);
        Loop::Run(2.1);
    }

    RecordedBattle& battle = Core::RunningBattle::Use<RecordedBattle>();
    // Five slots.
    const Ref<DamageRankContainer> block =
        Instantiate("UI/Kit2/Result", Global::UI::Panel().UIRoot())->GetBelow<DamageRankContainer>();
};

TEST_F(ResultRanks, TheBestStandOnTopAndCountUpToTheirShare) {
    // Six fighters compete for five slots, so the one with 0 gets no row. The total is still taken
    // over all: 1,500,000 + 250 + 250 + 10 + 1 = 1,500,511.
    block->SetData(GAME_MODE::RAID, {{1001, 250}, {1002, "1500000"}, {1003, 250}, {1004, 0}, {1005, 10}, {1006, 1}});
    EXPECT_THAT(Texts("labelAmount"), ElementsAre("0", "0", "0", "0", "0"));
    EXPECT_EQ(block->TotalDamage(), 1'500'511);
    EXPECT_EQ(NodePath("mvpMark").Shown().size(), 1u);
    // Nine places are played although there are five slots; a place without a row has to be passed
    // over quietly.
    CountUp(9);
    EXPECT_THAT(Texts("labelAmount"), ElementsAre("1.5b", "250", "250", "10", "1"));
    // The bar is the share of the total, not of the best: 1,500,000 / 1,500,511 is about 0.9997.
    EXPECT_NEAR(Bars()[0], 0.9997, 0.001);

    block->SetData(GAME_MODE::CAVE, {{1001, 12.9f}, {1002, 7.5f}});
    CountUp(2);
    // Fractions are cut off, not rounded: 12.9 becomes 12 and 7.5 becomes 7.
    EXPECT_THAT(Texts("labelAmount"), ElementsAre("12", "7"));
    // The cut amount is divided by the uncut total, 12.9 + 7.5 = 20.4. That gives 0.588, while
    // 12.9 / 20.4 would be 0.632 and fail.
    EXPECT_NEAR(Bars()[0], 12 / 20.4, 0.001);

    block->SetData(GAME_MODE::MINE_DEFENCE, {{1001, 0}, {1002, 0}});
    CountUp(2);
    // With a total of zero the share must come out as 0 and not as the result of a division by
    // zero.
    EXPECT_THAT(Bars(), ElementsAre(0, 0));
    block->SetData(GAME_MODE::PLANET, {{1001, 5}});
    // In this mode no amounts are listed, even though the data holds an entry.
    EXPECT_THAT(Texts("labelAmount"), IsEmpty());
}

TEST_F(ResultRanks, ARowShowsACharacterAgainAfterAFreeSeat) {
    const Ref<ResultRankItem> row =
        Instantiate("UI/MineDefense/ResultRankItem", Global::UI::Panel().UIRoot())->Get<ResultRankItem>();
    // Id 0 stands for a free seat and hides the name; the next Init on the same row has to bring
    // it back.
    row->Init(0, 0);
    EXPECT_THAT(Texts("ResultRankItem/labelName"), IsEmpty());
    row->Init(1001, 7);
    EXPECT_THAT(Texts("ResultRankItem/labelName"), ElementsAre("Delvra"));
    EXPECT_THAT(Texts("ResultRankItem/labelLevel"), ElementsAre("7"));
    row->Init(1001, 1, 5, 10);
    EXPECT_THAT(Texts("ResultRankItem/labelName"), ElementsAre("Delvra"));
    EXPECT_THAT(Texts("ResultRankItem/labelAmount"), ElementsAre("0"));
    // An id that is in no table is an error, unlike the 0 of a free seat.
    EXPECT_ANY_THROW(row->Init(4711, 1));
}

}  // namespace
