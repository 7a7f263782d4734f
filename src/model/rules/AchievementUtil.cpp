/*
 * Looks up an achievement's level in the loaded account, where one without a record counts as
 * level 0.
 */
#include "model/rules/AchievementUtil.h"

#include "model/user/User.h"

int AchievementUtil::GetMaxAchievementLevel(int nAchievementIdx) {
    const App::Data::User& user = Global::Data::User();
    if (!user.IsLoaded()) return -1;
    const Ref<App::Net::Achievement> progress = user.Achievements().GetOr(nAchievementIdx);
    return progress ? progress->level : 0;
}
