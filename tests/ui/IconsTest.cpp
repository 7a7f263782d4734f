/*
 * Checks the helpers that turn assets, rewards, box rows, ranks, regions and stats into icon
 * names, atlas paths and display texts. Two tests sweep the tables the fixture has loaded and
 * require that the names found there have a sprite or a text. The others put small tables in place
 * with UseWorld, or take a few stats, and compare exact results through ExpectAll. Rows must be
 * read after UseWorld, since the lookups go through the same reader.
 */
#include "ui/helpers/Icons.h"

#include "engine/content/Resources.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CArmsBox.h"
#include "tables/rows/CCostume.h"
#include "tables/rows/CGlobalZone.h"
#include "tables/rows/CShop.h"
#include "tables/texts/UIText.h"
#include "tests/support/UserTest.h"
#include "ui/helpers/CharacterIcons.h"
#include "ui/helpers/RanksAndRegions.h"
#include "ui/helpers/RewardNames.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"

namespace {

using IconsAndNames = UserTest;
using namespace App::Enum;
using namespace Util;
using Table::Reader;
using Expected = std::vector<std::pair<std::string, std::string>>;

void ExpectAll(const Expected& cases) {
    // The pairs hold finished strings, so the place in the list is what leads from a failure back
    // to the call that made it.
    for (size_t place = 0; place < cases.size(); ++place)
        EXPECT_EQ(cases[place].first, cases[place].second) << "case " << place;
}

TEST_F(IconsAndNames, EveryIconHasAPicture) {
    App::UI::Data& data = Global::UI::Data();
    std::set<std::string> names = {"icon_tabmenu_0135", "icon_tabmenu_0138", "icon_tabmenu_0141"};
    // Visits 0 to 110, then 110 + 9890 = 10000 and 10001, which skips the wide gap between the two
    // ranges of kinds.
    for (int kind = 0; kind <= 10001; kind += kind == 110 ? 9890 : 1) {
        const auto asset = static_cast<ASSET>(kind);
        const auto type = static_cast<REWARD_TYPE>(kind);
        names.insert({GetAssetTypeIconName(asset), GetAssetTypeCommonIconName(asset), GetRewardTypeIconName(type),
                      GetRewardTypeCommonIconName(type), GetRewardTypeShopIconName(type, {}, 0, true)});
        // A shop buff takes its icon from a Shop row, so it is asked for by row id further down
        // instead of by type alone.
        if (type != REWARD_TYPE::SHOP_BUFF) names.insert(GetRewardTypeShopIconName(type));
    }
    for (const auto& [grade, looks] : data.GradeInfo())
        names.insert(
            {GetRewardTypeIconName(REWARD_TYPE::ARMS, grade), GetRewardTypeCommonIconName(REWARD_TYPE::ARMS, grade)});
    for (const auto [id, row] : Reader().Shop) names.insert(GetRewardTypeShopIconName(REWARD_TYPE::SHOP_BUFF, id));
    // Step 0 and the last step both have a frame, hence the inclusive bound.
    for (int step = 0; step <= data.GetTransNum(); ++step) names.insert(data.GetTransGradeFrameName(step));
    for (int rank = 1; rank <= 1000; ++rank)
        names.insert({GetStageRankMedalIconName(rank), GetCaveRankFrameIconName(rank), GetMineRankMedalIconName(rank)});
    for (const auto [id, zone] : Reader().GlobalZone) names.insert(zone.Icon());

    // An empty name is a valid answer for a kind without an icon, so it must not be looked up as a
    // sprite.
    names.erase("");
    names.erase("0");  // the tables' word for none
    // Guards against passing on next to nothing, should the tables fail to load or the helpers
    // return empty names.
    EXPECT_GT(names.size(), 100u);
    for (const std::string& name : names) EXPECT_TRUE(Resources::FindSprite("Atlas/Common/Common Icon", name)) << name;

    std::set<std::string> faces;
    for (const auto& [id, unit] : data.Unit()) faces.insert({GetCharcterIcon(id), GetCharcterIcon(id, true)});
    for (const auto [id, row] : Reader().Costume) faces.insert({row.CharacterIcon(), row.CharacterIconClose()});
    // A face needs a picture in all three atlases, since different screens draw the same character
    // from different ones.
    for (const std::string& face : faces)
        for (const auto atlasOf : {GetCharacterAtlas, GetLargeCharacterAtlas, GetCommonCharacterAtlas})
            EXPECT_TRUE(Resources::FindInAtlas(atlasOf(face), face)) << face;
}

TEST_F(IconsAndNames, EveryNameHasAText) {
    App::UI::Data& data = Global::UI::Data();
    std::vector<std::string> keys = data.WeekText();
    for (const auto& [grade, looks] : data.GradeInfo()) keys.push_back(looks.text);
    for (const auto& [target, stats] : data.StatsName())
        for (const auto& [stat, key] : stats) keys.push_back(key);
    // UIText hands back the key when it finds no text, so an equal result means a missing entry.
    for (const std::string& key : keys) EXPECT_NE(UIText(key), key);

    for (const auto [id, row] : Reader().ArmsBox) {
        if (GetRewardTypeByArmsBoxData(row) == REWARD_TYPE::INVALID) continue;
        const std::string name = GetNameByArmsBoxData(row);
        // A key that was never translated shows up as a name with underscores, such as
        // UI_ArmGradeName_007, and the search for one catches it even inside a longer text.
        EXPECT_TRUE(!name.empty() && name.find('_') == name.npos) << id << ": " << name;
    }
}

TEST_F(IconsAndNames, IconsAndNamesOfBoxRows) {
    using enum REWARD_TYPE;
    // UIText is cut down to one entry, so grade names appear below as their bare keys and show
    // which key was chosen. Shop and Arms are not replaced, and their rows are still read for some
    // expected values.
    TestTables::UseWorld({{"ArmsBox", R"([{"EventID":1,"EventType":3,"Rarity":7,"Ratio":1234},
        {"EventID":2,"EventType":20,"Ratio":20000}, {"EventID":3,"EventType":11,"ClassType":[15],"Ratio":50},
        {"EventID":4,"EventType":2,"Rarity":3}, {"EventID":5,"EventType":13,"ClassType":[1002]}])"},
                          {"UIText", R"([{"Idx":"UI_GRADE_WEAPON_TEXT","Text":"{0} weapon"}])"}});
    const auto& box = Reader().ArmsBox;
    // Ratios are hundredths of a percent and stop at 100: 1234 gives 12.34, 50 gives 0.5 and 20000
    // gives 100. Grades are padded to two digits in icon names and to three in text keys. Several
    // results change with the box row or the number passed beside it, so the same reward type
    // appears more than once.
    ExpectAll({
        {GetAssetTypeIconName(ASSET::KARMA), "icon_spirit_01"},
        {GetAssetTypeCommonIconName(ASSET::KARMA), ""},
        {GetAssetTypeIconName(ASSET::MINE_TICKET), ""},
        {GetRewardTypeIconName(MINE_TICKET), "icon_ticket_minedefense_01"},
        {GetRewardTypeIconName(ARMS, 0), ""},
        {GetRewardTypeIconName(WEAPON, 12), "icon_weapon_grade_12"},
        {GetRewardTypeSmallShopIconName(ARMS, 7), "weapon_grade_07"},
        {GetRewardTypeShopIconName(STONE, 0, true), "icon_wstone_02"},
        {GetRewardTypeShopIconName(CAVE_STONE), "icon_pstone_01"},
        {GetRewardTypeShopIconName(CAVE_STONE, box[1], 0), "icon_pup_01"},
        {GetRewardTypeShopIconName(SHOP_BUFF, box[3], 0), "icon_goods_09"},
        {GetRewardTypeShopIconName(SHOP_BUFF, box[3], 1), Reader().Shop[1].IconName()},
        {GetNameByArmsBoxData(box[1]), "UI_ArmGradeName_007"},
        {GetNameByArmsBoxData(box[2]), ""},
        {GetNameByArmsBoxData(box[4]), "UI_ArmGradeName_003 weapon"},
        {GetNameByArmsBoxData(box[5]), Reader().Arms[1002].Name()},
        {GetRewardNameUIText(ARMS, 2001006), "UI_ArmGradeName_007 weapon"},
        {GetRewardNameUIText(ARMS, 1006), "UI_ArmGradeName_006"},
        {GetRewardNameUIText(EVENT_COIN_1), ""},
        {GetProbByArmsBoxData(box[1]), "12.34"},
        {GetProbByArmsBoxData(box[2]), "100"},
        {GetProbByArmsBoxData(box[3]), "0.5"},
    });
}

