/*
 * Checks the life of nodes and components: the order of callbacks, destruction, parents, delayed
 * calls, routines, and buttons bound by description. A Witness writes its callbacks to the
 * fixture's diary and can run a test's own code in the middle of one, which is how changes during
 * a callback are provoked. Tests step the loop, then compare Taken() with the exact lines
 * expected; since Taken also empties the diary, it serves to drop the lines of the set-up.
 */
#include <gmock/gmock.h>

#include "engine/base/Time.h"
#include "engine/widgets/Button.h"
#include "tests/support/EngineTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
using Diary = std::vector<std::string>;

// Writes every callback into a diary, and lets a test act inside one of them.
class Witness : public Component {
    COMPONENT(Witness, Component)

    struct Row {
        RECORD(Row)
        Ref<Node> go;
        int count = 0;
    };

    explicit Witness(Diary* diary = nullptr) : diary(diary) {}

    void OnCreate() override { Note("create"); }
    void OnEnable() override { Note("enable"); }
    void OnStart() override { Note("start"); }
    void OnDisable() override { Note("disable"); }
    void OnDestroy() override { Note("destroy"); }
    void Ring() { Note("ring"); }
    void Take(int number, const std::string& text) { Note(text + std::to_string(number)); }

    // Notes before it waits, so the first number appears as soon as the routine is first run, and
    // one more step is needed after the last number before it ends.
    Routine Count(int frames) {
        for (int i = 0; i < frames; ++i) {
            Note(std::to_string(i));
            co_await Wait::Frame();
        }
    }

    // The line is written before act runs, so whatever act causes stands after it. The trigger is
    // compared without the node's name and stays set, so act runs again at each match.
    void Note(const std::string& what) {
        if (diary) diary->push_back(OwnNode().Name() + " " + what);
        if (what == trigger) act();
    }

    Diary* diary;
    std::string trigger;
    Action act;
    Ref<Witness> partner;
    std::vector<Row> rows;

private:
    void OnFrame() override { Note("frame"); }
};

// Has buttons of every form that CLICK binds, and notes the clicks.
class Till : public Component {
    COMPONENT(Till, Component)

    Till(Ref<Node> pay, Ref<Button> leave, std::vector<Ref<Node>> goods, Ref<Node> gift)
        : pay(std::move(pay)), leave(std::move(leave)), goods(std::move(goods)), gift{std::move(gift)} {}

    void Pay() { clicks.push_back("pay"); }
    void Leave() { clicks.push_back("leave"); }
    void Choose(const Ref<Node>& good) { clicks.push_back("choose " + good->Name()); }

    // The constructor leaves missing null, to show that CLICK accepts a field without a node.
    Ref<Node> pay, missing;
    Ref<Button> leave;
    std::vector<Ref<Node>> goods;
    ::Witness::Row gift;
    Diary clicks;
};
}  // namespace

DESCRIBE(Till) {
    // The fields are a node, a null node, a button, a list and a record with a node in it. Choose
    // gets the node that was clicked, which tells the members of a list apart.
    OPTIONAL_FIELD(pay, missing, leave, goods, gift);
    CLICK(pay, Pay);
    CLICK(missing, Pay);
    CLICK(leave, Leave);
    CLICK(goods, Choose);
    CLICK(gift, Choose);
}

DESCRIBE(Witness) {
    FIELD(partner);
    FIELD(rows);
    METHOD(Ring);
    METHOD(Take);
}

// Describes the record's own fields, so that the engine can reach the go inside each of a
// Witness's rows.
DESCRIBE_RECORD(Witness::Row) {
    FIELD(go);
    FIELD(count);
}

namespace {
class SceneTest : public EngineTest {
protected:
    // Ends the engine while the diary still exists: witnesses that die with it write their last
    // lines there, and members of this class are gone before the base class is torn down.
    ~SceneTest() override { engine.reset(); }

