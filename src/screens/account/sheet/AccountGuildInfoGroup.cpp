/*
 * Writes the guild's name, the player's grade and the candies; the gold comes separately through
 * SetGuildGold. SetData needs the guild's record to be loaded, which AccountDescriptionGroup
 * checks first.
 */
#include "screens/account/sheet/AccountGuildInfoGroup.h"

#include "engine/draw/Label.h"
#include "model/social/Guild.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CGuildCandy.h"
#include "ui/helpers/RanksAndRegions.h"
#include "ui/helpers/ShowOnly.h"
#include "ui/widgets/AssetLabel.h"

DESCRIBE(AccountGuildInfoGroup) {
    FIELD(labelGuildName, labelGuildMembership, labelGuildGold, candies, crowns);
}

using Global::Data::User;

void AccountGuildInfoGroup::SetData() {
    const App::Net::Guild& guild = *Global::Data::Guild().Data();
    const auto me = std::ranges::find_if(guild.joins, [](const auto& one) { return one->uuid == User().GuildUUID; });
    // A player who is not among the joins gets grade 0.
    const int grade = me == guild.joins.end() ? 0 : (*me)->grade;
    labelGuildName->SetText(guild.name);
    labelGuildMembership->SetText(Util::GetStrGuildGrade(grade));
    // Grades count from 1 and crowns from 0: grade 2 picks crowns[1], and grade 0 gives -1, which
    // is no crown's index.
    Util::ShowOnly(crowns, grade - 1);

    const auto ores = Table::Reader().GuildCandy.Values();
    for (size_t i = 0; i < std::min(ores.size(), candies.size()); ++i)
        candies[i]->SetAsset(static_cast<App::Enum::ASSET>(ores[i].CandyID()));
}

void AccountGuildInfoGroup::SetGuildGold(const std::string& value) {
    labelGuildGold->SetText(value);
}
