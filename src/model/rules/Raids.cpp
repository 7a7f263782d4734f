/*
 * Decides who may fight in or open the guild's raid, works out tier names and boss health, and
 * books the result of a fight. The rules read the user's raid info and the guild's own member
 * record, either of which may be missing. ReportFight sends a result through UntoldFights and
 * wraps the caller's callback so that Take changes the account first.
 */
#include "model/rules/Raids.h"

#include "engine/base/Text.h"
#include "model/rules/Duels.h"
#include "model/rules/UntoldFights.h"
#include "model/social/Guild.h"
#include "model/social/GuildTreasury.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CGuild_Raid.h"
#include "tables/rows/CMonster.h"
#include "tables/texts/UIText.h"

namespace App::Data {

using Enum::ASSET;

bool IsGateClosed() {
    return AreDuelsCounted();
}

bool MayFightInRaid() {
    const auto& info = Global::Data::User().RaidInfo;
    const auto self = Global::Data::Guild().Self();
    return info && self && IsRunning(info->raid.Get()) && !IsGateClosed() &&
           self->RaidNum() < Table::ConstInt("Raid_Battle_Count");
}

bool MayOpenRaid() {
    const auto& info = Global::Data::User().RaidInfo;
    // Without raid info the guild has opened none so far, which counts as 0 openings and no
    // running raid.
    return IsOfficer() && !(info && IsRunning(info->raid.Get())) && !IsGateClosed() &&
           (info ? info->RaidOpenNum() : 0) < Table::ConstInt("Raid_Open_Count");
}

std::string RaidTierName(int grade) {
    // If Raid_NightmareLv were 11, grade 10 would give 0 and keep its plain tier, and grade 11
    // would give Nightmare 1.
    const int nightmare = grade - Table::ConstInt("Raid_NightmareLv") + 1;
    return nightmare < 1 ? Text::Format(Util::UIText("UI_STEP_TEXT"), grade)
                         : Text::Format(Util::UIText("UI_NIGHT_MARE_STEP_TEXT"), nightmare);
}

BigInteger FullHp(const TBL::Data::CGuild_Raid& boss) {
    return BigInteger(Table::Reader().Monster[boss.BossID()].HP() * static_cast<double>(boss.HPRate())).Floor();
}

std::optional<BigInteger> HpLeft(const Net::RaidBoss& raid, const TBL::Data::CGuild_Raid& boss) {
    // The raid stores health by boss ID for its own grade only, so a boss of another grade has no
    // value here.
    const std::string* left = raid.grade == boss.RaidGrade() ? raid.boss.Find(boss.BossID()) : nullptr;
    return left ? std::optional(BigInteger(*left)) : std::nullopt;
}

void Take(const Net::RaidBossEnd::Ack& ack) {
    auto& user = Global::Data::User();
    user.Assets()[ASSET::RAID_POINT]->SetCost(ack.point->value);
    user.Assets()[ASSET::DIAMOND]->SetCost(ack.diamond->value);
    if (ack.boxID > 0) user.AddBoxInven(ack.boxID, 1, 0);
    if (!ack.buff) return;
    user.Shops().Add(ack.buff->Index(), ack.buff);
    user.ResetShopBuff();
}

void ReportFight(const Ref<Net::RaidBossEnd::Req>& report, std::function<void(const Net::RaidBossEnd::Ack&)> taken,
                 Net::OnRefused refused, const Net::AskOptions& options) {
    const auto take = [taken = std::move(taken)](const Net::RaidBossEnd::Ack& ack) {
        // The account comes first, so that the callback already sees the new balances. The
        // callback is called without a test and must not be empty.
        Take(ack);
        taken(ack);
    };
    UntoldFights::Inst().Tell<Net::RaidBossEnd>(report, take, std::move(refused), options);
}

}  // namespace App::Data
