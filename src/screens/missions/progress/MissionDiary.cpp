/*
 * Turns a mission and its progress into coloured lines of text: the departure, one line for each
 * chance so far, and a last line for the end or the present state. The wording comes from the
 * texts of the mission's type; without them the diary is empty.
 */
#include "screens/missions/progress/MissionDiary.h"

#include "engine/base/Text.h"
#include "tables/Tables.h"
#include "tables/rows/CMission.h"
#include "ui/helpers/RewardNames.h"

namespace MissionDiary {
namespace {

constexpr Color GREEN{0.392157f, 0.982222f, 0.243137f}, BLUE{0.019608f, 0.848889f, 1}, ORANGE{1, 0.688889f, 0}, WHITE;

Line OfChance(const TBL::Data::CMissionText& texts, int number, const Ref<App::Net::RewardItem>& find) {
    // An empty entry is a chance that brought nothing; it still gets its numbered line.
    if (!find) return {Text::Format(texts.LogClearTarget(), number), BLUE};
    const std::string name = Util::GetRewardNameUIText(static_cast<App::Enum::REWARD_TYPE>(find->type), find->value);
    return {Text::Format(texts.LogClearTargetReward(), number, Text::Format("{0} x{1}", name, find->count)), GREEN};
}

}  // namespace

std::vector<Line> Of(const App::Net::SoloMission& mission, const MissionUtil::Progress& progress) {
    const auto texts = MissionUtil::GetMissionText(Table::Reader().Mission[mission.missionTableIndex].Type());
    if (!texts) return {};
    // The caller must make sure that missionInfo is set.
    const auto& finds = mission.missionInfo->rewardList;
    std::vector<Line> lines{{texts.LogBegin(), ORANGE}};
    // Neither list may be overrun: 4 chances with 3 entries give 3 lines, numbered from 1.
    for (int i = 0; i < std::min<int>(progress.chances, std::ssize(finds)); ++i)
        lines.push_back(OfChance(texts, i + 1, finds[i]));
    if (progress.isOver)
        lines.push_back({texts.LogTimeOver(), ORANGE});
    else
        lines.push_back({Text::Format(texts.LogProgress(), progress.target, progress.towardNext), WHITE});
    return lines;
}

}  // namespace MissionDiary
