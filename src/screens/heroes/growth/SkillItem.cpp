/*
 * Draws one skill card and raises the skill when its button is clicked. Init stores the skill and
 * SetData draws the whole card from it, ending with SetLevelBtn, which can also be called alone
 * when just the price has to be drawn again. A click that raises the skill runs SetData once more,
 * refreshes the hero's panel and plays the effect. The skill is empty until Init, and the other
 * methods read it without a test, so Init has to come first.
 */
#include "screens/heroes/growth/SkillItem.h"

#include "core/settings/CInfo.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/Tween.h"
#include "model/units/Growth.h"
#include "screens/weapons/upgrade/WeaponUpPanel.h"
#include "tables/rows/CActive.h"
#include "tables/rows/CArms.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Icons.h"
#include "ui/helpers/MythicWeaponUtil.h"
#include "ui/helpers/SkillText.h"
#include "ui/helpers/WordStyle.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/ZYUIPartclePlay.h"
#include "ui/widgets/ZYUISoundPlay.h"

DESCRIBE(SkillItem) {
    FIELD(tweenStandard, tweenPassive, tweenActive, goActiveGrp, goPassiveGrp, goStandbyGrp, goEffect, grpLevel);
    FIELD(grpLevelOver, grpMaster, grpActiveState, grpNeedState, grpNeedLevel, grpActiveStateOver, grpNeedStateOver);
    FIELD(grpNeedLevelOver, grpPhysical, grpMagical, labelSkillName, labelSkillActiveDesc, labelSkillPassiveDesc);
    FIELD(labelCost, labelCostOver, labelActive, labelPassive, labelStand, labelLackLv, labelLackLvOver, spActive);
    FIELD(spPassive, spStand, labelNeedState, labelNeedStateOver, labelTransSeal, sprTransSeal, sprTransSealLackLv);
    FIELD(sprTransSealLackCost, spMythicWp, goWeaponDetail);
    CLICK(grpActiveState, ClickLevelUpBtn);
    CLICK(grpActiveStateOver, ClickLevelUpBtn);
    CLICK(goWeaponDetail, ClickWeaponDetail);
}

namespace {

using App::Enum::SKILL_KIND;

}  // namespace

void SkillItem::OnCreate() {
    const std::string& language = Global::Info().Language;
    // The font follows the language once, at creation; a later change of language does not reach a
    // card that already exists.
    for (const Ref<Label>& level : {labelActive, labelPassive, labelStand})
        level->SetFont(language == "TH" ? "Font/NotoSansThaiBold" : "Font/Headline");
    for (const Ref<Label>& text : {labelSkillActiveDesc, labelSkillPassiveDesc})
        text->SetFontSize(language == "EN" ? 17 : 18);
}

// The card holds its own Skill object, so it does not depend on the caller's list staying alive.
void SkillItem::Init(const App::UI::Skill& shown) {
    skill = shown;
    SetData();
}

void SkillItem::SetData() {
    const bool isActive = skill->skillType == SKILL_KIND::ACTIVE;
    // A replaced skill is an active one with a mythicIdx above 0. It takes its name and its icon
    // from the row of that index, while the kind and the cost are still read from the skill
    // itself.
    const std::string name = IsReplaced() ? Table::Reader().Active[skill->mythicIdx].Name() : skill->name;
    labelSkillName->SetText(name);
    // Both descriptions are switched each time, because the card may have shown a skill of another
    // kind before.
    labelSkillActiveDesc->GetNode()->SetActive(isActive);
    labelSkillPassiveDesc->GetNode()->SetActive(!isActive);
    (isActive ? labelSkillActiveDesc : labelSkillPassiveDesc)->SetText(SkillText::Of(*skill));
    ShowKind();
    ShowWeapon();
    SetLevelBtn();
}

// Levels below 0 and level 0 have texts of their own, also for a replaced skill. Above 0 a
// replaced skill shows the level of its weapon: with an own level of 3 and a weapon at 40 it reads
// "Lv. 40".
std::string SkillItem::LevelText() const {
    const int level = skill->level();
    if (level < 0) return Util::UIText("UI_Character_012");
    if (level == 0) return Util::UIText("UI_ETC_106");
    return Text::Format("Lv. {0}",
                        IsReplaced() ? MythicWeaponUtil::WeaponLevelOf(skill->charIdx, skill->mythicIdx) : level);
}

void SkillItem::ShowKind() {
    enum { PHYSICAL = 1, MAGICAL = 2 };
    // Only active skills are looked up by their index. Without a row neither mark is shown, and
    // Property is not read.
    const auto row =
        skill->skillType == SKILL_KIND::ACTIVE ? Table::Reader().Active.Find(skill->idx) : TBL::Data::CActive();
    grpPhysical->SetActive(row && row.Property() == PHYSICAL);
    grpMagical->SetActive(row && row.Property() == MAGICAL);

    const std::string icon = IsReplaced() ? Table::Reader().Active[skill->mythicIdx].SkillIcon() : skill->skillIcon;
    // Fills all three headers with the same icon and level but shows just the one whose kind fits
    // the skill. PlayLevelUp later picks its tween by which header is active.
    const auto show = [&](SKILL_KIND kind, const Ref<Node>& header, const Ref<Sprite>& picture,
                          const Ref<Label>& level) {
        header->SetActive(skill->skillType == kind);
        picture->SetSpriteName(icon);
        level->SetText(LevelText());
    };
    show(SKILL_KIND::ACTIVE, goActiveGrp, spActive, labelActive);
    show(SKILL_KIND::PASSIVE, goPassiveGrp, spPassive, labelPassive);
    show(SKILL_KIND::STANDBY, goStandbyGrp, spStand, labelStand);
}

