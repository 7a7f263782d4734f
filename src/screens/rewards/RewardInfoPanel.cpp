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

// The window is as high as what was won needs, between two lines and five.
constexpr size_t FEWEST_LINES = 2, MOST_LINES = 5;
constexpr float HEIGHT_WITHOUT_LINES = 180, LINE_HEIGHT = 72;

Ref<RewardItem> Karma(std::string amount) {
    const auto karma = Make<RewardItem>(static_cast<int>(REWARD_TYPE::RETURN_USER_KARMA), 0, 0);
    karma->_result = std::move(amount);
    return karma;
}

// To the player, paid and free diamonds are the same.
RewardList WithOneKindOfDiamonds(RewardList list) {
    const auto find = [&](REWARD_TYPE type) {
        return std::ranges::find(list, static_cast<int>(type), [](const auto& item) { return item->type; });
    };
    const auto paid = find(REWARD_TYPE::DIAMOND), free = find(REWARD_TYPE::FREE_DIAMOND);
    if (paid == list.end() || free == list.end()) return list;
    *paid = Make<RewardItem>((*paid)->type, (*paid)->count + (*free)->count, 0);
    list.erase(free);
    return list;
}

}  // namespace

void RewardInfoPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    const auto opening = data.Get<App::UI::RewardsOpening>(0);
    AddAniTweenFinishEvent(opening.onClose);

    RewardList shown;
    if (!opening.karma.empty()) shown.push_back(Karma(opening.karma));
    for (const RewardList& list : opening.rewards)
        for (const Ref<RewardItem>& item : WithOneKindOfDiamonds(list)) shown.push_back(item);
    const size_t lines = std::clamp(shown.size(), FEWEST_LINES, MOST_LINES);
    Layout::SetHeight(*mainPanel, HEIGHT_WITHOUT_LINES + static_cast<float>(lines) * LINE_HEIGHT);
    RewardInfoItem::ShowAll(shown, itemTable, *scrollView);
}

void RewardInfoPanel::OpenAniEndEvent() {
    TSBasePanel::OpenAniEndEvent();
    GameOption::PlayEffect(GetNode()->Get<Sound>()->Clip());
}
