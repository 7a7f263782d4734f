/*
 * Finds display names for rewards and for the rows of boxes, and works out how much a box yields
 * and how likely a row is. A box row is first translated to a reward type; weapons are then named
 * by their grade, and other kinds go through the general reward lookup. That lookup tries a fixed
 * list of text keys before it turns to the tables that need an index.
 */
#include "ui/helpers/RewardNames.h"

#include "core/enums/WEAPON_GRADE.h"
#include "core/settings/CInfo.h"
#include "engine/base/Text.h"
#include "tables/lookups/ArmBox.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CArmsBox.h"
#include "tables/rows/CArmsBoxDesc.h"
#include "tables/rows/CCostume.h"
#include "tables/rows/CEventCoinDesc.h"
#include "tables/rows/CShop.h"
#include "tables/texts/UIText.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"

namespace Util {

using App::Enum::REWARD_TYPE;
using App::Enum::WEAPON_GRADE;
using enum App::Enum::REWARD_TYPE;

namespace {

// Kinds in this list have one name whatever the index is, because it is searched before the switch
// that reads the tables.
constexpr std::pair<REWARD_TYPE, const char*> NAME_KEYS[] = {
    {STONE, "UI_ETC_056"},
    {DIAMOND, "UI_ETC_057"},
    {FREE_DIAMOND, "UI_ETC_057"},
    {GOLD, "UI_ETC_043"},
    {DUNGEON_TICKET, "UI_ETC_078"},
    {PVP_TICKET, "UI_ETC_182"},
    {PVP_COIN, "UI_ETC_181"},
    {RAID_POINT, "UI_ETC_222"},
    {GOODNIGHT_TICKET, "UI_ETC_234"},
    {WEAPON_TRANS_TICKET, "UI_ETC_236"},
    {REBORN_TICKET, "UI_ETC_281"},
    {MAP_TICKET, "Fuel"},
    {REBORN_KARMA_X10_BUFF_ITEM, "UI_Event_43"},
    {MISSION_BOX_TICKET, "MISSION_BOX_TICKET"},
    {MISSION_COIN, "MISSION_COIN"},
    {MISSION_RESET_TICKET, "MISSION_RESET_TICKET"},
    {RED_KARMA, "AssetName_28"},
    {BLUE_KARMA, "AssetName_29"},
    {KARMA_PIECE, "AssetName_30"},
    {DRAGON_FOOD_1, "AssetName_31"},
    {MINE_TICKET, "AssetName_32"},
    {MINE_REVIVAL, "AssetName_33"},
    {RED_TRANSSEAL, "RED_TRANSSEAL"},
    {BLUE_TRANSSEAL, "BLUE_TRANSSEAL"},
    {HOLY_STONE, "HOLY_STONE"},
    {GIFT_POINT, "GIFT_POINT"},
    {CAVE_TICKET, "Cave_Ticket"},
    {CAVE_PIECE, "Cave_Piece"},
    {CAVE_MILEAGE, "CAVE_MILEAGE"},
    {CAVE_STONE, "Cave_Stone"},
    {RETURN_USER_KARMA, "UI_ETC_015"},
};

std::string WeaponOfGrade(int grade, bool standsAlone) {
    const std::string name = UIText(Global::UI::Data().GradeInfo().At(grade).text);
    // A grade that stands alone is its own full name; the others are set into a phrase for pets or
    // for weapons.
    if (standsAlone) return name;
    if (App::Enum::IsPetGrade(grade)) return Text::Format(UIText("UI_GRADE_OUTFIT_TEXT"), name);
    return Text::Format(UIText("UI_GRADE_WEAPON_TEXT", "{0} 등급 무기"), name);
}

}  // namespace

std::string GetRewardNameUIText(REWARD_TYPE type, int index) {
    for (const auto& [kind, key] : NAME_KEYS)
        if (kind == type) return UIText(key);

    switch (type) {
        // ARMS speaks of the weapon's grade alone, whereas WEAPON below gives the name of that
        // very weapon.
        case ARMS: return GetWeaponGradeName(Table::Reader().Arms[index].RealGrade());
        case CHARACTER:
        case HELPER: return Global::UI::Data().Unit()[index]->Desc().Name;
        case SHOP_BUFF: return Table::Reader().Shop[index].Name();
        case COSTUME: return Table::Reader().Costume[index].Name();
        case WEAPON: return Table::Reader().Arms[index].Name();
        case ARMS_BOX: return Table::GenData().ArmsBoxDesc[index].Name();
        default: return {};
    }
}

std::optional<std::string> GetEventCoinNameUIText(int assetId) {
    const auto row = Table::Reader().EventCoinDesc.Find(assetId);
    return row ? std::optional(UIText(row.Name())) : std::nullopt;
}

std::string OneLine(const std::string& name) {
    // Japanese is written without spaces between words, so its lines are joined directly.
    return Text::Join(Text::Split(name, '\n'), Global::Info().Language == "JP" ? "" : " ");
}

std::string GetWeaponGradeName(int grade) {
    return WeaponOfGrade(grade, grade == WEAPON_GRADE::Holy);
}

REWARD_TYPE GetRewardTypeByArmsBoxData(const TBL::Data::CArmsBox& boxRow) {
    switch (const auto type = static_cast<REWARD_TYPE>(boxRow.EventType())) {
        case ARMS_TOTAL: return ARMS;
        case ARMS_BOX: return ARMS_BOX;
        case PET_FOOD_COMMON:
        case CHANGE_DRUG:
        case PET_EGG:
        case PET_EGG_POTION:
        case GUILD_SKILL_POINT_FROM_MISSION: return INVALID;
        // The range test relies on the order of the enumerators: a new kind of reward must lie
        // between STONE and CAVE_STONE to be let through, or get a case of its own.
        default: return type >= STONE && type <= CAVE_STONE ? type : INVALID;
    }
}

std::string GetNameByArmsBoxData(const TBL::Data::CArmsBox& boxRow) {
    const REWARD_TYPE type = GetRewardTypeByArmsBoxData(boxRow);
    const int rarity = boxRow.Rarity();
    // Rarity has two meanings: for weapons it is the grade, for an inner box the id of that box.
    // Other kinds take their index from the first class type.
    if (type == ARMS) return WeaponOfGrade(rarity, rarity == WEAPON_GRADE::Holy || rarity == WEAPON_GRADE::Treasure);
    return GetRewardNameUIText(type, type == ARMS_BOX ? rarity : boxRow.ClassType(0));
}

int CountThingsInBox(int box) {
    const auto* rows = Table::GenData().ArmBox.GetBox(box);
    if (!rows) return 0;
    int drawn = 0, certain = 0, inner = 0;
    for (const TBL::Data::CArmsBox& row : *rows) {
        // The highest total counts, not the sum: three rows that each say 10 still mean 10 draws.
        // With one certain weapon outside the draws the box gives 11.
        drawn = std::max(drawn, row.RewardCountTotal());
        if (row.Ratio() != Table::Ganerate::CERTAIN) continue;
        if (row.EventType() == static_cast<int>(ARMS_BOX))
            inner += row.RewardCountMax() * std::max(1, CountThingsInBox(row.Rarity()));
        else if (row.EventType() == static_cast<int>(ARMS) && row.RewardCountTotal() == 0)
            certain += row.RewardCountMax();
    }
    // Certain weapons count only beside a known number of draws; without one, just the inner boxes
    // remain.
    return (drawn > 0 ? drawn + certain : 0) + inner;
}

std::string GetProbByArmsBoxData(const TBL::Data::CArmsBox& boxRow) {
    // Ratio is in ten-thousandths: 250 becomes 2.5, and whatever exceeds 10000 is shown as 100.
    return Text::Format("{0:0.##}", std::min(boxRow.Ratio() / 10000.f * 100, 100.f));
}

}  // namespace Util
