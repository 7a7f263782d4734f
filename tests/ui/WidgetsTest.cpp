/*
 * Exercises small interface widgets one by one, on nodes built in code or from templates. A test
 * touches them at points measured from the middle of the screen or calls them directly, lets the
 * loop run as long as the widget needs, then reads back the state of the nodes or the record of
 * played sounds. Where button clicks are to be heard, EffectSound::Inst() comes before the first
 * click.
 */
#include <gmock/gmock.h>

#include "core/scene/Resource.h"
#include "core/settings/GameOption.h"
#include "engine/audio/Audio.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/Template.h"
#include "engine/draw/Display.h"
#include "engine/draw/DrawPanel.h"
#include "engine/draw/Label.h"
#include "engine/motion/Animator.h"
#include "engine/motion/effect/Effect.h"
#include "engine/motion/tween/TweenKinds.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Touch.h"
#include "model/user/User.h"
#include "net/connection/ServerNotices.h"
#include "net/records/InBox.h"
#include "tables/texts/UIText.h"
#include "tests/engine/widgets/WidgetTest.h"
#include "tests/support/RecordedPanels.h"
#include "tests/support/TestTables.h"
#include "ui/helpers/Lists.h"
#include "ui/panels/Panel.h"
#include "ui/tabs/TabContainer.h"
#include "ui/widgets/AnimationComponent.h"
#include "ui/widgets/BubbleTooltip.h"
#include "ui/widgets/ButtonAnimationControl.h"
#include "ui/widgets/ClickBtn.h"
#include "ui/widgets/DropDownMenu.h"
#include "ui/widgets/EffectSound.h"
#include "ui/widgets/RenderQueueModifier.h"
#include "ui/widgets/StillImage.h"
#include "ui/widgets/UIButtonSet.h"
#include "ui/widgets/UISwipe.h"
#include "ui/widgets/UVAniScript.h"
#include "ui/widgets/ZYUIBtnAction.h"
#include "ui/widgets/ZYUIPartclePlay.h"
#include "ui/widgets/ZYUISoundPlay.h"

namespace {

using testing::ElementsAre;

class SmallWidgets : public WidgetTest {
protected:
    SmallWidgets() {
        TestTables::UseWorld();
        Global::UI::Panel();  // gives labels their texts
    }

