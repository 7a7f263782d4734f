#pragma once

#include <cstdint>
#include <exception>
#include <functional>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Service.h"
#include "model/user/Asset.h"
#include "net/operations/GuildChat.h"
#include "net/operations/Guilds.h"

namespace App::Data {

// The player's guild as the server last sent it, with its season, chat and caches, and the one sender of the guild's
// requests. It keeps the guild fields of User in step (docs/model.md).
class Guild : public Object {
public:
    // Hears how a request ended: the error or null, and the reply where the operation passes it on.
    using OnRecv = Handler<const std::exception*, const Ref<Net::AckBase>&>;
    using ShopCounts = std::vector<Ref<Net::GuildShopInfo::Ack::Item>>;

    // The `dir` of GetChatList.
    static constexpr int ChatAfterPush = 1, ChatFirstLoad = 2;

    Guild();

    Event<> ChatRecvEvt;      // lines were added
    Event<> UpdateDataEvt;    // the record was replaced
    Event<int> MemNotifyEvt;  // the GUILD_MEM_GRD APPROVE or QUIT

    void OnChatRecv() { ChatRecvEvt(); }
    void OnUpdateData() { UpdateDataEvt(); }
    void OnMemNotify(int grade) { MemNotifyEvt(grade); }

    // The record and the membership: Guild.cpp.
    const Ref<Net::Guild>& Data() const { return data; }  // none without a guild, or before it is loaded
    Ref<Net::Guild::Join> FindMember(const std::string& uuid) const;
    Ref<Net::Guild::Join> Self() const;  // the player among the members
    bool Visible() const { return visible; }
    void SetVisible(bool isVisible);    // showing a guild screen fetches the record anew
    void Get(OnRecv onRecv = nullptr);  // answers at once, with nothing, while the record is fresh
    void Load();                        // for an account that was just loaded
    void Init();                        // the player is no longer a member
    void CheckAckResult(const std::string& result);
    void OnMemNotify(const Ref<Net::GuildMemNotify::Ack>& notify);

    void FindFirst(const std::string& name, int zoneId, OnRecv onRecv);
    void FindNext(OnRecv onRecv);
    int FindPageNo() const { return pListReq->pageNo; }
    const Net::GuildList::ItemList* FindList() const { return GetFindList(FindPageNo()); }
    const Net::GuildList::ItemList* GetFindList(int pageNo) const { return findMap.Find(pageNo); }
    void SummaryReq(int64_t gid, OnRecv onRecv);

    void OpenReq(Ref<Net::GuildOpen::Req> req, OnRecv onRecv);
    void Join(int64_t gid, OnRecv onRecv);
    bool IsJoinReq(int64_t gid) const;  // an application to that guild still waits
    void Out(OnRecv onRecv);
    void EditMem(int grade, const std::string& uuid, OnRecv onRecv);
    void EditInfo(Ref<Net::GuildInfoEdit::Req> req, OnRecv onRecv);
    void SendInbox(const std::string& title, const std::string& body, OnRecv onRecv);
    void Vote(int idx, int value);
    void PotionReq();
    void AddRaidJoinNum(const std::string& uuid);

    // The season, contributions, gold and shop: GuildSeason.cpp.
    bool IsEnableMimic(int stageNo);  // may take the player into this guild's season
    bool EnableMimicReward() const;
    void MimicCandy(OnRecv onRecv);
    void MimicCandyGoodNight(OnRecv onRecv) { MimicCandy(std::move(onRecv)); }
    void MimicReward(OnRecv onRecv);
    void MimicJoins(OnRecv onRecv);
    void MimicCandyClear();
    void GoldenBell(int idx, int asset, OnRecv onRecv);

    // These three call back only on success.
    void GetNowContribution(OnRecv onRecv);
    void GetContributionLastWeekRank(OnRecv onRecv);
    void GetDayContribution(OnRecv onRecv);
    void SetContributionRefresh(bool isRefresh) { guildContributionListRefresh = isRefresh; }

    const Ref<Asset>& GuildGold();
    void SetGuildShopInfo(const ShopCounts& list);
    int GetGuildShopCount(int idx) const;        // today
    void SetGuildShopCount(int idx, int count);  // nothing before SetGuildShopInfo

    // The chat: GuildChat.cpp.
    const Net::GuildChatList::ChatList& ChatList() const { return chatList; }  // oldest first, 200 at most
    void GetChatList(int dir);                                                 // all of it until it has come once
    void SendChat(const std::string& message);  // the line comes back with the next fetch

    Ref<Net::Guild::Season> Season;
    bool IsMimicReward = false;      // this season's was taken
    int64_t LastImpeach = 0;         // the server second of the player's last vote
    double guildRefreshBtnTime = 0;  // the rank screen's own

private:
    using Contributions = std::optional<OrderedMap<std::string, Net::GuildContribution::Ack::Data>>;

    // Tells of a refusal. A member's request may find that the player is one no longer.
    static std::function<void(const std::string& result)> TellMember(OnRecv onRecv);

    void TakeRecord(const Ref<Net::GuildGet::Ack>& ack, const OnRecv& onRecv);
    void Refetch(OnRecv onRecv);
    void Forget();
    void OnRemoved();  // by somebody else
    void FindPage(int pageNo, OnRecv onRecv);

    void TakeCandy(const Net::GuildMimicCandy::Ack& ack);
    bool CoversMembers(const Contributions& ranks) const;
    void AskContribution(int prevIdx, int type, std::function<void(const Ref<Net::GuildContribution::Ack>&)> take);
    static void AnswerContribution(const OnRecv& onRecv, int season, const Contributions& ranks);

    void EndChatFetch();
    void MergeChat(const Net::GuildChatList::ChatList& lines, int dir);

    bool visible = false;
    bool bRefreshInfo = true;  // the record is stale
    Ref<Net::Guild> data;
    std::string loadedUid;  // the account that all this belongs to

    Ref<Net::GuildList::Req> pListReq = Make<Net::GuildList::Req>();  // the search as it stands
    OrderedMap<int, Net::GuildList::ItemList> findMap;

    Net::GuildChatList::ChatList chatList;
    std::unordered_map<std::string, int64_t> chatMap;  // every line since the last reset: its id and the number in it
    std::string lastMid;
    bool hasChat = false;  // what was said before this start has come
    bool fetchingChat = false;
    int nextChatDir = 0;  // of a fetch that was asked for during the running one; 0 for none

    Contributions contributionNowRanks, contributionLastWeekRanks, contributionDayRanks;
    int nowSeason = 0;
    int contributionRankSeason = 0;
    bool guildContributionListRefresh = true;
    int64_t guildContributionRefreshTime = 0;

    std::optional<ShopCounts> guildShopInfo;
    int64_t guildShopTime = 0;  // of these counts, which end with their day
    Ref<Asset> guildGold;
};

}  // namespace App::Data

namespace Global::Data {

inline App::Data::Guild& Guild() {
    return Service<App::Data::Guild>();
}

}  // namespace Global::Data
