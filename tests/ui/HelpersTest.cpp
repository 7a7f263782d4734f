/*
 * Pins down the exact output of small UI helpers: time and colour texts, lookup of nodes by name,
 * pictures and labels that depend on the language, the panel table and the sliding tab. Where a
 * result depends on texts or language, the test replaces the table or sets the global language
 * before it calls the helper. The tab test also drives the engine loop, since its slide moves as
 * frames pass.
 */
#include "core/settings/CInfo.h"
#include "core/time/CUtils.h"
#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/TweenKinds.h"
#include "tests/support/EngineTest.h"
#include "tests/support/TestTables.h"
#include "ui/helpers/Formats.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/localisation/TextImageLocalConverter.h"
#include "ui/localisation/TitleLogo.h"
#include "ui/localisation/ZYUILocalization.h"
#include "ui/localisation/ZYUILocalizationFontScale.h"
#include "ui/panels/PanelTable.h"
#include "ui/tabs/TabContainer.h"
#include "ui/tabs/TabItem.h"

namespace {

using UIHelpers = EngineTest;
using namespace Util;

TEST_F(UIHelpers, TimesInWords) {
    TestTables::UseOnly({{"UIText", R"([{"Idx":"UI_ETC_121","Text":"d"}, {"Idx":"UI_ETC_122","Text":"h"},
        {"Idx":"UI_ETC_123","Text":"m"}, {"Idx":"UI_ETC_124","Text":"ago"}, {"Idx":"UI_Character_024","Text":"s"},
        {"Idx":"UI_ETC_149","Text":"hours"}, {"Idx":"UI_Capsule_RemainingTime_2","Text":"{0}/{1}"}])"}});
    // One moment is the base of the dated cases. Helpers that take just an end time measure from
    // their own clock, so the exact texts hold only while that clock agrees with this value.
    const LocalTime now = Global::Utils().ToLocalTime();
    // For ConvertSecToTimeString the second argument picks the layout: 3725 seconds is 1 h 2 min 5
    // s, and layout 2 drops the hour to give 02:05. Layout 3 shows hours and minutes, and 3570
    // seconds, or 59.5 minutes, comes out as 01:00. ConvertLaterTimeToLang keeps the two largest
    // units that are not zero: 3064 minutes is 2 days 3 h 4 min and loses its minutes, while 2884
    // has no hours and keeps them.
    const std::pair<std::string, std::string> cases[] = {
        {ConvertSecToTimeString(360065, 1), "100:01:05"},
        {ConvertSecToTimeString(3725, 2), "02:05"},
        {ConvertSecToTimeString(3570, 3), "01:00"},
        {ConvertSecToTimeString(120, 3), "00:02"},
        {ConvertSecToTimeString(65, 4), ""},
        {ConvertSecToTimeUnitString(86399), "23 hours"},
        {ConvertSecToCKSeasonTimeTypeString(7380), "2/3"},
        {ConvertSecToTimeTypeString(now.AddHours(25), 1), "1 d1 h"},
        {ConvertSecToTimeTypeString(now.AddMinutes(-65), 2), "-5 m"},
        {ConvertSecToTimeTypeString(now.AddSeconds(18189), 3), "5:3:9"},
        {ConvertSecToTimeTypeString(now.AddHours(49), 3), "2d"},
        {ConvertTimeToLang(now.AddSeconds(30), now, true, false), "30s  ago"},
        {ConvertTimeToLang(now.AddMinutes(1445), now, false, true), "1d\n5m\n"},
        {ConvertTimeToLang(now, now.AddSeconds(70), false, false), "0s "},
        {ConvertLaterTimeToLang(now, now.AddMinutes(3064), false), "2d 3h "},
        {ConvertLaterTimeToLang(now, now.AddMinutes(2884), false), "2d 4m "}};
    for (const auto& [made, expected] : cases) EXPECT_EQ(made, expected);
}

TEST_F(UIHelpers, Colours) {
    // A red of 511 must give 255. Clamping and keeping the low byte both yield that, so this case
    // does not tell them apart.
    EXPECT_EQ(ConvertColor("511,100,0,255"), Color::Bytes(255, 100, 0));
    // The digits run red, green, blue, alpha, and text after the eighth digit is ignored; fewer
    // than eight digits throw.
    EXPECT_EQ(ConvertColorHex("FF640080 and more"), Color::Bytes(255, 100, 0, 128));
    for (const char* text : {"1,2,3", "1,2,x,4"}) EXPECT_THROW(ConvertColor(text), GameError);
    for (const char* text : {"FF6400", "FF6400GG"}) EXPECT_THROW(ConvertColorHex(text), GameError);
}

TEST_F(UIHelpers, ASecondChildOfOneNameIsLeftOutWithAllBelowIt) {
    const Ref<Node> root = Node::Create("GORoot");
    const Ref<Node> first = Node::Create("LBName", Node::Create("Bg", root));
    Node::Create("SPLost", Node::Create("LBName", root));
    Node::Create("SPIcon", Node::Create("GO_LBList", root));
    const App::UI::NodeMap nodes = GetAllChild(root);
    // A parent comes before its children. Bg is absent although its parent is kept, and so is the
    // root itself.
    EXPECT_EQ(nodes.Keys(), (std::vector<std::string>{"LBName", "GO_LBList", "SPIcon"}));
    EXPECT_TRUE(nodes.At("LBName").go == first);
}

TEST_F(UIHelpers, PicturesOfWordsFollowTheLanguage) {
    const Ref<Node> node = Node::Create("Words");
    const Ref<Sprite> sprite = node->Add<Sprite>();
    const auto converter = node->Add<TextImageLocalConverter>();
    // The ending after the last underscore is swapped for the language; FR has no picture of its
    // own here and falls back to EN.
    for (const auto& [language, name, expected] : {std::array{"JP", "title_btn_KO", "title_btn_JP"},
                                                   {"JP", "sale_KO", "sale_JP"},
                                                   {"FR", "sale_KO", "sale_EN"}}) {
        Global::Info().Language = language;
        sprite->SetSpriteName(name);
        converter->Refresh();
        EXPECT_EQ(sprite->SpriteName(), expected);
    }
    EXPECT_EQ(GetTitleLoge(), "stories/logo");
}

TEST_F(UIHelpers, ALabelTakesItsTextAndTheSettingsOfItsOwnLanguage) {
    using Country = ZYUILocalizationFontScale::CountryCodeName;
    TestTables::UseOnly({{"UIText", "[]"}});
    Global::Info().Language = "JP";
    const Ref<Node> node = Node::Create("Words");
    node->Add<Label>()->SetFontSize(20);
    const auto words = node->Add<ZYUILocalization>();
    words->code = "UI_NO_SUCH_KEY";
    words->defaultCode = "Else this";
    auto& settings = node->Add<ZYUILocalizationFontScale>()->infoList;
    // The JP entry must win although KO stands first. Its flag for the default scale makes the
    // label keep its own size 20 and ignore the 9, while the line limit still applies.
    settings = {{.countryCodeName = Country::KO, .fontSize = 40},
                {.countryCodeName = Country::JP, .isDefaultFontScaleScale = true, .maxLineCount = 2, .fontSize = 9}};

    // The label is read from the copy with no frame run in between, so text and settings must be
    // in place once Instantiate returns.
    const Ref<Label> label = Instantiate(node, nullptr)->Get<Label>();
    EXPECT_EQ(label->GetText(), "Else this");
    EXPECT_EQ(label->FontSize(), 20);
    EXPECT_EQ(label->MaxLines(), 2);
}

TEST_F(UIHelpers, EveryPanelRowIsThereOnce) {
    for (const auto id : EnumValues<App::Enum::UI_PANEL>()) {
        using enum App::Enum::UI_PANEL;
        const bool hasPanel = id != NONE && id != AD_FREE_PANEL && id != RETURN_PLANET_PANEL;
        // The flag compares as 1 or 0, so a doubled row fails just as a missing one does, and the
        // three excluded values must have no row.
        EXPECT_EQ(std::ranges::count(App::UI::PanelTable::Rows(), id, &App::UI::UIPanelData::id), hasPanel);
    }
}

TEST_F(UIHelpers, ATabKeepsItsOwnItemAndTurnsRoundInMidSlide) {
    const Ref<TabContainer> tab = Instantiate("UI/Kit/Tab")->Get<TabContainer>();
    tab->type = App::Enum::UI_TAB_TYPE::TAB_WALLET;
    tab->Init(false, true);
    Loop::Run(0.5);
    const auto items = tab->GetNode()->GetAllBelow<TabItem>();
    ASSERT_EQ(items.size(), 1u);
    EXPECT_TRUE(items[0]->GetNode()->IsActiveInHierarchy() && items[0]->alarmGroup->IsActive());

    const Ref<MoveTween> slide = tab->GetNode()->GetBelow<TabSet>()->menuGroup->Get<MoveTween>();
    tab->SetTap(true);
    Loop::Run(0.1);
    const float midway = slide->Progress();
    tab->SetTap(false);
    Loop::Step();
    // Turning back must start from where the slide stood, so one frame takes off one frame's share
    // of the duration instead of jumping to an end.
    EXPECT_NEAR(slide->Progress(), midway - Loop::FRAME_SECONDS / slide->duration, 0.01);

    const Color onOthers = items[0]->GetNode()->Get<Label>()->tint;
    tab->SetTap(true);
    EXPECT_NE(items[0]->GetNode()->Get<Label>()->tint, onOthers);
    Loop::Run(0.5);
    // Selecting a tab that is already selected must not restart its finished slide.
    tab->SetTap(true);
    EXPECT_EQ(slide->Progress(), 1);
    EXPECT_FALSE(slide->IsEnabled());
}

}  // namespace