    Ref<Node> Place(std::string_view path, Vec2 where) {
        const Ref<Node> node = Instantiate(path, root);
        node->SetLocalPosition({where.x, where.y, 0});
        return node;
    }
    // The size gives the node a box to be touched in: 60 to either side and 30 up and down from
    // where it stands. Positions in the tests are chosen with that in mind.
    Ref<Node> Card(const std::string& name, Vec2 where, const Ref<Node>& parent) {
        const Ref<Node> node = Node::Create(name, parent);
        node->Add<Sprite>()->SetArt("ui/btn_gold");
        node->size = {120, 60};
        node->SetLocalPosition({where.x, where.y, 0});
        return node;
    }
    // A space follows each clip, the last one too, so an expected string has to end in a space.
    static std::string Heard() {
        std::string clips;
        for (const Audio::Played& played : Audio::Record()) clips += played.clip + " ";
        return clips;
    }
    // Turns the middle of a node into the coordinates that Tap, Drag and Press take, with zero at
    // the middle of the screen and units instead of pixels. It reads the current screen size, so
    // call it after Screen::SetSize. The node must have a place on the screen, as the result of
    // ToScreen is used without a check.
    static Vec2 MiddleOf(const Ref<Node>& node) {
        return (*Touch::ToScreen(*node, node->Box().Centre()) - Screen::Size() / 2) / Screen::PixelsPerUnit();
    }
    // With WIDGET_SHOTS naming a folder, leaves a picture there.
    static void Shoot(const std::string& name) {
        if (const char* folder = std::getenv("WIDGET_SHOTS")) Display::SavePng(folder + ("/" + name + ".png"));
    }
};

TEST_F(SmallWidgets, AButtonShowsOneLookWithItsPrice) {
    using enum UIButtonSet::ButtonState;
    const auto on = Place("UI/Kit2/BuyButton", {-300, 0})->Get<UIButtonSet>();
    const auto off = Place("UI/Kit2/BuyButton", {0, 0})->Get<UIButtonSet>();
    // The second call has to undo the first: only the enabled look may stay.
    on->SetData(Disabled);
    on->SetData(Enabled, "1,200", "", "icon_gold_01");
    // No icon is named here, and the button is expected to show icon_dia_01.
    off->SetData(Disabled, "75");
    EXPECT_TRUE(on->enabledSet.IsActive() && !on->disabledSet.IsActive());
    EXPECT_TRUE(off->disabledSet.IsActive() && !off->enabledSet.IsActive());
    EXPECT_EQ(on->enabledSet.labelCost->GetText(), "1,200");
    EXPECT_FALSE(on->disabledSet.labelCost->GetNode()->IsActive());
    EXPECT_EQ(on->iconCurreny->SpriteName() + " " + off->iconCurreny->SpriteName(), "icon_gold_01 icon_dia_01");

    const auto keyed = Place("UI/Kit2/ButtonSet", {300, 0})->Get<UIButtonSet>();
    // A label with a text key keeps the text of that key; the price handed to SetData does not
    // replace it.
    keyed->enabledSet.labelCost->SetKey("UI_OK");
    keyed->SetData(Enabled, "shown");
    EXPECT_EQ(keyed->enabledSet.labelCost->GetText(), Util::UIText("UI_OK"));
    Loop::Step();
    Shoot("buttons");
    // Special is neither of the two looks, so both sets go dark.
    on->SetData(Special, "1");
    EXPECT_FALSE(on->enabledSet.IsActive() || on->disabledSet.IsActive());
}

TEST_F(SmallWidgets, AButtonShinesOnlyWhileShown) {
    using enum ButtonAnimationControl::ButtonAnimationState;
    const Ref<Node> button = Card("Button", {}, root), shine = Instantiate("UI/Kit2/Shine", button);
    const auto control = button->Add<ButtonAnimationControl>();
    control->SetAnimationState(NOTIFIED);
    EXPECT_EQ(shine->Get<Animator>()->CurrentClip(), "SHINY");
    control->SetAnimationState(NORMAL);
    EXPECT_EQ(shine->Get<Animator>()->CurrentClip(), "SHADY");
    // A hidden shine must not start to play, even when the state changes to one that would make it
    // shine.
    shine->SetActive(false);
    control->SetAnimationState(NOTIFIED);
    EXPECT_FALSE(shine->Get<Animator>()->IsPlaying());
}

TEST_F(SmallWidgets, AClickFlashesTheBackground) {
    const Ref<Node> button = Card("Button", {}, root), ground = Card("Bg", {}, button);
    button->Add<Button>();
    const auto action = button->Add<ZYUIBtnAction>();
    // Card gives the background no children, so a BtnAction found here was made when the
    // components were added, before any SetEvent.
    const Ref<Node> flash = ground->FindChild("BtnAction");
    // Two calls of SetEvent and one of DelEvent must leave nothing behind. If the second call
    // added another listener, the tap would still flash.
    action->SetEvent();
    action->SetEvent();
    action->DelEvent();
    Tap({});
    EXPECT_FALSE(flash->IsActive());

    action->SetEvent();
    // The second round shows that a flash which has faded to 0 starts again from near full.
    for (int click = 0; click < 2; ++click) {
        Tap({});
        EXPECT_TRUE(flash->IsActive() && flash->alpha > 0.8f);
        Loop::Run(0.35);
        EXPECT_EQ(flash->alpha, 0);
    }
}

TEST_F(SmallWidgets, ASwipeCountsItsLengthOnAnyScreen) {
    const Ref<Node> screen = Instantiate("UI/BlackoutPanel", root), bar = screen->FindBelow("swipe");
    // The bar has to move to the root before its screen is destroyed, or it would go with it.
    bar->SetParent(root);
    screen->Destroy();
    const auto swipe = bar->Get<UISwipe>();
    int finished = 0;
    swipe->onDragFinished.Add([&] { ++finished; });
    // The same distances in units must give the same values at twice the pixels.
    for (const Vec2 size : {Vec2{2560, 1440}, Vec2{1280, 720}}) {
        Screen::SetSize(size.x, size.y);
        Loop::Step();
        // A press on the bar starts from 0, and the whole way is 440 units: 220 of them give 0.5.
        // The next drag takes hold of the thumb, so it goes on from there, and 110 more give 0.75.
        // The move to 600 overshoots and stops at 1.
        Drag(MiddleOf(bar) + Vec2{-100, 0}, {220, 0});
        Release();
        EXPECT_NEAR(swipe->Value(), 0.5f, 0.01f);
        Shoot("swipe");
        Drag(MiddleOf(swipe->Thumb()), {110, 0});
        EXPECT_NEAR(swipe->Value(), 0.75f, 0.01f);
        MoveTo({600, 0});
        Release();
        EXPECT_EQ(swipe->Value(), 1);
    }
    // A press away from the thumb sets the value back to 0. It is not released, so the count stays
    // at two releases for each of the two sizes, 4 in all.
    Press(MiddleOf(bar));
    EXPECT_EQ(swipe->Value(), 0);
    EXPECT_EQ(finished, 4);
}

TEST_F(SmallWidgets, ADropDownStaysOpenAfterAChoice) {
    const auto menu = Node::Create("Menu", root)->Add<DropDownMenu>();
    const Ref<Node> head = Card("Head", {0, 100}, root);
    menu->buttonOpen = head->Add<Button>();
    menu->labelSelected = Node::Create("Label", head)->Add<Label>();
    menu->listContainer = Node::Create("List", root);
    const auto fade = menu->listContainer->Add<FadeTween>();
    fade->from = 0;
    fade->to = 1;
    fade->duration = 0.2f;
    for (const float y : {0, -100}) {
        const Ref<Node> row = Card("Row", {0, y}, menu->listContainer);
        menu->items.push_back(
            {Node::Create("Mark", row), row->Add<Button>(), Node::Create("Label", row)->Add<Label>()});
    }
    std::vector<int> chosen;
    // Init runs twice on purpose: if it added its listeners again, one tap would report the choice
    // twice and chosen would hold two entries.
    for (int again = 0; again < 2; ++again) menu->Init({"Day", "Week"}, [&](int choice) { chosen.push_back(choice); });
    // Taps at height y and tells whether the list is open afterwards. The wait of 0.4 seconds
    // outlasts the fade of 0.2, so a closing list has had time to go.
    const auto touch = [&](float y) {
        Tap({0, y});
        Loop::Run(0.4);
        return menu->listContainer->IsActive();
    };
    // A tap at 300 hits nothing. The head at 100 opens the list, the row at -100 makes choice 1
    // and leaves it open, and only the head closes it again.
    EXPECT_FALSE(touch(300));
    EXPECT_TRUE(touch(100));
    EXPECT_TRUE(touch(-100));
    EXPECT_FALSE(touch(100));
    EXPECT_THAT(chosen, ElementsAre(1));
    EXPECT_EQ(menu->labelSelected->GetText(), "Week");
    EXPECT_TRUE(menu->items[1].selected->IsActive() && !menu->items[0].selected->IsActive());
}

TEST_F(SmallWidgets, ATooltipStepsAsideFromTheEdgesAndStaysReadable) {
    const Ref<Node> page = Node::Create("Page", root);
    page->size = {1000, 600};
    page->Add<DrawPanel>();
    // Pairs of a button's place and the tooltip's. The page reaches 500 to either side, so a
    // button at 440 touches its edge, and the tooltip moves inwards to 320 and up by 60.
    const std::pair<Vec2, Vec2> cases[] = {{{0, 0}, {0, 0}}, {{440, 0}, {320, 60}}, {{-440, 0}, {-320, 60}}};
    for (const auto& [button, expected] : cases) {
        Card("Button", button, page)->Add<ClickBtn>()->UIRoot = page;
        Loop::Run(0.4);
        Tap(button);
        // The last tooltip below the page is taken as the one this tap brought.
        const auto tooltip = page->GetAllBelow<BubbleTooltip>().back();
        const Ref<Node> node = tooltip->GetNode(), label = node->FindChild("Label");
        EXPECT_EQ(node->LocalPosition().XY(), expected);
        EXPECT_EQ(node->LocalRotation().y, 180);
        // The tooltip is turned by 180 degrees about its upright axis, which alone would mirror
        // the text. The label's own x axis must still point to the right in the world.
        EXPECT_GT(label->ToWorld({1, 0, 0}).x, label->WorldPosition().x);
        EXPECT_EQ(node->FindChild("Bubble")->size, label->size + Vec2(0, 20));
    }
    page->GetBelow<BubbleTooltip>()->ShowMessage("Two lines of advice on what this button does.", page, {0, -150, 0},
                                                 {});
    Loop::Step();
    Shoot("tooltips");
}

TEST_F(SmallWidgets, AnEffectPlaysAgainAfterItsPoolTookItBack) {
    const auto effect = Make<ZYUIPartclePlay>(root, "Effects/UI/eff_UI_skillup");
    // The later checks read effects[0], so the test stops here if there is none.
    ASSERT_EQ(effect->effects.size(), 1u);
    EXPECT_GT(effect->LifeTime, 0);
    effect->Play();
    effect->UpdatePlayTime(1);
    Loop::Run(0.25);
    Shoot("effect");
    effect->Stop();
    // Setting the time of a stopped effect moves PlayTime but must not start it.
    effect->UpdatePlayTime(1);
    EXPECT_EQ(effect->PlayTime, 1);
    EXPECT_FALSE(effect->effects[0]->IsPlaying());

    // Release hands the object back to the pool while the widget still refers to it. Play then has
    // to bring it back below root before it can run.
    Global::Manager::Resource().Release(effect->Go);
    effect->Play();
    EXPECT_TRUE(effect->Go->Parent() == root && effect->effects[0]->IsPlaying());
}

TEST_F(SmallWidgets, PicturesScrollAndKeepBehindAWidget) {
    const Ref<Node> widget = Card("Widget", {}, root), mesh = Card("mesh", {}, root);
    mesh->Add<UVAniScript>()->UVaniRate = {-1, 0};
    const auto order = mesh->Add<RenderQueueModifier>();
    order->m_target = widget->Get<Sprite>();
    order->m_type = RenderQueueModifier::RenderType::BACK;
    // The depth changes after the modifier got its target, so it must be picked up while the loop
    // runs. BACK means one below: 7 gives 6.
    widget->depth = 7;
    Loop::Run(1.25);
    // At -1 per second, 1.25 seconds make -1.25. Whole turns are dropped and the sign is kept,
    // which leaves -0.25.
    EXPECT_NEAR(mesh->Get<Sprite>()->textureOffset.x, -0.25f, 0.02f);
    EXPECT_EQ(mesh->depth, 6);
}

TEST_F(SmallWidgets, SoundsGoThroughTheOnePlayerUnlessTheyAreOff) {
    const auto sound = root->Add<ZYUISoundPlay>();
    sound->apply = "Sound/ui_tab";
    sound->OnApply();
    const Ref<Node> second = Node::Create("Second");
    second->Add<EffectSound>();
    // The first OnApply has already brought a player into being, so a second one removes its own
    // node and the reference turns false.
    EXPECT_FALSE(second);

    bool ended = false;
    sound->OnApply([&] { ended = true; });
    EXPECT_FALSE(ended);
    // The callback belongs to the end of the clip, so the loop runs just past its length.
    Loop::Run(Audio::Clip(sound->apply)->length + 0.1);
    EXPECT_TRUE(ended);
    root->Add<AnimationComponent>()->CallByName("StartSound");
    // With powerSaving set, neither of the next two calls may add to the record, which ends at two
    // plays.
    Core::Panels::Use<RecordedPanels>().powerSaving = true;
    sound->OnApply();
    sound->OnCancle();
    ASSERT_EQ(Audio::Record().size(), 2u);
    EXPECT_FLOAT_EQ(Audio::Record()[0].volume, 0.3f);
}

TEST_F(SmallWidgets, ATapOnAnyButtonIsHeard) {
    EffectSound::Inst();
    const auto plain = Card("Plain", {}, root)->Add<Button>(), own = Card("Own", {}, root)->Add<Button>();
    own->sound = "Sound/ui_back";
    plain->OnClick();
    own->OnClick();
    // A child with the greyed art is enough to turn the tap of its button into ui_deny.
    Card("Cover", {}, plain->GetNode())->Get<Sprite>()->SetArt("ui/btn_gold_off");
    plain->OnClick();
    EXPECT_EQ(Heard(), "ui_tap ui_back ui_deny ");
}

TEST_F(SmallWidgets, ALockedTabIsSilentAndSoIsOneInFrontThatWantsToBe) {
    EffectSound::Inst();
    const auto button = Card("Tab", {}, root)->Add<Button>();
    const auto tab = button->GetNode()->Add<TabContainer>();
    tab->lockedGroup = Node::Create("Lock", button->GetNode());
    // Compares the record before and after one click, so sounds from earlier steps do not count.
    const auto isHeard = [&] {
        Loop::Run(0.5);
        const size_t before = Audio::Record().size();
        button->OnClick();
        return Audio::Record().size() > before;
    };
    // The lock group is active from its creation, so the tab starts out locked. Once unlocked it
    // is heard even in front, until isHeardInFront is cleared; that flag no longer matters when
    // the tab is not in front.
    tab->SetTap(true);
    EXPECT_FALSE(isHeard());
    tab->lockedGroup->SetActive(false);
    EXPECT_TRUE(isHeard());
    tab->isHeardInFront = false;
    EXPECT_FALSE(isHeard());
    tab->SetTap(false);
    EXPECT_TRUE(isHeard());
}

TEST_F(SmallWidgets, EachNewMailIsHeardOnce) {
    Global::Data::User().data = Make<App::Net::Account>();
    Global::Data::User().Option()->SetEffectMusic(true);
    EffectSound::Inst();
    // Returns the number of mail sounds since the test began, not just those of this beat. That is
    // why a repeated count of 1 leaves the result at 1.
    const auto heartbeat = [](int waiting) {
        App::Net::ServerNotices::Inst().UnreadMails(waiting);
        Loop::Run(5);
        return std::ranges::count(Audio::Record(), "mail", &Audio::Played::clip);
    };
    EXPECT_EQ(heartbeat(1), 1);
    EXPECT_EQ(heartbeat(1), 1);
    EXPECT_EQ(heartbeat(2), 2);

    const auto mail = Make<App::Net::InBox>();
    Global::Data::User().InboxList = {mail};
    // A WAITING mail in the list accounts for the one unread mail reported, so no sound is added.
    // Once it is TAKEN it no longer does, and the same report of 1 counts as new.
    mail->state = App::Net::InBox::WAITING;
    EXPECT_EQ(heartbeat(1), 2) << "the player has seen it in the list";
    mail->state = App::Net::InBox::TAKEN;
    EXPECT_EQ(heartbeat(1), 3);
}

TEST_F(SmallWidgets, EveryStillImageIsFound) {
    const auto holder = root->Add<StillImage>();
    for (const auto [id, row] : Table::Reader().StillImage) {
        holder->ShowImage(row);
        EXPECT_TRUE(holder->bg) << row.ResourceName();
    }
}

TEST_F(SmallWidgets, AShuffleKeepsEveryElement) {
    const std::vector<int> before = {0, 1, 2, 3, 4, 5, 6, 7};
    std::vector<int> list = before;
    Util::ShuffleList(list);
    // Eight elements have 40320 orders, so a shuffle is unlikely to give back the first one.
    EXPECT_NE(list, before);
    EXPECT_THAT(list, testing::UnorderedElementsAreArray(before));
    // The callback gets a reference and the place, and writes the place over the element. This
    // turns any order back into 0 to 7.
    EXPECT_EQ(EnumerableExtensions::ForEach(list, [](int& element, int place) { element = place; }), before);
}

}  // namespace