void SkillItem::ShowWeapon() {
    goWeaponDetail->SetActive(IsReplaced());
    // The sprite keeps its old picture here, which does no harm as its group is hidden.
    if (!IsReplaced()) return;
    const auto replacement = MythicWeaponUtil::GetMythicSkill(skill->charIdx, skill->mythicIdx);
    // The way goes from the skill to its replacement and from there to the weapon; if either is
    // not found, the sprite is left as it is.
    const auto weapon = replacement ? Table::Reader().Arms.Find(replacement.ArmsID()) : TBL::Data::CArms();
    if (weapon) spMythicWp->SetSprite("Atlas/Common/" + weapon.AtlasName(), weapon.ArmIcon());
}

// Gives the set of parts that fits the skill, so that SetLevelBtn can fill either set with the
// same lines. Both lists must keep the order of the fields in Price, since they are matched by
// position.
SkillItem::Price SkillItem::PriceParts() const {
    if (skill->isTrans)
        return {grpLevelOver,  grpActiveStateOver, grpNeedStateOver, grpNeedLevelOver,
                labelCostOver, labelNeedStateOver, labelLackLvOver};
    return {grpLevel, grpActiveState, grpNeedState, grpNeedLevel, labelCost, labelNeedState, labelLackLv};
}

// Turns the one obstacle that InTheWay reports into what the card shows. At most one of button,
// lack and gradeLock is active, since each stands for other values of the obstacle.
void SkillItem::SetLevelBtn() {
    using enum App::UI::Skill::Obstacle;
    const Price price = PriceParts();
    const auto obstacle = skill->InTheWay();
    // At the last level grpMaster takes the place of the price; a skill that grows with its weapon
    // shows neither of them.
    const bool hasPrice = obstacle != LAST_LEVEL && obstacle != GROWS_WITH_WEAPON;
    grpMaster->SetActive(obstacle == LAST_LEVEL);
    // Both sets are hidden before one is shown, or a card that changes between the two sorts of
    // skill would show two prices.
    grpLevel->SetActive(false);
    grpLevelOver->SetActive(false);
    price.group->SetActive(hasPrice);
    if (!hasPrice) return;

    price.cost->SetText(skill->cost().ToDisplay(false, true));
    // The seal label is not part of Price. It gets 0 for a skill that is not isTrans, so no number
    // stays behind from an earlier skill.
    labelTransSeal->SetText(Text::Of(skill->isTrans ? skill->transSeal() : 0, "N0"));
    for (const auto& icon : {sprTransSeal, sprTransSealLackLv, sprTransSealLackCost})
        icon->SetSpriteName(Util::GetAssetTypeIconName(App::Data::SealOf(skill->charIdx)));

    // Too little karma and too few seals look alike, with both numbers in the "price-off" style;
    // the text in lackText tells them apart.
    const bool isLacking = obstacle == KARMA || obstacle == SEALS;
    price.button->SetActive(obstacle == NONE);
    price.lack->SetActive(isLacking);
    for (const Ref<Label>& number : {price.cost, labelTransSeal})
        Util::ChangeStyle(number, isLacking ? "price-off" : "price");
    price.gradeLock->SetActive(obstacle == GRADE || obstacle == NOT_LEARNED);
    price.lackText->SetText(Util::UIText(obstacle == SEALS ? "UI_LACK_TRANSSEAL" : "UI_Character_005"));
    // The grade that opens the next step goes into the text, and the wording depends on whether
    // the skill has a level yet. A grade of 0 or less names no grade at all.
    const int grade = skill->openGrade();
    const char* when = skill->level() > 0 ? "UI_SKILL_GROW_NEED_TEXT" : "UI_SKILL_LV_NEED_TEXT";
    price.lockText->SetText(grade > 0 ? Text::Format(Util::UIText(when), grade)
                                      : Util::UIText("UI_ETC_303"));  // a stranger's
}

// Serves the buttons of both sets; the sound is taken from the one that was clicked, and it plays
// even if the skill is then not raised.
void SkillItem::ClickLevelUpBtn(const Ref<Node>& button) {
    if (const auto sound = button->Get<ZYUISoundPlay>()) sound->OnApply();
    const bool isRaised = skill->isTrans ? skill->SkillUpOver(App::Data::SealOf(skill->charIdx)) : skill->SkillUp();
    // When the skill was not raised, the card and the hero's panel stay as they are.
    if (!isRaised) return;
    // SetData asks the same skill object again for its level, cost and obstacle, so the card shows
    // the step after this one.
    SetData();
    Global::UI::Panel().RefreshCharPanelInfo(skill->charIdx, false);
    PlayLevelUp();
}

void SkillItem::PlayLevelUp() {
    constexpr Vec3 IN_THE_MIDDLE{262, 0, 0};
    // The particles are made at the first level-up and used again after that, so a card that is
    // never raised does not load them.
    if (!partclePlaySkillUp)
        partclePlaySkillUp = Make<ZYUIPartclePlay>(goEffect, "Effects/Common/UI/eff_CharDetail_SkillUp");
    partclePlaySkillUp->Play();
    partclePlaySkillUp->SetParticlePosition(IN_THE_MIDDLE);
    (goActiveGrp->IsActive() ? tweenActive : goPassiveGrp->IsActive() ? tweenPassive : tweenStandard)->Restart();
}

// The button for this is active only on a replaced skill, so mythicIdx is above 0 here.
void SkillItem::ClickWeaponDetail() {
    const auto replacement = MythicWeaponUtil::GetMythicSkill(skill->charIdx, skill->mythicIdx);
    Global::UI::Panel().ShowPanel(
        WeaponUpPanel::Opening{.weapon = replacement.ArmsID(), .type = WeaponUpPanel::PanelType::WeaponInfo});
}
