/*
 * Fills the page for one unit and, if one is given, one costume. Init stores the page kind and
 * both ids, and the setters after it read them from the fields, so they have to be stored first. A
 * costume index of 0 or more puts the costume's gifts in place of the battle stats; on the costume
 * page, or with a costume chosen, the party, spirit and grade groups are hidden. SetStatsInfo and
 * UpdateAsset redraw one part for the same unit, while the clicks change the party or the costume,
 * or lead to another panel.
 */
#include "screens/heroes/CharInfo.h"

#include "battle/managers/Battle.h"
#include "core/enums/BATTLE_PET.h"
#include "core/enums/SHOP_PANEL_TYPE.h"
#include "core/links/Refusal.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Touch.h"
#include "model/units/Helper.h"
#include "model/user/User.h"
#include "screens/heroes/HeroStats.h"
#include "screens/heroes/StatLine.h"
#include "screens/heroes/UnitFigure.h"
#include "screens/heroes/costumes/CostumeInfoPanel.h"
#include "screens/heroes/growth/GradeUpPanel.h"
#include "screens/heroes/growth/ReturnKarmaPanel.h"
#include "tables/Tables.h"
#include "tables/rows/CCostume_Ability.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Icons.h"
#include "ui/helpers/Sales.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/views/GradeStep.h"
#include "ui/views/Unit.h"
#include "ui/widgets/ButtonAnimationControl.h"
#include "ui/widgets/Rows.h"
#include "ui/widgets/ZYUISoundPlay.h"

DESCRIBE(CharInfo) {
    FIELD(figure, LBCharName, LBLevel, LBGrade, GOCostumeAlam, labelNoStats);
    FIELD(GOInfoGrid, GOCostumeInfoGrid, labelCostumeTitle, GONoCostumeGrp, LBLevelInfo, LBAtkInfo, LBDefInfo);
    FIELD(LBMDefInfo, LBHpInfo, LBCriInfo, LBCriDInfo, LBAtkSpdInfo, LBMoveSpdInfo, LBHitInfo, LBDodgeInfo);
    FIELD(GOPartyBtnGrp, GOCheckIcon, LBPartyInfo, GOSpiritGrp, GOSpiritBtnGrp);
    FIELD(GOGradeUpGrp, GOActiveBtn, GOInactiveBtn, GOMaxGrp, LBInactiveTitle, LBGradeUpCost, LBInactiveGradeUpCost);
    FIELD(grpSealLine, grpSealLineDisable, LBGradeUpCostOver, LBInactiveGradeUpCostOver, sprSealIcon);
    FIELD(sprSealIconDisable, GOBuyChar, GOBuyTrems, labelBuyTrems, BGBuyTrems, LBBuyTermsInfo);
    FIELD(GOOwnGrp, GOCostumeOnBtn, GOCostumeOffBtn, GOCostumeBuyBtn);
    CLICK(GOPartyBtnGrp, ClickPartyBtn);
    CLICK(GOBuyChar, ClickCharBuyBtn);
    CLICK(GOBuyTrems, ClickCharBuyBtn);
    CLICK(GOActiveBtn, UpdateGrade);
    CLICK(GOSpiritBtnGrp, ClickReturnKarmaBtn);
    CLICK(GOCostumeOnBtn, OnClickCostumeOnButton);
    CLICK(GOCostumeOffBtn, OnClickCostumeOffButton);
    CLICK(GOCostumeBuyBtn, OnClickCostumeBuyButton);
}

namespace {

using App::Enum::BATTLE_PET;
using App::UI::GradeStep;
using Global::Data::User;
using Global::UI::ViewOf;

// Where the parts stand while there is a grade to buy below them, and lower where there is none.
constexpr Vec3 STATS_AT{0, 0, 0}, STATS_LOW{0, -98, 0};
constexpr Vec3 PARTY_AT{112, 44, 0}, PARTY_LOW{112, -24, 0};
constexpr Vec3 TERMS_AT{0, -36, 0}, TERMS_LOW{0, -72, 0};

// An argument of the mode's formulas: without what the stage takes off.
constexpr int ON_ANY_STAGE = 1;

bool IsPartyFull() {
    // The limit is a table constant that is compared as a float. The party is full once its size
    // reaches it: with a limit of 4, a fourth member fills it.
    return static_cast<float>(User().PC().Size()) >= Table::Const("Char_Slot_Travel");
}

// The helper and the battle pets come along always.
bool IsAlwaysAlong(const App::UI::Unit& unit) {
    // There may be no helper at all, so the pointer is tested before its Idx is read.
    const auto& helper = User().Helper();
    return unit.isbattlepet || (helper && helper->Idx() == unit.idx);
}

void PlayClick(const Ref<Node>& button) {
    if (const auto sound = button->Get<ZYUISoundPlay>()) sound->OnApply();
}

}  // namespace