TEST_F(IconsAndNames, RanksRegionsAndAtlases) {
    // Rank in CaveRank is the upper end of a band: rank 4 is past 1 and 3 and falls to the row of
    // 10, while 11 is past them all and gets no frame. The row of 0.3 must not be picked for a
    // whole rank.
    TestTables::UseWorld({
        {"CaveRank", R"([{"Index":1,"Rank":1,"FrameIcon":"a"}, {"Index":2,"Rank":3,"FrameIcon":"b"},
            {"Index":3,"Rank":0.3,"FrameIcon":"share"}, {"Index":4,"Rank":10,"FrameIcon":"c"}])"},
        {"GlobalCountry", R"([{"CountryCode":"AA","ZoneID":1,"Name":"Aland"}, {"CountryCode":"BB","ZoneID":2}])"},
        {"GlobalZone", R"([{"Index":1,"Name":"North","Icon":"n"}, {"Index":99,"Name":"World"}])"},
    });
    // Calls without a country use this one: AA leads to zone 1 with icon n, and its own name is
    // Aland. BB points at zone 2, which has no row, so its name comes back empty.
    user.data->countryCode = "AA";
    ExpectAll({
        {GetCaveRankFrameIconName(0), ""},
        {GetCaveRankFrameIconName(1), "a"},
        {GetCaveRankFrameIconName(3), "b"},
        {GetCaveRankFrameIconName(4), "c"},
        {GetCaveRankFrameIconName(11), ""},
        {GetGlobalZoneName(""), "World"},
        {GetGlobalZoneName("BB"), ""},
        {GetGlobalZoneIcon() + GetGlobalCountryName(), "nAland"},
        {GetLargeCharacterAtlas("hero_09_01"), "Atlas/Character/Large_Character_Atlas_01"},
        {GetLargeCharacterAtlas("pet_99"), "Atlas/Character/Large_Character_Atlas_02"},
        {GetLargeCharacterAtlas("hero_17_01"), "Atlas/Character/Large_Character_Atlas_"},
    });
    // The atlas is chosen by the number inside the name, so a name without one is an error and not
    // a default.
    EXPECT_THROW(GetCharacterAtlas("hero"), GameError);
}

