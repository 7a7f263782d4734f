/*
 * Shows whom one guild member took into a raid fight, with the party in the first grid and the
 * bench in the second, each with its own notice when empty. The opening must carry a fight, since
 * Init dereferences it at once.
 */
#include "screens/raid/RaidDamageRankPartyDetailPanel.h"

#include "engine/draw/Label.h"
#include "model/rules/Raids.h"
#include "model/social/Guild.h"
#include "screens/ranks/ResultRankItem.h"
#include "tables/texts/UIText.h"
#include "ui/widgets/Rows.h"

DESCRIBE(RaidDamageRankPartyDetailPanel) {
    FIELD(buttonClose, labelTitle, grids, nobody);
    CLICK(buttonClose, ClickCloseBtn);
}

namespace {

void ShowTeam(const Ref<Node>& grid, const App::Net::StringMap<int>& team) {
    const auto rows = Rows<ResultRankItem>(grid, Template::Find("UI/Raid/RaidResultDamageItem"), team.Size());
    auto row = rows.begin();
    // The row iterator moves on before the row's Init runs, so a failing hero still uses up its
    // own row.
    for (const auto& [hero, grade] : team)
        Guard("a member of a raid's party", [&, idx = static_cast<int>(hero)] { (*row++)->Init(idx, std::nullopt); });
}

}  // namespace

void RaidDamageRankPartyDetailPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    const App::Net::RaidBoss::Join& join = *data.Get<Opening>(0).fight;
    const auto member = Global::Data::Guild().FindMember(join.uuid);
    // Someone who has left the guild has no nick to look up, so a fixed text takes its place.
    labelTitle->SetText(member ? member->nick : Util::UIText("UI_GUILD_107"));
    ShowTeam(grids.at(0), join.joins);
    ShowTeam(grids.at(1), join.standBy);
    nobody.at(0)->SetActive(join.joins.Size() == 0);
    nobody.at(1)->SetActive(join.standBy.Size() == 0);
}
