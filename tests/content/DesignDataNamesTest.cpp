/*
 * Reads the design tables as plain JSON and looks up the names in their cells among the resources:
 * templates, sprites, skins, animations, sounds and fonts. Most tests gather the different names
 * of several columns with Values, which calls Rows for the table and Cell for each row, and then
 * look up each name once. Where two cells of one row belong together, such as a figure and its
 * animations, the test walks the rows itself. A column that gives Values no name at all counts as
 * a failure, so a renamed column does not go unnoticed there.
 */
#include <boost/json.hpp>
#include <filesystem>

#include "engine/base/Text.h"
#include "engine/content/Resources.h"
#include "engine/motion/figure/FigureData.h"
#include "tests/support/EngineTest.h"
#include "tests/support/TemplateCheck.h"

namespace {

namespace json = boost::json;

// Every resource that a column of the design tables names must exist.
class DesignDataNames : public EngineTest {
protected:
    // Returns the array by value because the parsed document is gone at the end of the return
    // statement. An unknown table throws by name instead of ending in a null pointer.
    static json::array Rows(const std::string& table) {
        const ResourceFile* file = Resources::Find(ResourceKind::TEXT, "tables/" + table);
        if (!file) throw GameError("no table " + table);
        return json::parse(file->Read()).at("Rows").as_array();
    }

    // The texts in one cell; the tables write "" and "0" for none.
    static std::vector<std::string> Cell(const json::value& row, const std::string& column) {
        // An absent column gives an empty list. A single value is wrapped as an array of one, so
        // both shapes share one loop, and entries that are not texts are passed over. For example,
        // ["Hit","0",""] gives just "Hit", and the number 5 gives nothing.
        std::vector<std::string> texts;
        if (const json::value* cell = row.as_object().if_contains(column))
            for (const json::value& entry : cell->is_array() ? cell->get_array() : json::array(1, *cell))
                if (entry.is_string() && entry != "" && entry != "0") texts.emplace_back(entry.get_string());
        return texts;
    }

