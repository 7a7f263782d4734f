/*
 * Carries out what helps the player during a run: drawn capsules, the bonus stone and the return
 * of a fallen character. A capsule is drawn by weight, and its type later decides whether it
 * becomes a buff group, gold or one of the smaller helps. Capsules, stone touches and revivals all
 * pay into remainGoldCount, after which the screen is told to show the new sum. The requests to
 * the server are made elsewhere, and ApplyCapsule and FinishRevival run once it has agreed.
 */
#include "battle/kinds/NPC.h"
#include "battle/kinds/PC.h"
#include "battle/units/UnitSnapshot.h"
#include "core/enums/ADSCAPSULE_TYPE.h"
#include "engine/motion/tween/Tweens.h"
#include "model/units/ModePC.h"
#include "model/user/User.h"
#include "modes/common/DeckParty.h"
#include "modes/mine/MineDefence.h"
#include "modes/mine/MineScreen.h"
#include "tables/GenerateData.h"
#include "tables/Sounds.h"
#include "tables/Tables.h"
#include "tables/rows/CBuff.h"
#include "tables/texts/UIText.h"
#include "ui/panels/links/CommonScreens.h"

namespace App::Game {

using Enum::ADSCAPSULE_ETC_TYPE;
using Enum::ADSCAPSULE_TYPE;
using Enum::STAGE_STATE;
using Enum::UI_PANEL;
using Enum::UNIT_GROUP;
using TBL::Data::CMineADCapsule;

namespace {

constexpr int KNOCK_SOUND = 10039, HELP_SOUND = 10033, GOLD_SOUND = 10034, BUFF_SOUND = 10035, CURSE_SOUND = 10036;
constexpr int KNOCK_EFFECT = 500005, REVIVAL_EFFECT = 500002;
constexpr float MORE_SECONDS = 20;

// How the stone looks, by the share of it that is left.
std::string_view CracksAt(float share) {
    // The limits are strict: exactly 0.6 already shows "idle2". At 0.01 or less the name is empty,
    // and StoneTouch then starts no new animation.
    return share > 0.6f ? "idle3" : share > 0.3f ? "idle2" : share > 0.01f ? "idle1" : "";
}

// The news of the mine come quickly: the latest takes the place of the one before.
void ShowNews(const std::string& text) {
    Core::Panels& panels = Core::Panels::Inst();
    if (auto* toast = panels.As<UI::IShortTimeMsgPanel>(UI_PANEL::SHORT_TIME_PANEL)) return toast->Set(text);
    panels.ShowToast(text);
}

}  // namespace

const MineDefence::ItemInfo* MineDefence::GetADSCapsule(int slot) const {
    const auto found = adCapsuleList.find(slot);
    // Points into the map, so it holds only as long as that slot's entry exists.
    return found == adCapsuleList.end() ? nullptr : &found->second;
}

std::string MineDefence::GetAdsCapsuleName(int slot) const {
    const ItemInfo* capsule = GetADSCapsule(slot);
    return capsule ? capsule->info.Name() : "";
}

// An empty row when the rates are no whole.
CMineADCapsule MineDefence::GetRanDomADSCapsule() {
    const auto& rows = Table::Reader().MineADCapsule;
    int total = 0;
    for (const auto [idx, row] : rows) total += row.Rate();
    // The rates must add up to exactly the range of randomAds, or the draw would not match them;
    // then nothing is drawn, and ReqBuySlot sends no request for an empty row.
    if (total != randomAds.Count()) return {};

    // Each rate is taken off the roll until nothing is left. With rates 30, 50 and 20, a roll of
    // 35 leaves 5 after the first row and -45 after the second, so the second is drawn. Rows with
    // a rate of 0 are passed over.
    int roll = randomAds.Next();
    for (const auto [idx, row] : rows)
        if (row.Rate() > 0 && (roll -= row.Rate()) <= 0) return row;
    return {};
}

void MineDefence::ApplyCapsule(CMineADCapsule capsule) {
    // The meaning of Value depends on the type: a buff group, a share of extra gold or the number
    // of a help.
    switch (static_cast<ADSCAPSULE_TYPE>(capsule.Type())) {
        case ADSCAPSULE_TYPE::ENEMY_BUFF:
            Table::PlaySound(CURSE_SOUND);
            ApplyBuffs(UNIT_GROUP::ENEMY, static_cast<int>(capsule.Value()));
            break;
        case ADSCAPSULE_TYPE::PLAYER_BUFF:
            Table::PlaySound(BUFF_SOUND);
            ApplyBuffs(UNIT_GROUP::PLAYER, static_cast<int>(capsule.Value()));
            break;
        case ADSCAPSULE_TYPE::GOLD:
            Table::PlaySound(GOLD_SOUND);
            remainGoldCount += CapsuleGold(capsule.Value());
            TellScreen(&MineScreen::SetText, true);
            break;
        case ADSCAPSULE_TYPE::ETC:
            Table::PlaySound(HELP_SOUND);
            ApplyHelp(static_cast<ADSCAPSULE_ETC_TYPE>(capsule.Value()));
            break;
    }
    ShowNews(capsule.Name());
}

void MineDefence::ApplyHelp(ADSCAPSULE_ETC_TYPE help) {
    switch (help) {
        // Only shows the life: UseAdsCapsule has already set it from the server's answer.
        case ADSCAPSULE_ETC_TYPE::ADD_LIFE: return TellScreen(&MineScreen::SetLife, life, false, true);
        case ADSCAPSULE_ETC_TYPE::ADD_REVIVE_TICKET:
            // The ticket is added to the user's stock and to this run's own count, which
            // ReviveCharacter checks.
            Global::Data::User().MineRevivalTicket()->AddTicket(1);
            return TellScreen(&MineScreen::SetRevival, ++revival);
        case ADSCAPSULE_ETC_TYPE::ADD_BATTLE_TIME:
            battleTimer += MORE_SECONDS;
            // With time added the alarm is taken back, both in these flags and on the screen.
            isEmergency = isEmergencySound = false;
            return TellScreen(&MineScreen::SetTimeState, false);
        // This is the same constant that ChangePlayers sets as a cooldown, so the cooldowns
        // running from changes end at once, and in auto mode that may start new changes.
        case ADSCAPSULE_ETC_TYPE::REDUCE_COOLTIME: return ReduceCoolTime(Table::Const("Mine_MemChangeCooltime"));
    }
}

void MineDefence::ApplyBuffs(UNIT_GROUP side, int group) {
    for (const Ref<Unit::GameUnit>& unit : Unit::UnitSnapshot(UnitsOf(side))) unit->ApplyBuffs(group);
}

BigInteger MineDefence::CapsuleGold(float value) const {
    // A value of 0.5 pays one and a half times bGold, multiplied by the current bonus.
    return bGold * BigInteger(value + 1) * BigInteger(Bonus());
}

void MineDefence::StepAutoTouch() {
    constexpr float BETWEEN_TOUCHES = 0.05f;
    waitAutoTouchTime += BattleSeconds();
    if (waitAutoTouchTime <= BETWEEN_TOUCHES) return;
    // The surplus is dropped, so a call makes at most one touch: a step of 0.2 seconds gives one,
    // not four.
    waitAutoTouchTime = 0;
    StoneTouch();
}

void MineDefence::StoneTouch() {
    if (!isBeginTouchBonusMode || !bonusTarget || bonusTarget->IsDead()) return;
    // Holds the stone for the rest of the touch, even if the damage below changes bonusTarget.
    const Ref<Unit::NPC> stone = bonusTarget;
    // The last shake may still be running. It is stopped and the stone put back first, else each
    // new shake would start from a shifted place and the stone would wander.
    tweenerBonus.Kill();
    stone->Viewer()->SetWorldPosition(originPos);
    tweenerBonus = Tweens::Shake(stone->Viewer(), 0.04f, 0.3f, 2, 10);

    Table::PlaySound(KNOCK_SOUND);
    // The damage comes before PercentHP is read, so the cracks show this blow already.
    stone->OnDamaged();
    const std::string_view cracks = CracksAt(stone->PercentHP());
    if (!cracks.empty()) stone->PlayAnimationStone(cracks, true, TimeScale());
    stone->ApplyEffect(KNOCK_EFFECT);
    remainGoldCount += stoneGPS;
    TellScreen(&MineScreen::SetText, true);
}

BigInteger MineDefence::RevivalGold() const {
    return bGold * BigInteger(Bonus()) * BigInteger(Table::Const("Mine_MemRevivalGoldRatio") + 1);
}

// The revived is as fresh as at the beginning of the run, and in a rage.
void MineDefence::FinishRevival(BattleUnit& member) {
    const Ref<Data::MineDefence> data = DeckParty(Enum::DECK_SLOT::MINE).Find<Data::MineDefence>(member.charIdx);
    // Nothing happens when the character is no longer in the mine deck or is alive already. The
    // level in member is left alone, so levels bought in this run still count after the revival.
    if (!data || member.IsAlive()) return;
    data->IsStandBy = member.isStandBy;
    // Has to be taken before the data and the unit are replaced below.
    member.earlierKills = member.Kills();  // its body may still lie there
    member.data = data;
    member.unit = AddCharacter(data);
    // The revived returns to the side it belongs to now: to the bench, or to the spawn point of
    // its place.
    if (member.isStandBy)
        Rest(*member.unit);
    else
        Place(*member.unit, GetSpawnPos(member.primaryKey));
    member.unit->BeginRageMode();
    member.unit->ApplyEffect(REVIVAL_EFFECT);

    const BigInteger gold = RevivalGold();
    remainGoldCount += gold;
    ShowNews(Text::Format(Util::UIText("UI_MINE_REVIVAL_TOAST"), data->Desc->Name, gold.ToDisplay(false)));
    TellScreen(&MineScreen::SetRevive, !member.isStandBy, member.primaryKey);
    TellScreen(&MineScreen::SetText, false);
}

}  // namespace App::Game