TEST_F(IconsAndNames, StatsWithTheirUnits) {
    using enum STAT_TARGET;
    using enum App::UI::STATS_UNIT_TYPE;
    App::UI::Data& data = Global::UI::Data();
    const BigInteger value = 1.5;
    // The unit depends on target, stat and class together: HP of 1.5 is a plain number for CHAR
    // but 150% for WEAPON. GetStatsString multiplies a share by 100, whereas GetStatsStringFloat
    // takes a value that is already in percent, so 0.25 stays 0.25%.
    ExpectAll({
        {data.GetStatsString(UNIT, STATS::HP, CHAR, value), value.ToDisplay()},
        {data.GetStatsString(UNIT, STATS::HP, WEAPON, value), "150%"},
        {data.GetStatsString(UNIT, STATS::BASE_HP, CHAR, value, true), "150%"},
        {data.GetStatsString(UNIT, STATS::CRIT, CHAR, 1234, false, false),
         BigInteger(123400).ToDisplay(true, false) + "%"},
        {data.GetStatsString(GROUP, STATS::CAVE_MOVE_PER_SEC, CHAR, 3), "3 m/s"},
        {data.GetStatsString(PRICE, STATS::QUEST_TIME, CHAR, 3), "3" + UIText("UI_Character_024")},
        {data.GetStatsStringFloat(UNIT, STATS::CRIT, CHAR, 0.25f), "0.25%"},
        {data.GetStatsStringFloat(UNIT, STATS::CRIT, CHAR, 12.5f), "12.5%"},
        {data.GetStatsStringFloat(PRICE, STATS::CRIT, CHAR, 3), "3"},
    });
}

}  // namespace
