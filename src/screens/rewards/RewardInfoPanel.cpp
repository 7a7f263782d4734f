/*
 * Opens a window that fits what was won and fills it with rows. Init flattens the opening into one
 * list, karma first and then the reward lists in their given order. The number of entries sets the
 * window's size before the base class opens it, and RewardInfoItem::ShowAll then makes the rows.
 * The sound waits until the opening animation has ended.
 */
#include "screens/rewards/RewardInfoPanel.h"

#include "core/enums/REWARD_TYPE.h"
#include "core/settings/GameOption.h"
#include "engine/audio/Sound.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/ScrollView.h"
#include "screens/rewards/RewardInfoItem.h"
#include "ui/panels/links/RewardScreens.h"

DESCRIBE(RewardInfoPanel) {
    FIELD(buttonClose, itemTable, scrollView);
    CLICK(buttonClose, ClickCloseBtn);
}

namespace {

using App::Enum::REWARD_TYPE;
using App::Net::RewardItem;
using App::Net::RewardList;

// The window is as large as what was won needs.
constexpr size_t FEWEST_IN_A_LINE = 3, MOST_IN_A_LINE = 5;
// Four things need 76 + 4 * 168 = 748 by 182 + 184 = 366. Eight things fill two lines of five
// places: 916 by 550.
constexpr Vec2 WITHOUT_THINGS{76, 182}, THING{168, 184};

Ref<RewardItem> Karma(std::string amount) {
    const auto karma = Make<RewardItem>(static_cast<int>(REWARD_TYPE::RETURN_USER_KARMA), 0, 0);
    // The amount travels as text beside a count of 0, and RewardInfoItem shows that text for this
    // kind.
    karma->_result = std::move(amount);
    return karma;
}

// To the player, paid and free diamonds are the same.
RewardList WithOneKindOfDiamonds(RewardList list) {
    const auto find = [&](REWARD_TYPE type) {
        return std::ranges::find(list, static_cast<int>(type), [](const auto& item) { return item->type; });
    };
    const auto paid = find(REWARD_TYPE::DIAMOND), free = find(REWARD_TYPE::FREE_DIAMOND);
    // Joined only when a list holds both: 30 paid and 20 free become one entry of 50 in the place
    // of the paid one. That entry is a new item, so the caller's own keeps its count.
    if (paid == list.end() || free == list.end()) return list;
    *paid = Make<RewardItem>((*paid)->type, (*paid)->count + (*free)->count, 0);
    list.erase(free);
    return list;
}

}  // namespace

void RewardInfoPanel::Init(UI_PANEL id, const Args& arguments) {
    const auto opening = arguments.Get<App::UI::RewardsOpening>(0);
    RewardList shown;
    if (!opening.karma.empty()) shown.push_back(Karma(opening.karma));
    for (const RewardList& list : opening.rewards)
        for (const Ref<RewardItem>& item : WithOneKindOfDiamonds(list)) shown.push_back(item);
    const size_t inALine = std::clamp(shown.size(), FEWEST_IN_A_LINE, MOST_IN_A_LINE);
    // Two lines are the most the window grows to; with more than ten things the rest has to be
    // scrolled to.
    const size_t lines = shown.size() > MOST_IN_A_LINE ? 2 : 1;
    Layout::SetSize(*mainPanel, WITHOUT_THINGS + THING * Vec2(static_cast<float>(inALine), static_cast<float>(lines)));

    TSBasePanel::Init(id, arguments);
    AddAniTweenFinishEvent(opening.onClose);
    RewardInfoItem::ShowAll(shown, itemTable, *scrollView, "UI/Reward/RewardInfoItem");
}

void RewardInfoPanel::OpenAniEndEvent() {
    TSBasePanel::OpenAniEndEvent();
    GameOption::PlayEffect(GetNode()->Get<Sound>()->Clip());
}