void CharInfo::Init(CHAR_INFO_PANEL_TYPE page, int charIdx, int costumeIdx) {
    curPanelType = page;
    nowIdx = charIdx;
    nowCostumeIdx = costumeIdx;
    PlaceForPage();
    SetName();
    SetStatsInfo();
    SetCharParty();
    SetGradeBtn();
    SetCostumeButtons();
}

void CharInfo::PlaceForPage() {
    // An owned pet has no grade to buy, so the stats and the party button move down into the free
    // room. A pet that is not owned keeps the upper places, because the terms of getting it appear
    // below.
    const bool isLow = curPanelType == CHAR_INFO_PANEL_TYPE::BATTLE_PET_STAT && ViewOf(nowIdx)->isHave;
    GOInfoGrid->SetLocalPosition(isLow ? STATS_LOW : STATS_AT);
    GOPartyBtnGrp->SetLocalPosition(isLow ? PARTY_LOW : PARTY_AT);
}

void CharInfo::SetName() {
    const auto unit = ViewOf(nowIdx);
    figure->Show(nowIdx);
    LBCharName->SetText(unit->Desc().Name);
    LBLevel->SetActive(!unit->isbattlepet);
    LBGrade->SetText(Text::Of(unit->Grade()));
    // Lights up while an owned unit wears a costume. Base is tested too, since it can be null.
    GOCostumeAlam->SetActive(unit->isHave && unit->Base() && unit->Base()->Costume() != 0);
}

void CharInfo::SetStatsInfo() {
    // One of three parts shows: the gifts of a chosen costume, the group for no costume when the
    // costume page has none chosen, or the battle stats on the other pages.
    const bool isCostume = nowCostumeIdx >= 0, isBare = !isCostume && IsAmongCostumes();
    GOCostumeInfoGrid->SetActive(isCostume);
    labelCostumeTitle->SetActive(isCostume);
    GONoCostumeGrp->SetActive(isBare);
    GOInfoGrid->SetActive(!isCostume && !isBare);
    if (isCostume)
        SetCostumeStats();
    else if (!isBare)
        SetBattleStats();
}

void CharInfo::SetBattleStats() {
    using enum App::Enum::STATS;
    const auto unit = ViewOf(nowIdx);
    // A unit without a Base is shown as level 1.
    const int level = unit->Base() ? unit->Base()->Level() : 1;
    LBLevelInfo->SetText(Text::Of(level));
    LBLevelInfo->GetNode()->Parent()->SetActive(!unit->isbattlepet);

    // Applied before the formulas run, because this method is also called after a change of
    // equipment and has to show the new values.
    User().ApplyGameStats();
    // For a helper, hero is null whatever its Base holds. A null hero hides every stat row below
    // and brings up labelNoStats in their place.
    const Ref<App::Data::PC> hero = unit->isHelper ? nullptr : unit->Base();
    App::Game::GameMode& mode = *Global::Manager::Battle().Now();
    const auto show = [&](const Ref<Label>& label, App::Enum::STATS stat, auto value) {
        // The parent is switched, so the whole row goes and not just its number. The formula is
        // called for a non-null hero alone, as the lambdas take a reference.
        label->GetNode()->Parent()->SetActive(static_cast<bool>(hero));
        if (hero) label->SetText(HeroStats::Text(nowIdx, stat, value(*hero)));
    };
    labelNoStats->SetText(hero ? "" : Util::UIText(unit->isbattlepet ? "UI_INFO_PET_POWERS" : "UI_INFO_SEE_POWERS"));
    show(LBAtkInfo, ATK, [&](const auto& pc) { return mode.ATK(pc, level, 0); });
    show(LBDefInfo, DEF, [&](const auto& pc) { return mode.DEF(pc, level, 0); });
    show(LBMDefInfo, MDEF, [&](const auto& pc) { return mode.MDEF(pc, level, 0); });
    show(LBHpInfo, HP, [&](const auto& pc) { return mode.MaxHP(pc, level, 0); });
    show(LBCriInfo, CRIT, [&](const auto& pc) { return mode.CRIT(pc, ON_ANY_STAGE); });
    show(LBCriDInfo, CPOW, [&](const auto& pc) { return mode.CPOW(pc, ON_ANY_STAGE, nullptr); });
    show(LBAtkSpdInfo, ATTDELAY, [&](const auto& pc) { return mode.ATTDELAY(pc, nullptr, ON_ANY_STAGE); });
    show(LBMoveSpdInfo, MOVSPD, [&](const auto& pc) { return mode.MOVSPD(pc, nullptr, ON_ANY_STAGE); });
    show(LBHitInfo, HIT, [&](const auto& pc) { return mode.HIT(pc, nullptr); });
    show(LBDodgeInfo, DOD, [&](const auto& pc) { return mode.DOD(pc, nullptr); });
}

