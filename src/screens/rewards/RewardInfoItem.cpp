/*
 * Turns won rewards into rows with a picture, a name and a count. ShowAll makes the rows, fills
 * each through SetData and starts its entrance with a delay that grows down the list. Pictures and
 * names branch on the reward's kind, and the reward's value is then the id to look up for that
 * kind. Both lookups run inside a Guard, apart from each other, so that trouble with one does not
 * take the other along. NameAndCount needs no row and serves for plain text too.
 */
#include "screens/rewards/RewardInfoItem.h"

#include "core/enums/HELPER.h"
#include "core/enums/REWARD_TYPE.h"
#include "core/enums/WEAPON_GRADE.h"
#include "core/numbers/BigInteger.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/Tween.h"
#include "engine/motion/tween/Tweens.h"
#include "engine/widgets/ScrollView.h"
#include "model/rules/Weapons.h"
#include "screens/party/HeroFaces.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "tables/rows/CArms.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/CharacterIcons.h"
#include "ui/helpers/Icons.h"
#include "ui/helpers/RewardNames.h"
#include "ui/widgets/Rows.h"

DESCRIBE(RewardInfoItem) {
    FIELD(icon, weapon, charIcon, boxIcon, label, shine);
}

namespace {

using enum App::Enum::REWARD_TYPE;
using App::Enum::REWARD_TYPE;
using App::Net::RewardItem;

// Used twice: it caps the entrance delay, and it decides whether the rows are centred or scroll.
constexpr size_t ROWS_IN_VIEW = 5;
// They drop in one after the other, the first once its window stands.
constexpr float FIRST_ROW_AFTER = 0.15f, ROW_AFTER_ROW = 0.11f;

// The crest of a weapon's grade; 0 for a grade without one.
int CrestOf(const TBL::Data::CArms& weapon) {
    const int grade = App::Enum::PlainGrade(weapon.RealGrade());
    // Plain grades 1 to 8, 15 and 18 have a crest. A weapon of grade 9 yields 0, and its name then
    // goes without the grade in brackets.
    return grade <= 8 || grade == 15 || grade == 18 ? grade : 0;
}

// Heroes count as great, and so do weapons from Epic up. This runs outside any guard, so it uses
// Find and takes a weapon that the table lacks for an ordinary one.
bool IsGreat(const RewardItem& reward) {
    if (reward.type == static_cast<int>(CHARACTER)) return true;
    if (reward.type != static_cast<int>(ARMS)) return false;
    const auto weapon = Table::Reader().Arms.Find(reward.value);
    return weapon && App::Enum::PlainGrade(weapon.RealGrade()) >= App::Enum::WEAPON_GRADE::Epic;
}

std::string PortraitOfOwner(const TBL::Data::CArms& weapon) {
    const int owner = App::Data::OwnerOf(weapon);
    // The empty name makes ShowPortrait leave the portrait hidden.
    if (owner == 0) return {};
    const bool isHelpers = weapon.Type() == App::Enum::HELPER::UNIT_TYPE;
    return isHelpers ? Util::GetHelperIconOnly(owner) : Util::GetCharacterIconOnly(owner);
}

std::string NameOf(const RewardItem& reward) {
    const auto type = static_cast<REWARD_TYPE>(reward.type);
    // Event coins have a name lookup of their own, which may find nothing; the name is then empty.
    if (type >= EVENT_COIN_1 && type <= EVENT_COIN_11) return Util::GetEventCoinNameUIText(reward.type).value_or("");
    if (type == GUILD_SKILL_POINT_FROM_MISSION) return Util::UIText("GUILD_SKILL_POINT_FROM_MISSION");
    if (type != ARMS) return Util::GetRewardNameUIText(type, reward.value);
    const TBL::Data::CArms weapon = Table::Reader().Arms[reward.value];
    const int crest = CrestOf(weapon);
    if (crest == 0) return weapon.Name();
    // The crest is padded to three digits to form the text's key, so 5 asks for
    // UI_ArmGradeName_005.
    return Text::Format("[{0}]{1}", Util::UIText(Text::Format("UI_ArmGradeName_{0:000}", crest)), weapon.Name());
}

std::string CountOf(const RewardItem& reward) {
    // This karma can come as text in _result, which is parsed as a BigInteger and so may exceed
    // what the int count can hold. Without that text the count is shown.
    if (reward.type != static_cast<int>(RETURN_USER_KARMA) || !reward._result) return Text::Of(reward.count, "N0");
    return BigInteger(*reward._result).ToDisplay(false);
}

}  // namespace