    // The different texts of the columns "Table.Column Table.Column ...".
    static std::set<std::string> Values(std::string_view columns) {
        // A set, because many rows name the same resource and one lookup of each is enough. The
        // names of all the columns asked for end up in it together.
        std::set<std::string> values;
        for (const std::string& column : Text::Words(columns)) {
            // "Ani.Prefab" gives the table Ani and the column Prefab.
            const std::vector<std::string> parts = Text::Split(column, '.');
            size_t count = 0;
            for (const json::value& row : Rows(parts[0]))
                for (const std::string& text : Cell(row, parts[1])) values.insert(text), ++count;
            // Without this count an empty set would let the caller's loop pass with nothing
            // checked. It is an EXPECT because ASSERT cannot be used in a function that returns a
            // value. The count includes duplicates and belongs to this one column.
            EXPECT_GT(count, 0u) << column << " names nothing";
        }
        return values;
    }
};

TEST_F(DesignDataNames, TemplatesExistAndLoad) {
    // The star stands for the value of the cell: a CostumeFX of "Fire" must have both
    // "Effects/Costume/Fire_1" and "Effects/Costume/Fire_2", which is why that column appears
    // twice. A bare star means that the cell holds the whole path.
    const std::pair<const char*, const char*> cases[] = {
        {"*", "Ani.Prefab Effects.Prefab Projectile.Prefab StillImage.PrefabPath"},
        {"Background/*", "StageBG.MapPrefab"},
        {"Effects/UI/*", "ChangeableBox.ChangedBoxEffect"},
        {"Effects/Costume/*_1", "Costume.CostumeFX"},
        {"Effects/Costume/*_2", "Costume.CostumeFX"},
    };
    // Comparing the joined faults with an empty text makes a failure print the faults themselves.
    for (const auto& [pattern, columns] : cases)
        for (const std::string& value : Values(columns))
            EXPECT_EQ(Text::Join(TemplateCheck(Text::Replace(pattern, "*", value)).faults, "\n"), "") << columns;
}

TEST_F(DesignDataNames, SpritesLieInTheirAtlases) {
    const std::pair<const char*, const char*> cases[] = {
        {"Atlas/Common/Common Icon",
         "ADShop.IconSprite AccountLv.IconName AccountLv.BGStyle AccountLv.PvPIconName Achievement.Icon "
         "Active.SkillIcon Passive.SkillIcon Standby.SkillIcon CaveBuffInfo.Icon CaveBuffInfo.BuffIcon "
         "CaveEvent.SignIcon CaveRank.FrameIcon GlobalZone.Icon Goldenbell.Icon GuildIcon.Resources "
         "MineRank.MedalIcon Shop.IconName StageRanking.RankIcon"},
        {"Atlas/Common/InGameIcon", "Buff.Icon"},
        {"Atlas/Character/Character_Atlas_01",
         "Character.CharacterIcon Character.CharacterIconClose Character.SaleImg Costume.CharacterIcon "
         "Costume.CharacterIconClose Costume.SaleImg Helper.CharacterIcon Helper.CharacterIconClose"},
        {"Atlas/Common/Common Character", "Costume.CharacterBigIcon"},
        {"Atlas/Common/User Profile", "CharSeal.Icon"},
        {"Atlas/MineDefense/mineitem", "MineADCapsule.Icon"},
    };
    for (const auto& [atlas, columns] : cases)
        for (const std::string& name : Values(columns))
            EXPECT_TRUE(Resources::FindInAtlas(atlas, name)) << atlas << " holds no " << name;

    // Which atlas these come from depends on the kind of the row.
    for (const std::string& name :
         Values("ArmsBoxDesc.IconSprite ArmsBoxDesc.OpenIconSprite ArmsBoxDesc.SmallIconSprite "
                "ArmsBoxDesc.SmallOpenIconSprite Guild_Raid.CharacterIcon Tutorial.Icon"))
        EXPECT_TRUE(Resources::FindSprite("Atlas/Common/Shop Icon", name)) << name;

    // The atlas is named in the same row as the icon, and Values would lose that link. The atlas
    // name is read only for a row that has an icon; such a row without one makes at(0) throw and
    // the test fail.
    for (const auto& [table, column] : {std::pair{"Arms", "ArmIcon"}, {"Pets", "PetIcon"}})
        for (const json::value& row : Rows(table))
            for (const std::string& name : Cell(row, column))
                EXPECT_TRUE(Resources::FindInAtlas("Atlas/Common/" + Cell(row, "AtlasName").at(0), name)) << name;
}

TEST_F(DesignDataNames, WeaponsArePicturesForTheHandOrSkinsOfBattlePets) {
    for (const std::string& sheet : Values("Character.Weapon")) EXPECT_TRUE(Resources::IsAtlas(sheet)) << sheet;
    // A weapon's sprite may be a picture in the atlas or a skin of this figure; the skin is asked
    // for only when the atlas lacks the name.
    const Ref<FigureData> pet = FigureData::Find("PC/PC9990");
    for (const std::string& name : Values("Arms.Sprite"))
        EXPECT_TRUE(Resources::FindInAtlas("Weapon/PC1001", name) || pet->FindSkin(name)) << name;
    for (const std::string& skin : Values("CaveEvent.EffectSkin"))
        EXPECT_TRUE(FigureData::Find("Thing/PickUp")->FindSkin(skin)) << skin;
}

TEST_F(DesignDataNames, FiguresHaveTheirAnimations) {
    // Each animation is sought in the figure of its own row, so a name that only another figure
    // has still fails. A row without a Prefab throws at at(0).
    for (const json::value& row : Rows("Ani")) {
        const Ref<FigureData> figure = FigureData::Find(Cell(row, "Prefab").at(0));
        // These must be spelled as in the table, since Cell returns an empty list for an absent
        // column and the count in Values plays no part here.
        for (const std::string& column :
             Text::Words("Idle Run Damaged Die Die2 Back Stun Dance Yattack Skills Casts Loops"))
            for (const std::string& name : Cell(row, column))
                EXPECT_TRUE(figure->FindAnimation(name)) << figure->name << " has no " << name;
    }
}

TEST_F(DesignDataNames, SoundsAndFontsExist) {
    for (const std::string& path : Values("Sound.Resource Character.RunSound Projectile.DamagedSound"))
        EXPECT_TRUE(Resources::Find(ResourceKind::SOUND, path)) << path;
    // value_or turns a font that was not found into a failed expectation that shows its path,
    // where reading an empty optional would not. The file itself is then checked on disk.
    for (const std::string& path : Values("Language.Font"))
        EXPECT_TRUE(std::filesystem::exists(Resources::FindFont(path).value_or(FontFile()).file)) << path;
}

}  // namespace