    Ref<Witness> Watch(const std::string& name, const Ref<Node>& parent = nullptr) {
        return Node::Create(name, parent)->Add<Witness>(&diary);
    }
    Diary Taken() { return std::exchange(diary, {}); }

    // A host for routines that writes nothing itself.
    Ref<Component> Host() { return Node::Create("host")->Add<Component>(); }

    Diary diary;
};

// Creation does not wait for the node to be visible, but enabling does. Start comes once, in the
// first step after that and ahead of the first frame.
TEST_F(SceneTest, CallbacksFollowTheHierarchy) {
    const Ref<Node> parent = Node::Create("parent");
    parent->SetActive(false);
    const Ref<Witness> child = Watch("a", parent);
    Loop::Step();
    EXPECT_THAT(Taken(), ElementsAre("a create"));

    parent->SetActive(true);
    Loop::Step();
    Loop::Step();
    child->SetEnabled(false);
    Loop::Step();
    EXPECT_THAT(Taken(), ElementsAre("a enable", "a start", "a frame", "a frame", "a disable"));
}

TEST_F(SceneTest, FramesGoByAgeAlsoAfterHiding) {
    const Ref<Witness> a = Watch("a");
    Watch("b");
    // Hidden before its first step, a is enabled and started later than b. It must still get its
    // frame first, because it was made first.
    a->GetNode()->SetActive(false);
    Loop::Step();
    a->GetNode()->SetActive(true);
    Taken();
    Loop::Step();
    EXPECT_THAT(Taken(), ElementsAre("a start", "a frame", "b frame"));
}

TEST_F(SceneTest, NodeDestroyedInItsOwnCallbackSparesTheChildThatMovedOut) {
    const Ref<Witness> house = Watch("house");
    const Ref<Node> node = house->GetNode();
    node->SetLocalPosition({5, 0});
    const Ref<Node> stays = Watch("stays", node)->GetNode();
    const Ref<Node> leaves = Watch("leaves", node)->GetNode();
    Loop::Step();
    house->trigger = "frame";
    // Destroy takes effect at once for references and searches, but the children remain for the
    // rest of the frame. That leaves time to move one out, and the tear-down then goes through the
    // nodes still below, disabling them all before destroying them.
    house->act = [&] {
        node->Destroy();
        EXPECT_FALSE(node || house || Node::FindAnywhere("house"));
        EXPECT_TRUE(stays);
        leaves->SetParent(nullptr, Node::KEEP_WORLD);
    };
    Taken();
    Loop::Step();

    EXPECT_THAT(Taken(), ElementsAre("house frame", "stays frame", "leaves frame", "house disable", "stays disable",
                                     "house destroy", "stays destroy"));
    // The child stood at local 0 under a parent at x 5, so keeping its place in the world means x
    // 5 without the parent.
    EXPECT_EQ(leaves->WorldPosition().x, 5);
    EXPECT_THROW(stays->Name(), NullError);
}

TEST_F(SceneTest, ComponentThatDestroysItsNodeAtCreationNeverComesAlive) {
    const Ref<Node> node = Node::Create("second");
    // Built apart from the node so that trigger and act are set before OnCreate runs. As it was
    // never enabled, no disable may appear either.
    const Ref<Witness> witness = Component::Build<Witness>(&diary);
    witness->trigger = "create";
    witness->act = [&] { node->Destroy(); };
    node->Attach(witness);
    node->Wake();
    Loop::Step();
    EXPECT_THAT(Taken(), ElementsAre("second create", "second destroy"));
}

TEST_F(SceneTest, DestroyedComponentsLetGoOfEachOther) {
    const Ref<Witness> a = Watch("a");
    a->partner = Watch("b");
    a->partner->partner = a;
    a->rows.push_back({a->GetNode()});
    a->GetNode()->DestroyNow();
    // GetEvenDestroyed reaches the object where a plain use of the reference would throw. The
    // described fields must be emptied, those inside records included, or destroyed objects would
    // go on pointing at each other.
    EXPECT_FALSE(a.GetEvenDestroyed()->partner.Identity());
    EXPECT_FALSE(a.GetEvenDestroyed()->rows[0].go.Identity());
}

TEST_F(SceneTest, ChangeOfParentKeepsTheLookInTheWorld) {
    const Ref<Node> mirror = Node::Create("mirror");
    mirror->SetLocalPosition({3, 4, 1});
    mirror->SetLocalRotation({0, 180, 30});
    mirror->SetLocalScale(Vec3::All(2));
    const Ref<Node> node = Node::Create("node");
    node->SetLocalPosition({1, 1, -2});
    node->SetLocalRotation({0, 0, 10});
    // A point off the node's origin, so that wrong rotation or scale shows up as well as a wrong
    // position.
    const Vec3 corner = node->ToWorld({1, 2});

    node->SetParent(mirror, Node::KEEP_WORLD);
    EXPECT_LT(Distance(node->ToWorld({1, 2}), corner), 1e-4);

    // A scale of zero cannot be undone by division, so the local position must come out as zero
    // and not as infinity or NaN.
    mirror->SetLocalScale({});
    node->SetWorldPosition({7, 7});
    EXPECT_EQ(node->LocalPosition(), Vec3());
    // The node is already a child of mirror, so this would close a circle.
    EXPECT_THROW(mirror->SetParent(node), GameError);
}

TEST_F(SceneTest, DelayedCallsOutlastHidingButNotTheLife) {
    const Ref<Witness> a = Watch("a");
    a->GetNode()->SetActive(false);
    a->CallRepeating("Ring", 0, 5);
    // First after 0.5 s and then each second, so it is due at 0.5 and 1.5 within the two seconds
    // run.
    a->CallRepeating("Ring", 0.5f, 1);
    Taken();
    Loop::Run(2);
    EXPECT_THAT(Taken(), ElementsAre("a ring", "a ring"));

    a->EndLife();
    Loop::Run(2);
    EXPECT_THAT(Taken(), IsEmpty());
    // An unknown name is refused when the call is made, not when it falls due.
    EXPECT_THROW(a->CallLater("Unknown", 1), GameError);
}

TEST_F(SceneTest, CancellingDropsAllCallsOfThatComponentAlone) {
    const Ref<Witness> a = Watch("a"), b = Watch("b");
    for (const Ref<Witness>& witness : {a, a, b}) witness->CallLater("Ring", 1);
    a->CancelCalls();
    EXPECT_FALSE(a->IsCallPending("Ring"));
    EXPECT_TRUE(b->IsCallPending("Ring"));
    // Hidden nodes get no frames, which leaves only the delayed calls in the diary.
    for (const Ref<Witness>& witness : {a, b}) witness->GetNode()->SetActive(false);
    Taken();
    Loop::Run(2);
    EXPECT_THAT(Taken(), ElementsAre("b ring"));
    EXPECT_FALSE(b->IsCallPending("Ring"));
}

TEST_F(SceneTest, SiblingsKeepTheOrderThatTheyAreGiven) {
    const Ref<Node> list = Node::Create("list");
    const Ref<Node> a = Node::Create("a", list), b = Node::Create("b", list), c = Node::Create("c", list);
    c->SetAsFirstSibling();
    a->SetAsLastSibling();
    // From a, b, c the first move gives c, a, b and the second c, b, a.
    EXPECT_THAT(list->Children(), ElementsAre(c, b, a));
    b->Destroy();
    EXPECT_EQ(a->SiblingIndex(), 1);
}

TEST_F(SceneTest, MethodsByNameTakeArgumentsAndEqualTheirHandlers) {
    const Ref<Witness> a = Watch("a");
    Event<> event;
    event.Add(a->HandlerByName("Ring"));
    // The same method as the line above, found by pointer instead of by name. The two handlers
    // count as equal, so the event keeps one and rings once.
    event.Add(On(a, &Witness::Ring));
    Taken();
    event();
    a->GetNode()->Send("Take", {7, "number "});
    EXPECT_THAT(Taken(), ElementsAre("a ring", "a number 7"));
}

TEST_F(SceneTest, RoutineRunsAtOnceAndEndsWhenItsNodeIsHidden) {
    const Ref<Witness> a = Watch("a");
    a->SetEnabled(false);
    Taken();
    // Start runs the routine up to its first wait, which is why "a 0" needs no step, and a
    // disabled component can still do it.
    const Routine routine = a->Start(a->Count(5));
    Loop::Step();
    a->trigger = "2";
    // Hides and shows the node from inside the routine's own step. The routine must end although
    // the node is visible again by the time it waits.
    a->act = [&] {
        a->GetNode()->SetActive(false);
        a->GetNode()->SetActive(true);
    };
    Loop::Run(1);
    EXPECT_THAT(Taken(), ElementsAre("a 0", "a 1", "a 2"));
    EXPECT_FALSE(routine);
}

Routine Failing() {
    co_await Wait::Seconds(1);
    throw GameError("broken");
}

Routine AwaitsFailing(double* after) {
    co_await Failing();
    *after = Time::Game();
}

TEST_F(SceneTest, WhoeverAwaitsAFailingRoutineGoesOn) {
    double after = 0;
    Host()->Start(AwaitsFailing(&after));
    Loop::Run(2);
    // The error goes to the log once, and the wait ends at the moment of the throw, one second in,
    // as if the inner routine had returned.
    EXPECT_NEAR(after, 1, 0.001);
    EXPECT_THAT(TakeErrors(), ElementsAre("broken"));
}

TEST_F(SceneTest, RoutineSteppedByHandMayReplaceItself) {
    const Ref<Witness> a = Watch("a");
    Routine slot = a->Count(9);
    a->trigger = "1";
    // Drops the routine that is running at this moment, so its frame must live until the step is
    // over. The steps that return true are "0", "1" and the new routine's "0"; the fourth finds it
    // finished.
    a->act = [&] { slot = a->Count(1); };
    Taken();
    int steps = 0;
    while (slot.Step()) ++steps;
    EXPECT_THAT(Taken(), ElementsAre("a 0", "a 1", "a 0"));
    EXPECT_EQ(steps, 3);
}

Routine SumsPhysics(double* sum) {
    for (;;) {
        co_await Wait::Physics();
        *sum += Time::Delta();
    }
}

TEST_F(SceneTest, LongFrameHoldsManyPhysicsSteps) {
    double sum = 0;
    Host()->Start(SumsPhysics(&sum));
    Loop::Step(0.51f);
    // All whole physics steps that fit in the frame run within it. The 0.01 s left over makes no
    // full step and is not counted.
    EXPECT_NEAR(sum, 0.5, 1e-5);
}

TEST_F(SceneTest, ClickedButtonsCallTheirMethodsAsLongAsTheOwnerLives) {
    const Ref<Node> pay = Node::Create("Pay"), leave = Node::Create("Leave"), gift = Node::Create("Gift");
    const std::vector<Ref<Node>> goods = {Node::Create("Apple"), Node::Create("Pear")};
    // Only leave is given a button by hand; the plain nodes must have theirs once the Till is set
    // up, since clickAll asks each for one.
    const Ref<Till> till = Node::Create("Till")->Add<Till>(pay, leave->Add<Button>(), goods, gift);
    const auto clickAll = [&] {
        for (const Ref<Node>& node : {pay, leave, goods[0], goods[1], gift}) node->Get<Button>()->OnClick();
    };
    clickAll();
    EXPECT_THAT(till->clicks, ElementsAre("pay", "leave", "choose Apple", "choose Pear", "choose Gift"));

    // Taken while the till lives, because going through its reference after Destroy would throw.
    const Diary& clicks = till->clicks;
    till->GetNode()->Destroy();
    clickAll();
    EXPECT_EQ(clicks.size(), 5);
}
}  // namespace
