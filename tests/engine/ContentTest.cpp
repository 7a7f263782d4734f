#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/base/Service.h"
#include "engine/base/Text.h"
#include "engine/content/Preview.h"
#include "engine/content/Resources.h"
#include "engine/content/Scenes.h"
#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "tests/support/EngineTest.h"
#include "tests/support/TemplateCheck.h"

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::HasSubstr;

namespace ContentTests {

struct Diary {
    std::vector<std::string> lines;
};

// A component with a field of every kind, which writes its callbacks into the diary.
class Stall : public Component {
    COMPONENT(Stall, Component)

    struct Row {
        RECORD(Row)
        Ref<Node> go, icon;
        int price = 0;
    };

    void OnCreate() override {
        sizeAtCreation = OwnNode().size;
        Note(title ? "create titled" : "create");
    }
    void OnEnable() override { Note("enable"); }
    void OnDisable() override { Note("disable"); }
    void OnDestroy() override { Note("destroy"); }

    Ref<Label> title;
    Ref<Node> icon, other;
    std::vector<Ref<Node>> stars;
    std::vector<Row> rows;
    std::vector<int> prices;
    Template card;
    int level = 1;
    Vec2 sizeAtCreation;

private:
    void Note(const std::string& what) { Service<Diary>().lines.push_back(OwnNode().Name() + " " + what); }
};

class Strict : public Component {
    COMPONENT(Strict, Component)
    Ref<Label> caption;
};

}  // namespace ContentTests

DESCRIBE(ContentTests::Stall) {
    OPTIONAL_FIELD(title);
    OPTIONAL_FIELD(icon);
    OPTIONAL_FIELD(other);
    OPTIONAL_FIELD(stars);
    OPTIONAL_FIELD(rows);
    FIELD(prices);
    FIELD(card);
    FIELD(level);
}

DESCRIBE_RECORD(ContentTests::Stall::Row) {
    FIELD(go);
    FIELD(icon);
    FIELD(price);
}

DESCRIBE(ContentTests::Strict) {
    FIELD(caption);
}

namespace ContentTests {

// A content folder of the test's own, with the real look and fonts.
class OwnContent : public EngineTest {
protected:
    OwnContent() {
        fs::create_directories(root / "names");
        for (const char* file : {"look.xml", "names/fonts.tsv"})
            fs::copy(fs::path(Resources::Root()) / file, root / file);
        Resources::SetRoot(root);
        Service<Diary>();
    }
    ~OwnContent() override { fs::remove_all(root.parent_path()); }

    void Write(const std::string& file, const std::string& text) {
        fs::create_directories((root / file).parent_path());
        std::ofstream(root / file) << text;
    }
    void WriteTemplate(const std::string& path, const std::string& text) { Write("templates/" + path + ".xml", text); }

    static std::vector<std::string> TakeDiary() { return std::exchange(Service<Diary>().lines, {}); }

