/*
 * Fills one row with a thing from a box and later lets it jump out. Init clears what the row
 * showed before, then ShowWeapon fills the card, or ShowThing the picture, name and number, while
 * ShowLight leaves at most one glow burning. Init also stores the reward and whether it is rare,
 * and Reveal picks its sound and pitch from these, so Init has to come first.
 */
#include "screens/rewards/boxes/OpenBoxGoodsItem.h"

#include "core/enums/REWARD_TYPE.h"
#include "core/enums/WEAPON_GRADE.h"
#include "core/numbers/BigInteger.h"
#include "core/settings/GameOption.h"
#include "engine/audio/Audio.h"
#include "engine/base/Text.h"
#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/TweenKinds.h"
#include "model/user/User.h"
#include "screens/party/HeroFaces.h"
#include "screens/weapons/list/WeaponItem.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CCostume.h"
#include "tables/rows/CShop.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Icons.h"
#include "ui/helpers/RewardNames.h"
#include "ui/widgets/ZYUIPartclePlay.h"

DESCRIBE(OpenBoxGoodsItem) {
    FIELD(labelTitle, labelCount, iconCharacter, iconAsset, iconBuff, basicItem, effects, weaponItem, labelFirst);
    FIELD(soundNormal, soundRare);
}

namespace {

using enum App::Enum::REWARD_TYPE;
using App::Enum::REWARD_TYPE;
using App::Enum::WEAPON_GRADE;

constexpr const char* REWARD_NAME = "*";  // the kind's own, in place of a text key
constexpr int WINGED_ARTIFACT = 15;       // a grade of guild weapons

// How a number is written after the "x": BRIEF goes through BigInteger's display form, PLAIN
// through Text::Of, and NONE leaves the label empty.
enum class Count { NONE, BRIEF, PLAIN };

// How the kinds from `first` to `last` are shown. Any other kind has no picture, name or number.
struct Look {
    REWARD_TYPE first, last;
    bool hasIcon;
    const char* name;
    Count count;
};

// A range is matched by the numeric order of the enum, ends included. A kind that is added to the
// enum between MISSION_BOX_TICKET and MISSION_COIN therefore takes on that entry's look without a
// change here. Where ranges overlap, the upper entry wins.
constexpr Look LOOKS[] = {
    {STONE, STONE, true, "UI_ETC_056", Count::BRIEF},
    {DIAMOND, DIAMOND, true, "UI_ETC_057", Count::PLAIN},
    {GOLD, GOLD, true, "UI_ETC_043", Count::BRIEF},
    {DUNGEON_TICKET, DUNGEON_TICKET, true, "UI_ETC_078", Count::PLAIN},
    {PVP_TICKET, PVP_TICKET, true, "UI_ETC_182", Count::PLAIN},
    {PVP_COIN, PVP_COIN, true, "UI_ETC_181", Count::BRIEF},
    {RAID_POINT, RAID_POINT, true, "UI_ETC_222", Count::BRIEF},
    {GOODNIGHT_TICKET, GOODNIGHT_TICKET, true, REWARD_NAME, Count::PLAIN},
    {WEAPON_TRANS_TICKET, WEAPON_TRANS_TICKET, true, "UI_ETC_236", Count::PLAIN},
    {REBORN_TICKET, REBORN_TICKET, true, "UI_ETC_281", Count::PLAIN},
    {MAP_TICKET, MAP_TICKET, true, "UI_Fuel", Count::PLAIN},
    {PET_FOOD_COMMON, PET_FOOD_COMMON, false, "UI_Pet_Food", Count::NONE},
    {PET_EGG_POTION, PET_EGG_POTION, false, "UI_Egg_Potion_Name", Count::NONE},
    {REBORN_KARMA_X10_BUFF_ITEM, REBORN_KARMA_X10_BUFF_ITEM, true, "UI_Event_43", Count::PLAIN},
    {MISSION_BOX_TICKET, MISSION_COIN, true, REWARD_NAME, Count::BRIEF},
    {MISSION_RESET_TICKET, DRAGON_FOOD_1, true, REWARD_NAME, Count::BRIEF},
    {MINE_TICKET, CAVE_PIECE, true, REWARD_NAME, Count::PLAIN},
    {FREE_DIAMOND, FREE_DIAMOND, true, "UI_ETC_057", Count::PLAIN},
    {CAVE_MILEAGE, CAVE_STONE, true, REWARD_NAME, Count::PLAIN},
};

std::string CountText(Count form, int count) {
    if (form == Count::NONE) return {};
    return "x" + (form == Count::BRIEF ? BigInteger(count).ToDisplay(false) : Text::Of(count));
}

// Legendary over a box gives "Effects/UI/eff_item_legendary", and elsewhere the same path with a
// "2" at its end. A grade without a light gives an empty path, which ShowLight takes as "all off".
std::string LightOf(int grade, bool isBox) {
    const char* light = nullptr;
    if (grade == WEAPON_GRADE::Legendary) light = "legendary";
    if (grade == WEAPON_GRADE::Artifact || grade == WINGED_ARTIFACT) light = "artifact";
    if (grade == WEAPON_GRADE::Holy || grade == WEAPON_GRADE::Treasure) light = "holy";
    return light ? Text::Format("Effects/UI/eff_item_{0}{1}", light, isBox ? "" : "2") : "";
}

// Each prize sounds a step higher than the one before, over two octaves.
float PitchOf(int prize) {
    // Twelve semitones double the pitch: prize 4 is 9 semitones up, 2^(9/12) or about 1.68 times
    // the speed. From prize 10 on it stays at 24 semitones, four times. The -1 of a row without a
    // reward is clamped to 0 and sounds at the plain pitch.
    constexpr int STEPS[] = {0, 2, 4, 7, 9, 12, 14, 16, 19, 21, 24};  // in semitones
    return std::exp2(static_cast<float>(STEPS[std::clamp(prize, 0, 10)]) / 12);
}

}  // namespace

