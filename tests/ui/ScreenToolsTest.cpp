/*
 * Checks three building blocks of a screen against a live node tree: a label that follows a
 * balance, tabs that switch the parts of a page, and rows made from templates. Visible results are
 * read from the active children or the label text, so a hidden node counts as absent even though
 * it still exists. Clicks are sent to the button nodes by name, which takes the same path through
 * Tabs as Bind has wired.
 */
#include <gmock/gmock.h>

#include "engine/draw/Label.h"
#include "engine/draw/UIRoot.h"
#include "tests/support/UserTest.h"
#include "ui/tabs/Tabs.h"
#include "ui/widgets/AssetLabel.h"
#include "ui/widgets/Rows.h"

namespace {

using namespace App::Enum;
using enum UI_TAB_TYPE;
using testing::ElementsAre;

// What docs/screens.md gives every screen.
class ScreenTools : public UserTest {
protected:
    // The names of the shown children.
    static Lines Shown(const Ref<Node>& parent) {
        Lines names;
        for (const Ref<Node>& child : parent->ChildrenView())
            if (child->IsActive()) names.push_back(child->Name());
        return names;
    }

    Ref<Node> root = UIRoot::Create();
};

TEST_F(ScreenTools, AnAssetLabelAlwaysShowsThePresentBalance) {
    const Ref<Node> purse = Instantiate("UI/Kit/Pill", root);
    const Ref<Label> amount = purse->FindBelow("amount")->Get<Label>();
    // A frame must pass first, because the label picks up a changed balance while the loop runs.
    const auto reads = [&] { return Loop::Step(), amount->GetText(); };

    purse->Get<AssetLabel>()->SetAsset(ASSET::DIAMOND);
    EXPECT_EQ(amount->GetText(), "100");
    user.Assets()[ASSET::DIAMOND]->Calculator(1234);
    EXPECT_EQ(reads(), "1,334");
    // No event tells of a wallet that was loaded anew.
    purse->Get<AssetLabel>()->SetAsset(ASSET::KARMA);
    // The label must look up the balance again after the reload, not hold on to the asset it first
    // saw.
    Prepare([](Practice::Player& player) { player.SetBalance(ASSET::KARMA, 1'500'000); });
    EXPECT_EQ(reads(), BigInteger(1'500'000).ToDisplay());
}

TEST_F(ScreenTools, TabsShowThePartsOfTheirPage) {
    const Ref<Node> screen = Node::Create("screen", root);
    const Ref<Node> boxes = Node::Create("boxes", screen), wallet = Node::Create("wallet", screen);
    std::vector<Ref<TabContainer>> buttons;
    for (const UI_TAB_TYPE type : {TAB_INVENTORY_NORMAL, TAB_INVENTORY_PET, TAB_WALLET}) {
        buttons.push_back(Instantiate("UI/Kit/Tab", Node::Create("bar"))->Get<TabContainer>());
        buttons.back()->type = type;
    }
    Tabs tabs;
    std::vector<UI_TAB_TYPE> heard;
    // Two tabs share the part called boxes. Switching between them must leave it shown, so hiding
    // the old tab's parts must not undo showing the new one's.
    tabs.Bind(buttons, {{TAB_INVENTORY_NORMAL, {boxes}}, {TAB_INVENTORY_PET, {boxes}}, {TAB_WALLET, {wallet}}},
              [&](UI_TAB_TYPE tab) { heard.push_back(tab); });

    tabs.Open(TAB_INVENTORY_NORMAL);
    EXPECT_THAT(Shown(screen), ElementsAre("boxes"));
    buttons[1]->GetNode()->Send("OnClick");
    EXPECT_THAT(Shown(screen), ElementsAre("boxes"));
    buttons[2]->GetNode()->Send("OnClick");
    // A click on the tab that is already open changes nothing and is not reported.
    buttons[2]->GetNode()->Send("OnClick");
    EXPECT_THAT(Shown(screen), ElementsAre("wallet"));
    tabs.At(TAB_INVENTORY_PET)->SetLocked(true, "Level 30");
    // A locked tab does not open, so the callback list below ends with the wallet. Opening by code
    // is reported just as a click is.
    buttons[1]->GetNode()->Send("OnClick");
    EXPECT_THAT(heard, ElementsAre(TAB_INVENTORY_NORMAL, TAB_INVENTORY_PET, TAB_WALLET));
}

TEST_F(ScreenTools, RowsAreMadeOnceAndKeepTheirOrder) {
    const Ref<Node> list = Node::Create("list", root);
    const Template asset = Template::Find("UI/Percent/AssetItem"), weapon = Template::Find("UI/Percent/WeaponItem");
    ShowRows(list, {asset, asset, weapon});
    const Ref<Node> first = list->ChildAt(0);
    // The order of templates is reversed and one asset row is left over; it is hidden and kept.
    ShowRows(list, {weapon, asset});
    EXPECT_THAT(Shown(list), ElementsAre("WeaponItem", "AssetItem"));
    ShowRows(list, {asset, weapon, asset, asset});
    EXPECT_THAT(Shown(list), ElementsAre("AssetItem", "WeaponItem", "AssetItem", "AssetItem"));
    EXPECT_EQ(list->ChildAt(0), first);
    // The most needed at one time was three asset rows and one weapon row, so four nodes serve all
    // the calls and the first one is still in use.
    EXPECT_EQ(list->ChildCount(), 4);
    ShowRows(list, {});
    EXPECT_THAT(Shown(list), ElementsAre());
}

}  // namespace
