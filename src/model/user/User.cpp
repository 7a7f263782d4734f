/*
 * Ties the account to its surroundings. The constructor registers a PlayerLink, through which the
 * core layer reads the account, then subscribes to weapon level-ups and to the server's notices,
 * whose handlers store the news or pass it on. Events for grade, skill and weapon swap also mark
 * the cached stats stale, so the next ApplyGameStats works them out again.
 */
#include "model/user/User.h"

#include "core/links/Player.h"
#include "core/time/CUtils.h"
#include "model/user/Achievement.h"
#include "net/connection/ServerNotices.h"
#include "net/operations/Guilds.h"
#include "net/operations/Mail.h"
#include "net/operations/Raids.h"
#include "tables/Tables.h"
#include "tables/texts/Seals.h"

namespace App::Data {
namespace {

// The player as the floors below see it. Without an account it answers like their own default.
class PlayerLink : public Core::Player {
public:
    explicit PlayerLink(User* user) : user(user) {}

    // False both without a User and while the User holds no account, so the answers below may
    // dereference freely once it is true.
    bool IsLoaded() const override { return user && user->IsLoaded(); }
    std::string Uid() const override { return IsLoaded() ? user->Uid() : Player::Uid(); }
    int PartyLv() const override { return IsLoaded() ? user->PartyLv() : Player::PartyLv(); }
    bool IsPlayingMap() const override { return IsLoaded() && user->IsPlayingMap(); }
    int RebornCount() const override { return IsLoaded() ? user->Reborn()->count : 0; }
    bool BackMusic() const override { return !IsLoaded() || user->Option()->BackMusic() == 1; }
    bool EffectMusic() const override { return !IsLoaded() || user->Option()->EffectMusic() == 1; }
    // Needs no loaded account, since isAds belongs to User itself and not to the record.
    bool IsAds() const override { return user && user->isAds; }
    BigInteger Balance(int asset) const override { return IsLoaded() ? user->Assets()[asset]->Value() : 0; }

private:
    Lease<User> user;
};

// Marks the stats stale after a raise, also when a listener throws.
struct StaleAfterwards {
    ~StaleAfterwards() { user.ModifyStats(); }
    User& user;
};

}  // namespace

// GameStats starts as an object, not null, because GetPlayerReadStats dereferences it even before
// the first calculation.
User::User() : GameStats(Make<Game::GameStatsResult>()), CaveInfo(Make<Net::CCaveInfo>()) {
    Core::Player::Use<PlayerLink>(this);
    Net::WeaponItem::LevelUpEvt().Add(On(this, &User::WeaponLevelUp));
    ListenToServer();
}

void User::ListenToServer() {
    using Reply = const Ref<Net::AckBase>&;
    Net::ServerNotices& server = Net::ServerNotices::Inst();
    server.Achieved.Add(this, Achievement::OnEvent);
    server.Blocked.Add(this, [this](const Ref<Net::Account>& account) {
        if (data) account->option = data->option;  // else even the way to the support is silent
        Init(account);
    });
    server.UnreadMails.Add(On(this, &User::OnInbox));
    server.InBoxListed.Add(this, [this](Reply reply) { SetInBox(reply.As<Net::InBoxList::Ack>()); });
    server.RaidInfo.Add(this, [this](Reply reply) { SetRaidInfo(reply.As<Net::RaidBossInfo::Ack>()); });
    server.GuildMissions.Add(
        this, [this](Reply reply) { SetGuildMissions(reply.As<Net::GuildMissionList::Ack>()->guildMissionList); });
}

void User::OnGradeUp(int charIdx, int grade) {
    // Declared before the event so that its destructor runs after the handlers: if one of them
    // recalculates the stats, they still end up stale.
    const StaleAfterwards mark{*this};
    GradeUpEvt(charIdx, grade);
}

void User::OnSkillUp(int charIdx, int seqNo) {
    const StaleAfterwards mark{*this};
    SkillUpEvt(charIdx, seqNo);
}

void User::OnWeaponSwap(int charIdx, int weapon) {
    const StaleAfterwards mark{*this};
    WeaponSwapEvt(charIdx, weapon);
}

// Handlers added before this call are lost, so a new scene has to subscribe after it.
void User::ResetEvent() {
    LevelUpEvt.Clear();
    GradeUpEvt.Clear();
    SkillUpEvt.Clear();
    WeaponSwapEvt.Clear();
    AssetEvt.Clear();
    AddUnitEvt.Clear();
    AddBoxEvt.Clear();
    HotDealEvt.Clear();
}

BigInteger User::TotalHP() const {
    return data->totalHp.empty() ? BigInteger() : BigInteger(data->totalHp);
}

void User::SetTotalHP(const BigInteger& value) {
    // Zero or less is dropped and the old total stays.
    if (value > 0) data->totalHp = value.ToNet();
}

// The highest season number, not how many there are: entries for seasons 2 and 5 give 5, and no
// entries give 0.
int User::MaxKingdomSeasonCount() const {
    int64_t last = 0;
    for (const auto& [season, stage] : KingdomSeasons()) last = std::max(last, season);
    return static_cast<int>(last);
}

std::string User::CurrentSealIcon() const {
    return Util::GetSealIcon(CurrentSeal());
}

int User::GetTodayArmsDonationCount() const {
    const auto& donation = ArmsDonation();
    // A donation from an earlier day counts as 0, though its record is left as it was.
    return donation && Global::Utils().IsToday(donation->date) ? donation->count : 0;
}

void User::SetLuckyCoinSlotNums(int count) {
    // Limits only upwards: with a maximum of 5, 8 becomes 5 and 3 stays 3.
    CurrentLuckyCoinSlotNums = std::min(count, Table::ConstInt("LuckyMaxCoinsInBattle"));
}

}  // namespace App::Data