void OpenBoxGoodsItem::OnCreate() {
    partclePlay = Make<ZYUIPartclePlay>(effects, "Effects/UI/eff_box_open");
    partclePlay->Stop();
}

void OpenBoxGoodsItem::Init(const BoxGoods& goods, bool isBox) {
    reward = goods;
    // The row may have held another thing before. The three icons and the "first" badge go off
    // here because the Show methods below switch on just what they need.
    isRare = false;
    labelFirst->GetNode()->Parent()->SetActive(false);
    for (const Ref<Sprite>& icon : {iconCharacter, iconAsset, iconBuff}) icon->GetNode()->SetActive(false);
    const bool isWeapon = goods.type == static_cast<int>(ARMS);
    weaponItem->GetNode()->SetActive(isWeapon);
    basicItem->SetActive(!isWeapon);
    if (isWeapon) return ShowWeapon(goods, isBox);
    // An empty path matches no key in the lights, so a glow left over from a weapon goes out.
    ShowLight({});
    ShowThing(goods);
}

void OpenBoxGoodsItem::ShowWeapon(const BoxGoods& goods, bool isBox) {
    const auto arms = Table::Reader().Arms.Find(goods.value);
    // A weapon that is not in the table counts as grade 0 and gets an empty title below, so
    // neither read touches a missing row.
    const int grade = arms ? App::Enum::PlainGrade(arms.Grade()) : 0;
    // The grade is padded to three digits in the text key: grade 3 asks for "UI_ArmGradeName_003".
    if (goods.isFirst)
        labelFirst->SetText(
            Text::Format(Util::UIText("UI_BOX_FIRST"), Util::UIText(Text::Format("UI_ArmGradeName_{0:000}", grade))));
    labelFirst->GetNode()->Parent()->SetActive(goods.isFirst);
    // A weapon that is new to the player is rare at any grade. One already known has to be above
    // Legendary; Legendary itself still gets the normal sound.
    isRare = goods.isFirst || grade > WEAPON_GRADE::Legendary;
    weaponItem->SetBoxOpenInfo(goods.value);
    ShowLight(LightOf(grade, isBox));
    labelTitle->SetText(arms ? arms.Name() : "");
    labelCount->SetText(CountText(Count::PLAIN, goods.count));
}

void OpenBoxGoodsItem::ShowThing(const BoxGoods& goods) {
    const auto type = static_cast<REWARD_TYPE>(goods.type);
    // Both labels are set at the end in every case, so a kind that no branch knows, or a row
    // missing from its table, wipes the previous thing's text instead of keeping it.
    std::string name, count;
    if (type == SHOP_BUFF) {
        iconBuff->GetNode()->SetActive(true);
        if (const auto buff = Table::Reader().Shop.Find(goods.value)) name = buff.Name();
    } else if (type == COSTUME) {
        // A costume is shown as one piece, whatever goods.count says.
        count = "x1";
        if (const auto costume = Table::Reader().Costume.Find(goods.value)) {
            name = costume.Name();
            HeroFaces::ShowCommon(*iconCharacter, costume.CharacterIcon());
            iconCharacter->GetNode()->SetActive(true);
        }
    } else if (type == ARMS_BOX) {
        count = CountText(Count::PLAIN, goods.count);
        if (const auto box = Table::GenData().ArmsBoxDesc[goods.value]) {
            name = box.Name();
            iconAsset->SetSpriteName(box.IconSprite());
            iconAsset->GetNode()->SetActive(true);
        }
    } else if (const auto* look = std::ranges::find_if(
                   LOOKS, [&](const Look& each) { return each.first <= type && type <= each.last; });
               look != std::end(LOOKS)) {
        // This compares pointers, not text. It works because the entries were written with
        // REWARD_NAME itself; a separate "*" literal in the table need not match.
        name = look->name == REWARD_NAME ? Util::GetRewardNameUIText(type) : Util::UIText(look->name);
        count = CountText(look->count, goods.count);
        iconAsset->GetNode()->SetActive(look->hasIcon);
        if (look->hasIcon) iconAsset->SetSpriteName(Util::GetRewardTypeShopIconName(type));
    }
    labelTitle->SetText(name);
    labelCount->SetText(count);
}

void OpenBoxGoodsItem::ShowLight(const std::string& path) {
    // Each light is made once for the row and then kept for reuse. If none could be made, the
    // entry stays null, the loop below skips it, and the next call for that path tries again.
    if (!path.empty() && !lights[path]) lights[path] = Instantiate(path, effects);
    for (const auto& [each, light] : lights)
        if (light) light->SetActive(each == path);
}

Wait OpenBoxGoodsItem::Reveal() {
    GetNode()->SetActive(true);
    partclePlay->Play();
    // The rare sound keeps its own pitch; just the normal one climbs with the reward's index.
    GameOption::PlayEffect(Audio::Clip(isRare ? soundRare : soundNormal), 1, isRare ? 1 : PitchOf(Idx()));
    const auto jump = GetNode()->Get<ScaleTween>();
    jump->Restart();
    // The tween's delay counts as well as its run: 0.1 and 0.3 seconds make a wait of 0.4.
    return Wait::Seconds(jump->delay + jump->duration);
}
