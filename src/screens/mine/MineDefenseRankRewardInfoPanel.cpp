/*
 * Shows the previous ranking's place and reward for either the mine or the cave. Init keeps the
 * opening data in shown, picks the matching record of the user and hands over to ShowMine or
 * ShowCave, which fill the shared labels through ShowRecord and add what differs: unit, percentage
 * and icon. The list of several rewards is separate and filled through SetRewardItems.
 */
#include "screens/mine/MineDefenseRankRewardInfoPanel.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/ScrollView.h"
#include "model/user/User.h"
#include "net/records/CaveRanking.h"
#include "net/records/MineRanking.h"
#include "screens/rewards/RewardInfoItem.h"
#include "screens/rewards/RewardTotals.h"
#include "tables/Sounds.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/widgets/ZYUIPartclePlay.h"

DESCRIBE(MineDefenseRankRewardInfoPanel) {
    FIELD(buttonConfirm, fanfareEffectGrid, itemTable, labelTitle, labelRecord, labelWave, labelPercent, labelWaveTime,
          labelRewardCount, iconShop, scrollView);
    CLICK(buttonConfirm, ClickCloseBtn);
}

namespace {

using Global::Data::User;

constexpr int FANFARE = 10014;

}  // namespace

void MineDefenseRankRewardInfoPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    shown = data.Get<Opening>(0);
    const bool isCave = shown.type == CAVE;
    // Only the record of the requested type matters here. ShowMine and ShowCave dereference it
    // without another check, so this exit has to come before them.
    if (isCave ? !User().CavePreviousRanking : !User().MineDefencePreviousRanking) return EndPanel();

    // The effect is made once and kept, so a further Init replays the same one.
    if (!partclePlayFanfare)
        partclePlayFanfare = Make<ZYUIPartclePlay>(fanfareEffectGrid, "Effects/UI/eff_Mine_RankFanfare");
    partclePlayFanfare->Play();
    Table::PlaySound(FANFARE, 0.5f);
    labelTitle->SetKey(isCave ? "UI_CAVE_RANKREWARD_TITLE" : "UI_MINE_RANKREWARD_TITLE");
    labelRewardCount->SetText(shown.count > 0 ? "x" + Text::Of(shown.count, "n0") : "");
    isCave ? ShowCave() : ShowMine();
}

void MineDefenseRankRewardInfoPanel::ShowMine() {
    const App::Net::MineRanking& record = *User().MineDefencePreviousRanking;
    ShowRecord(record.ranking, Text::Of(record.context->idx, "n0"), record.context->playTime);
    labelPercent->SetText(Percentage(record.ranking, ""));
    iconShop->SetSpriteName("icon_dia_05");
}

void MineDefenseRankRewardInfoPanel::ShowCave() {
    const App::Net::CaveRanking& record = *User().CavePreviousRanking;
    ShowRecord(record.ranking, Text::Of(record.context->distance, "F0") + " M", record.context->playTime);
    labelPercent->SetText(Percentage(record.ranking, "n"));
    // A box kind without a row in the table leaves the icon as it was.
    if (Table::GenData().ArmsBoxDesc.Contains(shown.box))
        iconShop->SetSpriteName(Table::GenData().ArmsBoxDesc[shown.box].IconSprite());
}

void MineDefenseRankRewardInfoPanel::ShowRecord(int ranking, const std::string& reached, int playTime) {
    labelRecord->SetText(Text::Of(ranking, "n0"));
    labelWave->SetText(reached);
    labelWaveTime->SetText(Util::ConvertSecToTimeString(playTime, Util::MINUTES_SECONDS));
}

// Beyond the first hundred a place says less than the share of the others that it belongs to.
std::string MineDefenseRankRewardInfoPanel::Percentage(int ranking, std::string_view format) const {
    // Places up to 100 give an empty text, and so does a ranking with 100 participants or fewer,
    // which also keeps the divisor above zero. With 1100 ranked, place 350 gives (350 - 100) /
    // 1000 * 100 = 25. The cast to float comes before the division, which would otherwise yield 0
    // for all but the last place.
    constexpr int NAMED_PLACES = 100;
    const int others = shown.ranked - NAMED_PLACES;
    if (ranking <= NAMED_PLACES || others <= 0) return {};
    const float share = static_cast<float>(ranking - NAMED_PLACES) / static_cast<float>(others) * 100;
    return Text::Format(Util::UIText("UI_MINE_RANKREWARD_PERCENTAGE"), Text::Of(share, format));
}

// Init does not call this; whoever opens the panel with several rewards has to.
void MineDefenseRankRewardInfoPanel::SetRewardItems(const App::Net::RewardList& rewards) {
    RewardInfoItem::ShowAll(RewardTotals::InOrder(rewards), itemTable, *scrollView);
}
