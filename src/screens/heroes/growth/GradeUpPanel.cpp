/*
 * Shows what the next grade of a hero or the helper brings and costs, and asks the server for it.
 * Reload draws the values and the buttons from the unit as it is now, and the GradeStep made from
 * that unit decides which button appears. After a successful answer the new grade is stored first,
 * then OnGradeUp shows the result over the panel and redraws it for the following step. While the
 * result is visible, upgrading and closing by the panel's buttons are blocked.
 */
#include "screens/heroes/growth/GradeUpPanel.h"

#include "battle/managers/Battle.h"
#include "core/links/Application.h"
#include "engine/base/Text.h"
#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/effect/Effect.h"
#include "engine/motion/tween/Tween.h"
#include "model/units/Growth.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/operations/Characters.h"
#include "net/operations/Reports.h"
#include "screens/party/HeroFaces.h"
#include "tables/Manager.h"
#include "tables/Tables.h"
#include "tables/rows/CActive.h"
#include "tables/rows/CPassive.h"
#include "tables/rows/CStandby.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Icons.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/EventScreens.h"
#include "ui/panels/links/StageScreens.h"
#include "ui/views/Data.h"
#include "ui/views/GradeStep.h"
#include "ui/views/Unit.h"
#include "ui/widgets/ZYUISoundPlay.h"

DESCRIBE(GradeUpPanel) {
    FIELD(resultGroup, buttonUpgrade, buttonUpgradeDisabled, buttonClose, buttonUpgrade_Over);
    FIELD(buttonUpgradeDisabled_Over, characterImage, labelName, labelPrevLevel, labelNextLevel, labelPrevAtk);
    FIELD(labelNextAtk, labelPrevDef, labelNextDef, labelPrevHp, labelNextHp, labelGuideUpgradeDisabled);
    FIELD(labelGuideUpgradeDisabledOver, labelExpCost, labelExpCostDisabled, labelExpCost_Over);
    FIELD(labelExpCostDisabled_Over, labelExpTransCost_Over, labelExpTransCostDisabled_Over, sprExpTransCostIcon);
    FIELD(sprExpTransCostDisableIcon, arrowTweens, skillHint);
    FIELD(heroValues, helperHint);
    CLICK(buttonUpgrade, ClickUpgradeBtn);
    CLICK(buttonUpgrade_Over, ClickUpgradeBtn);
    CLICK(buttonUpgradeDisabled_Over, ClickAbuseBtn);
    CLICK(buttonClose, OnClikcButtonClose);
}

namespace {

using App::Enum::UI_PANEL;
using App::Net::AbuseAdd;
using App::Net::Ask;
using App::Net::PcGradeUp;
using App::UI::GradeStep;
using Global::Data::User;
using Global::UI::ViewOf;

// Looks for a skill of this unit that opens above the given grade, in the active, passive and
// standby tables. The comparison is strict: at grade 4 a skill opening at 4 no longer counts, one
// opening at 5 does.
bool HasSkillAhead(int unit, int grade) {
    const auto isIn = [&](const auto& skills) {
        for (const auto [id, skill] : skills)
            if (skill.CharIdx() == unit && skill.OpenGrade() > grade) return true;
        return false;
    };
    const auto& tables = Table::Reader();
    return isIn(tables.Active) || isIn(tables.Passive) || isIn(tables.Standby);
}

}  // namespace

// The effect is made once and hangs under the result group's node, so it is hidden along with it;
// OnGradeUp only replays it.
void GradeUpPanel::OnCreate() {
    constexpr float EFFECT_SCALE = 2;
    effect = Instantiate("Effects/UI/eff_UI_weaponup", resultGroup->GetNode());
    effect->SetLocalScale(Vec3::One() * EFFECT_SCALE);
}

// The unit index is set before Reload, which looks everything up by it. Hiding the result matters
// too, as a result left visible from an earlier opening would block the buttons.
void GradeUpPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    charIdx = data.Get<Opening>(0).unit;
    isReported = false;
    resultGroup->GetNode()->SetActive(false);
    Reload();
    for (const Ref<Tween>& tween : arrowTweens) tween->Restart();
}

void GradeUpPanel::Reload() {
    SetCharInfo();
    SetUpgardeBtn();
}

// Both arguments are ignored: the panel redraws its own unit whichever one has changed. The
// buttons are left as they are.
void GradeUpPanel::UpdateCharInfo(int, bool) {
    SetCharInfo();
}

