#include "model/rules/Raids.h"

#include "model/social/Guild.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CGuild_Raid.h"
#include "tables/rows/CMonster.h"

namespace App::Data {

using Enum::ASSET;

BigInteger FullHp(const TBL::Data::CGuild_Raid& boss) {
    return BigInteger(Table::Reader().Monster[boss.BossID()].HP() * static_cast<double>(boss.HPRate())).Floor();
}

std::optional<BigInteger> HpLeft(const Net::RaidBoss& raid, const TBL::Data::CGuild_Raid& boss) {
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
                 Net::OnRefused refused) {
    const Ref<Net::RaidBossBegin::Ack> fight = Global::Data::User().RaidBegin;
    fight->report = report;
    const auto take = [fight, taken = std::move(taken)](const Net::RaidBossEnd::Ack& ack) {
        fight->report = nullptr;
        Take(ack);
        taken(ack);
    };
    const auto fail = [fight, refused = std::move(refused)](const std::string& result) {
        if (result != Net::Result::EXPIRED) fight->report = nullptr;
        refused(result);
    };
    Ask<Net::RaidBossEnd>(report, take, fail);
}

Ref<Net::RaidBossEnd::Req> UntoldFight() {
    const auto& fight = Global::Data::User().RaidBegin;
    return fight ? fight->report.As<Net::RaidBossEnd::Req>() : nullptr;
}

}  // namespace App::Data
