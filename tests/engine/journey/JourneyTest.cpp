/*
 * Plays short scripts against a small shop scene and compares what the journey tells with an
 * expected fragment. Journey works on the scene through the client's calls: Start makes the
 * engine, Step runs one turn of the loop, Begin lays out the buttons and Stop takes the engine
 * down. The buttons count their taps in one number, which the scripts read as a value. An empty
 * answer means that every line held.
 */
#include "engine/journey/Journey.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "engine/draw/Label.h"
#include "engine/draw/UIRoot.h"
#include "engine/motion/tween/Tweens.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Loop.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Layout.h"

namespace {
// A shop with buttons in every state that a tap can meet.
struct Shop : JourneyClient {
    void Start() override { engine.emplace(); }
    void Step() override { Loop::Step(); }
    void Stop() override { engine.reset(); }

    void Begin() override {
        const Ref<Node> shop = Node::Create("Shop", UIRoot::Create());
        const auto add = [&](const char* name, float x) {
            const Ref<Node> node = Node::Create(name, shop);
            node->placement = {.size = Vec2(80, 80), .x = x};
            // A tap counts only if it reaches this handler, so the scripts can prove taps by the
            // number.
            node->Add<Button>()->onClick.Add([this] { ++bought; });
            Layout::Apply(*node);
            return node;
        };
        add("Buy", 0)->Add<Label>()->SetText("Stage [FFC145]12[-]");
        add("Hidden", 100)->SetActive(false);
        add("Covered", 200);
        // Made after Covered and at the same place, so it lies on top and takes the tap.
        add("Lid", 200);
        add("Row", 300);
        add("Row", 400);
        // The counting handler was added first; this second one throws afterwards.
        add("Broken", 500)->Get<Button>()->onClick.Add([] { throw GameError("out of stock"); });
        add("Far", 2000);
        // Slides in from off the screen within 2 seconds, so a tap on it succeeds only by waiting
        // for it.
        Tweens::LocalMoveX(add("Late", -2000), -200, 2);
    }

    std::optional<Engine> engine;
    // Neither Stop nor Begin sets it back, so a restart inside a script keeps the count.
    int bought = 0;
};

TEST(JourneyTest, EveryLineHoldsOrSaysWhatWasThereInstead) {
    const struct {
        // Blocks may be nested: a repeat of 3 inside a repeat of 2 gives 6 taps, and the tap on
        // Far beside them is skipped because Hidden is not shown.
        const char* script;
        const char* failure;
    } cases[] = {
        {"tap Shop/Buy # once\ntap Row[2]\ntap Late\nexpect value bought = 3", ""},
        {"expect text Buy \"Stage *2\"\nexpect no node Hidden\nrestart\nexpect node Buy", ""},
        {"tap Broken\nexpect error out of stock", ""},
        {"note shown:Buy\nexpect value shown:Buy = 12\nexpect value bought < noted shown:Buy", ""},
        {"expect latin\nexpect no latin Stage", ""},
        {"expect no latin", "\"Stage 12\" at UI Root/Shop/Buy"},
        {"\ntap Hidden", "shop:2: tap Hidden: UI Root/Shop/Hidden is hidden"},
        {"tap Covered", "is covered by UI Root/Shop/Lid"},
        {"tap Far", "is off the screen"},
        {"tap Row", "2 are shown"},
        {"tap Bank/Buy", "there is no such node, only UI Root/Shop/Buy"},
        {"tap Broken", "out of stock"},
        {"expect error out of stock", "no such error"},
        {"expect text Buy Stage", "the text is \"Stage 12\""},
        {"until value bought >= 1 2", "bought is 0"},
        {"repeat 2\nrepeat 3\ntap Shop/Buy\nend\nif node Hidden\ntap Far\nend\nend\nexpect value bought = 6", ""},
        {"repeat 9 until value bought = 2\nif node Buy\ntap Buy\nend\nend\nexpect value bought = 2", ""},
        {"repeat 2 until value bought = 3\ntap Buy\nend", "shop:1: repeat 2 until value bought = 3: bought is 2"},
        {"repeat 2\n\ntap Far\nend", "shop:3: tap Far"},
        {"each Buy Hidden\ntap Shop/$\nend", "shop:2: tap Shop/Hidden"},
        {"each 1 2\neach Buy\ntap Shop/$\nend\nend\nexpect value bought = 2", ""},
        {"repeat 2\ntap Buy", "its `end` is missing"},
        {"note bought\ntap Buy\nexpect value bought = noted", "bought is 1 and was 0"},
        {"wait soon", "is not a number"},
        {"dance", "there is no line \"dance\""},
    };
    // The process id keeps test runs at the same time out of each other's folder.
    const std::string shots = testing::TempDir() + "journey-" + std::to_string(getpid());
    for (const auto& [script, failure] : cases) {
        SCOPED_TRACE(script);
        Shop shop;
        Journey journey(shop, shots);
        journey.AddValue("bought", [&] { return shop.bought; });
        const std::string told = journey.Play(script, "shop");
        EXPECT_THAT(told, testing::HasSubstr(failure));
        // An empty fragment is found in any text, so this line is what holds the successful
        // scripts to silence.
        EXPECT_EQ(told.empty(), !*failure) << told;
        EXPECT_EQ(std::filesystem::exists(shots + "/failure.png"), !told.empty());
        // A picture left behind would make the next successful case look like a failed one.
        std::filesystem::remove_all(shots);
    }
}
}  // namespace