void CharInfo::SetCostumeStats() {
    // The gifts are filed under the costume's CostumeGID, not its index. Where there are none,
    // count is 0, the loop makes no turn and the null pointer is not read.
    const auto* gifts = Table::GenData().CostumeAblility.Find(Table::Reader().Costume[nowCostumeIdx].CostumeGID());
    const size_t count = gifts ? gifts->size() : 0;
    size_t place = 0;
    for (const auto& line : Rows<StatLine>(GOCostumeInfoGrid, Template::Find("UI/Kit2/CostumeStat"), count)) {
        const auto& gift = (*gifts)[place++];
        line->Set(static_cast<App::Enum::STAT_TARGET>(gift.Target()), static_cast<App::Enum::STATS>(gift.Type()),
                  gift.Parameter(), App::UI::STATS_UNIT_TYPE::WEAPON);
    }
}

void CharInfo::SetCharParty() {
    const auto unit = ViewOf(nowIdx);
    // Those who always come along count as members even if PC does not list them, so they get the
    // check mark as well.
    const bool isAlways = IsAlwaysAlong(*unit), isMember = isAlways || User().PC().Contains(nowIdx);
    GOPartyBtnGrp->SetActive(unit->isHave && !IsAmongCostumes());
    GOCheckIcon->SetActive(isMember);
    // The first match wins, so membership is tested before fullness: a member of a full party
    // still gets the member's text, and the full party's text is left for those outside it.
    LBPartyInfo->SetKey(isAlways        ? "UI_Character_013"
                        : isMember      ? "UI_Character_007"
                        : IsPartyFull() ? "UI_Character_023"
                                        : "UI_Character_008");
    GOSpiritGrp->SetActive(unit->isHave && unit->Grade() != 0 && !IsAmongCostumes());
}

// The last member stays, and a full party takes nobody.
void CharInfo::ClickPartyBtn(const Ref<Node>& button) {
    const auto unit = ViewOf(nowIdx);
    const bool isMember = User().PC().Contains(nowIdx);
    // Fullness refuses those who want to join and nobody else; a member of a full party can still
    // leave. This refusal gives no text, unlike the one for the last member.
    if (IsAlwaysAlong(*unit) || (!isMember && IsPartyFull())) return Core::PlayRefusal();
    if (isMember && User().PC().Size() <= 1) return Core::Refuse(Util::UIText("UI_POPUP_MEMBER_LACK_TEXT"));
    Touch::Rest();
    if (isMember)
        unit->SetOutPatry();
    else
        unit->SetInPatry();
    PlayClick(button);
    // Reads the membership again after the change, so the check mark and the text follow what the
    // party now holds, not what the click asked for.
    SetCharParty();
    Global::UI::Panel().PartyFlags = true;
    Global::UI::Panel().UpdateUnit(nowIdx);
}

void CharInfo::UpdateAsset() {
    // Of all the parts of the page, the grade buttons are the one redrawn here; the stats and the
    // party stay as they are.
    SetGradeBtn();
}

void CharInfo::SetGradeBtn() {
    const auto unit = ViewOf(nowIdx);
    GOGradeUpGrp->SetActive(!IsAmongCostumes());
    // All five are switched off first, so each early return below leaves just what its own branch
    // has turned on.
    for (const auto& part : {GOBuyChar, GOInactiveBtn, GOActiveBtn, GOBuyTrems, GOMaxGrp}) part->SetActive(false);
    // Owned pets take this way too, but SetBuyTerms returns at once for an owned unit, so they end
    // with no button at all.
    if (!unit->isHave || unit->isbattlepet) return SetBuyTerms();

    const GradeStep next(*unit);
    // A step without a price counts as the end as well. From here exactly one of the three shows:
    // the end mark, the active button or the inactive one.
    const bool isEnd = next.isBeyondTheEnd || !next.IsPriced();
    GOMaxGrp->SetActive(isEnd);
    GOActiveBtn->SetActive(!isEnd && next.IsPossible());
    GOInactiveBtn->SetActive(!isEnd && !next.IsPossible());
    if (isEnd) return;
    LBInactiveTitle->SetKey(next.obstacle);
    // Both buttons get the same costs and seals, though one of them is hidden; the obstacle is
    // written on the inactive one.
    for (const auto& label : {LBGradeUpCost, LBInactiveGradeUpCost}) label->SetText(next.KarmaText());
    for (const auto& line : {grpSealLine, grpSealLineDisable}) line->SetActive(next.takesSeals);
    for (const auto& label : {LBGradeUpCostOver, LBInactiveGradeUpCostOver}) label->SetText(next.SealText());
    for (const auto& icon : {sprSealIcon, sprSealIconDisable})
        icon->SetSpriteName(Util::GetAssetTypeIconName(next.seal));
    using enum ButtonAnimationControl::ButtonAnimationState;
    if (next.IsPossible()) GOActiveBtn->Get<ButtonAnimationControl>()->SetAnimationState(NOTIFIED);
}

