#pragma once

#include <vector>

#include "engine/base/Service.h"
#include "net/records/DailyQuestInfo.h"
#include "tables/rows/CArmsShop.h"
#include "tables/rows/CCharSeal.h"
#include "tables/rows/CCostume.h"
#include "tables/rows/CDailyQuest.h"

namespace App::Data {

// The rules behind the red dots and reminders, and two settings that follow from the tables and the account.
class Notifier {
public:
    // The seconds out of focus that count as an absence. Reading uses up Info().NextOffLimit.
    int OffLimitTime();
    bool IsWayHomeOpen() const;  // the party is far enough to return
    int RebornMinStage() const;

    bool NoEventShopNotify();  // true: nothing to show
    bool BuyCheck(const TBL::Data::CArmsShop& offer) const;
    bool BuyCheck(const TBL::Data::CCostume& costume) const;

    bool TutoNotify() const;     // a tutorial reward is due
    bool AchiNotify() const;     // an achievement level can be claimed
    bool ProfileNotify() const;  // a seal was earned since Info().SetProfileCount
    bool PartyNotify() const;    // any of these three: the party's page has something new
    int getCheckUserProfileCount() const;
    bool IsSealOpen(const TBL::Data::CCharSeal& seal) const;
    bool CheckTutorialComplete(int idx) const;
    bool StartDashNotify();  // a step is due; notes the return count of steps just reached
    bool DailyQuestNotify() const;
    bool DoesQuestCountLevels() const;  // one that is not finished yet
    // How much a daily quest asks for.
    static int QuestTarget(const TBL::Data::CDailyQuest& row, const Net::DailyQuestInfo& quest);
    bool IsDailyQuestAllClear() const;

    // The return count at which a start-dash step was reached; -1 when none is noted.
    static int GetStartDashRebornCount(int id);
    static void SetStartDashRebornCount(int id, int count);

private:
    // Ids, since a row does not outlast a reload of the tables. Each is filled on first need.
    std::vector<int> asList, costumeList;
    int fair = 0;  // whose things asList holds
};

}  // namespace App::Data

namespace Global {

inline App::Data::Notifier& Notifier() {
    return Service<App::Data::Notifier>();
}

}  // namespace Global