std::string RewardInfoItem::NameAndCount(const RewardItem& reward) {
    std::string name;
    // The name starts out empty and the count is added outside the guard, so the count is shown
    // even when the name is not found.
    Guard("the name of a reward", [&] { name = NameOf(reward); });
    return Text::Format("{0} x {1}", name, CountOf(reward));
}

void RewardInfoItem::ShowAll(const App::Net::RewardList& rewards, const Ref<Node>& table, ScrollView& view,
                             const char* pattern) {
    const auto rows = Rows<RewardInfoItem>(table, Template::Find(pattern), rewards.size());
    for (size_t i = 0; i < rows.size(); ++i) {
        rows[i]->SetData(*rewards[i]);
        // The first row waits 0.15 s and the third 0.37 s. From the sixth on, the index is capped
        // at 5 and all wait 0.70 s, so that a long list does not hold up its end.
        rows[i]->DropIn(FIRST_ROW_AFTER + ROW_AFTER_ROW * static_cast<float>(std::min(i, ROWS_IN_VIEW)),
                        IsGreat(*rewards[i]));
    }
    // Five rows are centred, six start at the top. The pivot has to be chosen before the position
    // is reset.
    view.contentPivot = rows.size() > ROWS_IN_VIEW ? Anchor::TOP : Anchor::CENTRE;
    view.ResetPosition();
}

// What the tables lack was won all the same, and leaves out only its picture or name.
void RewardInfoItem::SetData(const RewardItem& reward) {
    Guard("the picture of a reward", [&] { SetIcon(reward); });
    label->SetText("[-]" + NameAndCount(reward));
}

void RewardInfoItem::DropIn(float delay, bool isGreat) {
    for (const Ref<Tween>& tween : GetNode()->GetAllBelow<Tween>()) {
        // Tweens that are not started by code are left alone.
        if (tween->play != TweenPlay::CODE) continue;
        tween->delay = delay;
        tween->Restart();
    }
    // Hidden first, as the row may have shone for an earlier reward; the shine then starts with
    // the same delay as the drop.
    shine->SetActive(false);
    if (isGreat) Tweens::Later(Lease(this), delay, Action(this, [this] { shine->SetActive(true); }));
}

void RewardInfoItem::SetIcon(const RewardItem& reward) {
    const auto type = static_cast<REWARD_TYPE>(reward.type);
    // Heroes and boxes do without the common icon at first; the branch for boxes may switch it on
    // again.
    icon->GetNode()->SetActive(type != CHARACTER && type != ARMS_BOX);
    boxIcon->GetNode()->SetActive(false);
    charIcon->GetNode()->SetActive(false);
    weapon->GetNode()->SetActive(false);

    if (type == ARMS) {
        const TBL::Data::CArms row = Table::Reader().Arms[reward.value];
        if (const int crest = CrestOf(row)) icon->SetSpriteName(Util::GetRewardTypeCommonIconName(ARMS, crest));
        weapon->SetSprite("Atlas/Common/" + row.AtlasName(), row.ArmIcon());
        weapon->GetNode()->SetActive(true);
        ShowPortrait(PortraitOfOwner(row));
    } else if (type == CHARACTER) {
        ShowPortrait(Util::GetCharacterIconOnly(reward.value));
    } else if (type == ARMS_BOX) {
        const std::string box = Table::GenData().ArmsBoxDesc[reward.value].SmallIconSprite();
        // The box's own sprite is used if its atlas holds the picture, otherwise the common icon
        // stands in. Whichever it is has to be switched on, since both were hidden above.
        const Ref<Sprite>& shown = boxIcon->AtlasHolds(box) ? boxIcon : icon;
        shown->SetSpriteName(box);
        shown->GetNode()->SetActive(true);
    } else {
        const std::string plain =
            type == SHOP_BUFF ? Util::GetRewardTypeShopIconName(type, reward.value) : Util::GetRewardTypeIconName(type);
        // A kind without an icon name gets a general reward icon, so the row does not keep the
        // picture of an earlier reward.
        icon->SetSpriteName(plain.empty() ? "icon_reward_01" : plain);
    }
}

void RewardInfoItem::ShowPortrait(const std::string& name) {
    if (name.empty()) return;
    HeroFaces::ShowSmall(*charIcon, name);
    charIcon->GetNode()->SetActive(true);
}