// How to get a hero who is not here yet.
void CharInfo::SetBuyTerms() {
    const auto unit = ViewOf(nowIdx);
    const App::UI::Unit::Description& desc = unit->Desc();
    // Ids split at CHAR_INDEX_01: below it are heroes, the id itself is the gift, and any above it
    // are neither, so they go on to the hire check without the test of isSale.
    const bool isHero = nowIdx < BATTLE_PET::CHAR_INDEX_01, isGift = nowIdx == BATTLE_PET::CHAR_INDEX_01;
    if (unit->isHave || (isHero && desc.isSale < 1)) return;
    // A unit that may be hired now gets the buy button alone; the others, and the gift, get the
    // terms.
    if (!isGift && Util::MayHire(nowIdx)) return GOBuyChar->SetActive(true);

    GOBuyTrems->SetActive(true);
    GOBuyTrems->SetLocalPosition(isGift ? TERMS_LOW : TERMS_AT);
    labelBuyTrems->SetActive(!isGift);
    BGBuyTrems->SetActive(!isGift);
    LBBuyTermsInfo->SetText(isGift ? Util::UIText("UI_Buy_Terms_Info") : desc.HowToJoin());
}

void CharInfo::ClickCharBuyBtn(const Ref<Node>& button) {
    PlayClick(button);
    // The room is capped: a hero's id is kept, and any id above CHAR_INDEX_01 leads to the one
    // room of CHAR_INDEX_01.
    Global::UI::Panel().GoToShop({.room = std::min(nowIdx, +BATTLE_PET::CHAR_INDEX_01)});
}

void CharInfo::UpdateGrade(const Ref<Node>& button) {
    PlayClick(button);
    // The grade does not change here; the panel opened for this unit takes over.
    Global::UI::Panel().ShowPanel(GradeUpPanel::Opening{nowIdx});
}

void CharInfo::ClickReturnKarmaBtn(const Ref<Node>& button) {
    PlayClick(button);
    Global::UI::Panel().ShowPanel(ReturnKarmaPanel::Opening{nowIdx});
}

void CharInfo::SetCostumeButtons() {
    using enum CostumeOffer::State;
    // Find is used because NO_COSTUME has no row. Without a row there is no offer, every state
    // test is false, and the three buttons are hidden.
    const auto row = Table::Reader().Costume.Find(nowCostumeIdx);
    const std::optional<CostumeOffer> offer = row ? std::optional<CostumeOffer>(row) : std::nullopt;
    const auto is = [&](CostumeOffer::State state) { return offer && offer->state == state; };
    GOCostumeOffBtn->SetActive(is(WORN));
    GOCostumeOnBtn->SetActive(is(OWNED));
    GOCostumeBuyBtn->SetActive(is(FOR_SALE) || is(PAID));
    // Takes whatever is left among the costumes, that is, an offer in some other state or no
    // offer. Outside the costumes it stays hidden.
    GOOwnGrp->SetActive(IsAmongCostumes() && !is(WORN) && !is(OWNED) && !is(FOR_SALE) && !is(PAID));
}

void CharInfo::OnClickCostumeOnButton() {
    // Putting on and taking off hand over the same gate, so the two requests share one.
    Costumes::Wear(Table::Reader().Costume[nowCostumeIdx], true, wearing);
}

void CharInfo::OnClickCostumeOffButton() {
    Costumes::Wear(Table::Reader().Costume[nowCostumeIdx], false, wearing);
}

void CharInfo::OnClickCostumeBuyButton() {
    Global::UI::Panel().ShowPanel(CostumeInfoPanel::Opening{nowCostumeIdx});
}
