#pragma once

namespace AchievementUtil {

// How many levels of an achievement were claimed; -1 before an account is there.
int GetMaxAchievementLevel(int nAchievementIdx);

}  // namespace AchievementUtil