void GradeUpPanel::SetCharInfo() {
    const Ref<App::UI::Unit> unit = ViewOf(charIdx);
    labelName->SetText(unit->Desc().Name);
    HeroFaces::ShowLarge(*characterImage, HeroFaces::IconOf(charIdx));

    const int highest = Table::ConstInt("CHAR_MAX_GRADE");
    // Fills one column, for the present or the next grade. If the highest grade is 6 and the unit
    // has 6, the first column shows 6 with its values, and the second shows dashes.
    const auto show = [&](int grade, Label& level, Label& attack, Label& defence, Label& health) {
        level.SetText(grade > highest ? "-" : Text::Of(grade));
        App::Game::GameMode& mode = *Global::Manager::Battle().Now();
        // The value comes as a function, so the game mode is not asked for a helper or for a grade
        // beyond the highest, where only a dash is shown.
        const auto text = [&](auto valueOf) {
            return unit->isHelper || grade > highest ? "     -" : valueOf().ToDisplay(true, true);
        };
        attack.SetText(text([&] { return mode.ATK(*unit->Base(), 1, grade); }));
        defence.SetText(text([&] { return mode.DEF(*unit->Base(), 1, grade); }));
        health.SetText(text([&] { return mode.MaxHP(*unit->Base(), 1, grade); }));
    };
    const bool hasSkillAhead = HasSkillAhead(charIdx, unit->Grade());
    skillHint->SetActive(!unit->isHelper && hasSkillAhead);
    helperHint->GetNode()->SetActive(unit->isHelper);
    // The helper has no attack, defence or health to compare, so its hint tells whether a skill
    // still lies ahead.
    helperHint->SetKey(hasSkillAhead ? "UI_INFO_GRADE_HINT" : "UI_INFO_GRADE_NO_SKILL");
    for (const Ref<Node>& part : heroValues) part->SetActive(!unit->isHelper);
    show(unit->Grade(), *labelPrevLevel, *labelPrevAtk, *labelPrevDef, *labelPrevHp);
    show(unit->Grade() + 1, *labelNextLevel, *labelNextAtk, *labelNextDef, *labelNextHp);
}

void GradeUpPanel::SetUpgardeBtn() {
    const GradeStep next(*ViewOf(charIdx));
    // The game info panel, if there is one, is brought up to date along with the buttons.
    if (auto* info = Global::UI::Panel().As<App::UI::IGameInfoPanel>(UI_PANEL::GAME_INFO_PANEL))
        info->CharInfoUpdateAsset();

    // Two yes-or-no answers, whether the step takes seals and whether it is possible, pick exactly
    // one of the four buttons. Changing one condition alone could show two buttons or none.
    buttonUpgrade->SetActive(!next.takesSeals && next.IsPossible());
    buttonUpgradeDisabled->SetActive(!next.takesSeals && !next.IsPossible());
    buttonUpgrade_Over->SetActive(next.takesSeals && next.IsPossible());
    buttonUpgradeDisabled_Over->SetActive(next.takesSeals && !next.IsPossible());

    // The texts are written to the hidden buttons too, so which one is visible doesn't matter
    // here.
    for (const auto& label : {labelExpCost, labelExpCostDisabled, labelExpCost_Over, labelExpCostDisabled_Over})
        label->SetText(next.KarmaText());
    for (const auto& label : {labelExpTransCost_Over, labelExpTransCostDisabled_Over}) label->SetText(next.SealText());
    for (const auto& icon : {sprExpTransCostIcon, sprExpTransCostDisableIcon})
        icon->SetSpriteName(Util::GetAssetTypeIconName(next.seal));
    for (const auto& label : {labelGuideUpgradeDisabled, labelGuideUpgradeDisabledOver})
        label->SetText(Util::UIText(next.obstacle));
}

// The step is worked out again at the click, since the unit or the player's assets may have
// changed after the button was drawn. The sound is applied before the check for possibility, so it
// also answers a click that sends nothing.
void GradeUpPanel::ClickUpgradeBtn(const Ref<Node>& button) {
    const GradeStep next(*ViewOf(charIdx));
    if (IsResultShown() || IsClosing()) return;
    if (const auto sound = button->Get<ZYUISoundPlay>()) sound->OnApply();
    if (!next.IsPossible()) return;
    Core::Application::Inst().TellAll();
    const bool isHelper = ViewOf(charIdx)->isHelper;
    // The unit index is captured by value, because the grade must be stored even if the panel is
    // gone when the answer arrives. Only the result display needs the panel.
    Ask<PcGradeUp>(Make<PcGradeUp::Req>(charIdx, next.grade, isHelper),
                   [self = Lease(this), idx = charIdx](const PcGradeUp::Ack& ack) {
                       App::Data::TakeGrade(idx, ack);
                       if (self) self->OnGradeUp();
                   },
                   {.covered = true});
}

// TakeGrade has already run, so the unit carries its new grade. After a step from 4 to 5, grade is
// 5, and the share check and the result get 4 as the old one.
void GradeUpPanel::OnGradeUp() {
    const int grade = ViewOf(charIdx)->Grade();
    App::UI::Panel& panels = Global::UI::Panel();
    if (panels.CheckFacebook(App::UI::ShareOpening::GRADE, grade - 1, grade))
        panels.ShowPanel(App::UI::ShareOpening{.hero = charIdx, .grade = grade});
    resultGroup->Init(charIdx, grade - 1);
    Effect::PlayAll(effect);
    // The panel under the result is redrawn now, so it shows the following step once the result is
    // closed.
    Reload();
}

// Nobody gets here by playing: the button is off, though the tables still price the grade and the player can pay it.
void GradeUpPanel::ClickAbuseBtn() {
    constexpr int BEYOND_THE_HIGHEST_GRADE = 10;
    const GradeStep next(*ViewOf(charIdx));
    if (IsResultShown() || isReported || !next.isBeyondTheEnd || !next.IsCovered()) return;
    // Set before the request goes out, so repeated clicks send one report for each opening of the
    // panel.
    isReported = true;
    Ask<AbuseAdd>(Make<AbuseAdd::Req>(BEYOND_THE_HIGHEST_GRADE), nullptr, {.covered = true, .mayGetLost = true});
}

void GradeUpPanel::OnClikcButtonClose() {
    if (!IsResultShown()) EndPanel();
}