    const fs::path root = fs::temp_directory_path() / Text::Format("lanternfolk-content-{0}", getpid()) / "content";
};

TEST_F(OwnContent, FindsByKindAndByNamesButNothingOutside) {
    Write("art/icons/Lock.svg", "");
    Write("art/pets/egg.svg", "");
    Write("sounds/coin.ogg", "");
    Write("../secret.svg", "");
    fs::create_symlink(root / "../secret.svg", root / "art/link.svg");
    Write("names/paths.tsv", "# remark\nsound\tSound/*\t*\npicture\ticons/key\ticons/lock\n");
    Write("names/atlases.tsv", "Atlas/Icon*\ticons\nAtlas/Pet\tpets\n");

    const ResourceFile* lock = Resources::Find(ResourceKind::PICTURE, "ICONS/lock");
    ASSERT_TRUE(lock);
    EXPECT_EQ(lock->name, "icons/Lock");
    EXPECT_TRUE(Resources::Find(ResourceKind::SOUND, "Sound/Coin"));
    EXPECT_FALSE(Resources::Find(ResourceKind::SOUND, "icons/Lock"));
    for (const std::string& path : std::vector<std::string>{"", "link", "../../secret", root.parent_path() / "secret"})
        EXPECT_FALSE(Resources::Find(ResourceKind::PICTURE, path)) << path;
    EXPECT_FALSE(Resources::FindBeside(ResourceKind::PICTURE, *lock, "../../../secret.svg"));
    EXPECT_TRUE(Resources::FindBeside(ResourceKind::PICTURE, *lock, "../pets/egg.svg"));

    EXPECT_EQ(Resources::FindInAtlas("Atlas/Icon 2", "key"), lock);
    EXPECT_FALSE(Resources::FindInAtlas("Atlas/Icon", "egg"));
    EXPECT_TRUE(Resources::FindSprite("Atlas/Icon", "egg"));
}

TEST_F(OwnContent, FillsValuesLinksListsAndRecordsBeforeAnythingWakes) {
    WriteTemplate("Card", "<node/>");
    WriteTemplate("UI/Shop", R"(
        <node size="300 200">
          <Stall level="7" prices="5 6" card="card" other="@Box/Deep"><rows price="9" icon="@"/></Stall>
          <node name="Box" active="no"><node name="Deep" id="stars[]"/></node>
          <node record="rows[]" name="Row"><node id="icon" name="RowIcon"/><node id="stars[]"/></node>
          <node name="Inner" active="no"><Stall/><node id="icon" name="InnerIcon"/></node>
          <label id="title icon" sample="only in previews"/>
          <sample count="3"><node id="stars[]"/></sample>
        </node>)");
    Instantiate("UI/Shop")->Get<Stall>()->rows[0].price = 0;
    TakeDiary();

    const Ref<Node> node = Instantiate("ui/shop");
    const Ref<Stall> stall = node->Get<Stall>();
    EXPECT_THAT(TakeDiary(), ElementsAre("Shop create titled", "Inner create", "Shop enable"));
    EXPECT_EQ(stall->sizeAtCreation, Vec2(300, 200));
    EXPECT_EQ(stall->level, 7);
    EXPECT_THAT(stall->prices, ElementsAre(5, 6));
    EXPECT_EQ(stall->card, Template::Find("Card"));
    EXPECT_EQ(stall->title->GetText(), "");
    EXPECT_EQ(stall->icon, stall->title->GetNode());
    EXPECT_THAT(stall->stars, ElementsAre(stall->other, node->FindPath("Row/stars")));
    ASSERT_EQ(stall->rows.size(), 2u);
    EXPECT_EQ(stall->rows[0].price, 9);
    EXPECT_EQ(stall->rows[0].icon, node);
    EXPECT_EQ(stall->rows[1].go->Name(), "Row");
    EXPECT_EQ(stall->rows[1].icon->Name(), "RowIcon");
    EXPECT_EQ(node->FindChild("Inner")->Get<Stall>()->icon->Name(), "InnerIcon");
}

TEST_F(OwnContent, IncludesKeepTheirIdsUnlessNamedOrOpened) {
    WriteTemplate("Kit/Plain", R"(<node><node id="icon"/><node id="stars[]"/><node id="stars[]"/></node>)");
    WriteTemplate("Kit/Own", R"(<node><Stall other="@Dot"/><node id="icon" name="Dot"/></node>)");
    WriteTemplate("Screen", R"(
        <node><Stall/>
          <include template="Kit/Plain" name="Closed" stars.2.alpha="0.5"><node id="other"/></include>
          <include template="Kit/Own" Stall.level="3" icon.id="stars[]"/>
          <include template="Kit/Plain" name="Open" open="yes"/>
          <node name="Dot"/>
        </node>)");

    const Ref<Node> node = Instantiate("Screen");
    const Ref<Stall> outer = node->Get<Stall>(), inner = node->FindChild("Own")->Get<Stall>();
    EXPECT_EQ(outer->icon, node->FindPath("Open/icon"));
    EXPECT_EQ(outer->stars.size(), 2u);
    EXPECT_EQ(outer->other, node->FindChild("Closed")->ChildAt(3));
    EXPECT_EQ(node->FindChild("Closed")->ChildAt(1)->alpha, 1);
    EXPECT_EQ(node->FindChild("Closed")->ChildAt(2)->alpha, 0.5f);
    EXPECT_EQ(inner->level, 3);
    EXPECT_EQ(inner->other, node->FindPath("Own/Dot"));
    EXPECT_EQ(inner->icon, inner->other);
    EXPECT_THAT(inner->stars, ElementsAre(inner->icon));
}

TEST_F(OwnContent, TwoOppositeEdgesStretchAnIncludeButNotOneOfAWrittenSize) {
    WriteTemplate("Line", R"(<node size="300 2"/>)");
    WriteTemplate("Page", R"(
        <node size="500 90">
          <include template="Line" name="Wide" left="10" right="10" top="0"/>
          <include template="Line" name="High" left="10" top="0" bottom="10"/>
          <include template="Line" name="Sized" left="10" right="10" size="40 2"/>
        </node>)");
    const Ref<Node> page = Instantiate("Page");
    EXPECT_EQ(page->FindChild("Wide")->size, Vec2(480, 2));
    EXPECT_EQ(page->FindChild("High")->size, Vec2(300, 80));
    EXPECT_EQ(page->FindChild("Sized")->size, Vec2(40, 2));
}

TEST_F(OwnContent, AMistakeIsOneErrorWithFileAndLineAndMakesNothing) {
    const std::pair<const char*, const char*> cases[] = {
        {R"(<node size="1 1></node>)", ""},
        {R"(<lable/>)", "unknown element <lable>"},
        {R"(<label stile="title"/>)", R"(<label> knows no "stile")"},
        {R"(<node left="wide"/>)", "left: "},
        {R"(<label tint="mauve"/>)", "mauve"},
        {R"(<node of="Later"/><node name="Later"/>)", R"(no "Later" before)"},
        {R"(<Stall levle="2"/>)", R"(<Stall> knows no "levle")"},
        {R"(<Stall other="@Nowhere"/>)", R"(no node "@Nowhere")"},
        {R"(<Stall card="Nowhere"/>)", "no template"},
        {R"(<include template="Nowhere"/>)", R"(no template "Nowhere")"},
        {R"(<include template="Kit" lable.text="A"/>)", R"("Kit" has no "lable")"},
        {R"(<include template="Kit" label.px="big"/>)", "px: "},
        {R"(<include template="Case12"/>)", "includes itself"},
    };
    WriteTemplate("Kit", R"(<node><label id="label"/></node>)");
    for (size_t i = 0; i < std::size(cases); ++i)
        WriteTemplate(Text::Format("Case{0}", i), Text::Format("<!-- a\nb -->\n<node>\n{0}</node>", cases[i].first));

    for (size_t i = 0; i < std::size(cases); ++i) {
        const std::string path = Text::Format("Case{0}", i);
        EXPECT_THAT([&] { Instantiate(path); },
                    testing::ThrowsMessage<GameError>(
                        AllOf(testing::StartsWith("templates/" + path + ".xml:4: "), HasSubstr(cases[i].second))));
    }
    EXPECT_TRUE(Node::Roots().empty());
    EXPECT_FALSE(Template::Find("Nowhere"));
}

TEST_F(OwnContent, TheCheckFindsWhatATemplateLacks) {
    WriteTemplate("Poor", R"(<node><Strict/><Stall/>
        <effect id="caption" art="fx/none"><Button click="ClickNothing"/></effect>
        <label id="title"/><label id="title"/><node><NotWrittenYet/></node></node>)");
    const TemplateCheck check("Poor");
    EXPECT_THAT(check.faults,
                testing::UnorderedElementsAre(HasSubstr(":1: nothing is bound to Strict.caption"),
                                              HasSubstr(":2: \"caption\" has no component"), HasSubstr("fx/none"),
                                              HasSubstr("ClickNothing"), HasSubstr(":3: id \"title\" stands twice")));
    EXPECT_THAT(check.missingClasses, ElementsAre("NotWrittenYet"));
}

TEST_F(OwnContent, ARuleMakesTemplatesForTheArtThatExists) {
    Write("art/places/Vale_near.svg", "");
    Write("names/templates.xml",
          R"(<rules><rule path="Place/*" picture="places/*_near"><node><node name="of *"/></node></rule></rules>)");
    const Ref<Node> place = Instantiate("place/vale");
    EXPECT_EQ(place->Name(), "Vale");
    EXPECT_TRUE(place->FindChild("of Vale"));
    EXPECT_FALSE(Template::Find("Place/Moor"));
}

TEST_F(OwnContent, ACopyOfALiveNodeHasItsPresentValuesAndLinksOfItsOwn) {
    WriteTemplate("Row", R"(<node><Stall/><node record="rows[]"><label id="title"/></node></node>)");
    const Ref<Node> original = Instantiate("Row"), outside = Node::Create("Outside");
    const Ref<Stall> stall = original->Get<Stall>();
    stall->level = 5;
    stall->other = outside;
    stall->title->SetText("Soup");
    original->SetActive(false);
    TakeDiary();

    const Ref<Node> copy = Instantiate(original, original);
    const Ref<Stall> copied = copy->Get<Stall>();
    EXPECT_THAT(TakeDiary(), ElementsAre("Row create titled"));
    EXPECT_FALSE(copy->IsActive());
    EXPECT_EQ(copied->level, 5);
    EXPECT_EQ(copied->other, outside);
    EXPECT_EQ(copied->rows.at(0).go, copy->ChildAt(0));
    EXPECT_EQ(copied->title, copy->GetBelow<Label>());
    EXPECT_EQ(copied->title->GetText(), "Soup");
}

TEST_F(OwnContent, ASceneLoadsAtTheEndOfTheFrameAndSparesPersistentRoots) {
    WriteTemplate("scenes/Map", R"(<node><node name="A"><Stall/></node><node name="B"><Stall/></node></node>)");
    WriteTemplate("scenes/Logo", R"(<node><node name="Keeper"><Stall/></node></node>)");
    EXPECT_THROW(Scenes::Load("Nowhere"), GameError);
    Scenes::Load("Logo");
    Loop::Step();
    Node::FindAnywhere("Keeper")->persistent = true;
    TakeDiary();

    Scenes::Load("map");
    EXPECT_EQ(Scenes::ActiveName(), "Logo");
    Loop::Step();
    EXPECT_EQ(Scenes::ActiveName(), "Map");
    EXPECT_THAT(TakeDiary(), ElementsAre("A create", "B create", "A enable", "B enable"));

    Scenes::Load("Map");
    Loop::Step();
    EXPECT_THAT(TakeDiary(), ElementsAre("A disable", "B disable", "A destroy", "B destroy", "A create", "B create",
                                         "A enable", "B enable"));
    EXPECT_TRUE(Node::FindAnywhere("Keeper")->IsActiveInHierarchy());
}

TEST_F(OwnContent, APreviewShowsSampleDataAndFollowsEverySave) {
    const auto save = [&](const std::string& row, int minute) {
        WriteTemplate("Row", row);
        fs::last_write_time(root / "templates/Row.xml", fs::file_time_type(std::chrono::minutes(minute)));
    };
    const auto texts = [] {
        std::vector<std::string> shown;
        for (const Ref<Label>& label : Node::FindAnywhere("List")->GetAllBelow<Label>())
            shown.push_back(label->GetText());
        return shown;
    };
    WriteTemplate("UI/List",
                  R"(<node><Stall/><grid id="grid"><sample><include template="Row"/></sample></grid></node>)");
    Write("tables/UIText.json", R"({"Rows": [{"Idx": "UI_OK", "Text": "Fine"}]})");
    Write("samples/texts.tsv", "MSG_STARS\tThree stars\n");
    Write("samples/UI_List.json", R"({"grid": [{"name": "Ember"}, {}]})");
    save(R"(<node><label id="name" sample="UI_OK"/></node>)", 1);
    Preview::Show("UI/List");
    EXPECT_THAT(texts(), ElementsAre("Ember", "Fine"));
    EXPECT_TRUE(TakeDiary().empty());

    save("<node><label", 2);
    Loop::Run(1);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("templates/Row.xml:1")));
    EXPECT_THAT(texts(), ElementsAre("Ember", "Fine"));

    save(R"(<node><label id="name" sample="MSG_STARS"/></node>)", 3);
    Loop::Run(1);
    EXPECT_THAT(texts(), ElementsAre("Ember", "Three stars"));
}

}  // namespace ContentTests
