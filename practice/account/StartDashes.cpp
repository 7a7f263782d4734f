/*
 * Keeps the fetched presents of the road in step with a table that can grow between its old rows.
 * The account stores only a position for each map, so the page remembers row ids; when the row
 * count has changed, Arrive works out the position anew from the ids and mails what now lies
 * before it.
 */
#include "practice/account/StartDashes.h"

#include <ranges>

#include "practice/account/Mailbox.h"
#include "practice/society/Guilds.h"
#include "tables/Tables.h"

namespace Practice {

FIELDS_OF(StartDashes, known, fetched);

namespace {

constexpr int LAST_OF_THE_FIRST = 20;  // accounts that only know the number have fetched these, one after the other

}  // namespace

std::vector<TBL::Data::CStartDash> StartDashes::Of(const Account& account, int mapId) {
    std::vector<TBL::Data::CStartDash> presents;
    for (const auto [id, row] : Table::Reader().StartDash) {
        const int forState = row.ConditionUserType();
        // A condition from 1 to 3 admits only accounts in that state; other numbers admit
        // everybody.
        const bool isAdmitted = forState < 1 || forState > 3 || forState == static_cast<int>(account.accountState);
        if (row.MapID() == mapId && isAdmitted) presents.push_back(row);
    }
    return presents;
}

void StartDashes::Arrive(Player& player) {
    StartDashes& page = player.notes.Page<StartDashes>();
    const size_t rows = Table::Reader().StartDash.Count();
    const size_t before = std::exchange(page.known, rows);
    if (before == rows) return;

    for (const auto& [mapId, progress] : player.account->startDash) {
        const auto presents = Of(*player.account, static_cast<int>(mapId));
        const auto isFetched = [&](const auto& row) { return std::ranges::count(page.fetched, row.ID()) > 0; };
        // Without earlier notes, the ids are derived from the step. With step 2 and rows 1, 25, 2,
        // the ids 1 and 2 count as fetched; the loop below then sets the step to 3, and row 25
        // goes out by mail.
        int left = before == 0 ? progress->step : 0;
        for (const auto& row : presents)
            if (row.ID() <= LAST_OF_THE_FIRST && left-- > 0) page.fetched.push_back(row.ID());

        for (size_t last = presents.size(); last > 0; --last) {
            if (!isFetched(presents[last - 1])) continue;
            progress->step = static_cast<int>(last);
            break;
        }
        for (const auto& row : presents | std::views::take(progress->step)) {
            if (isFetched(row)) continue;
            // Noted as fetched, so that the next change of the table does not mail it again.
            page.fetched.push_back(row.ID());
            const auto mail = MailWithBox("UI_START_DASH", row.ContainerName(), row.BoxID());
            mail->body = "UI_START_DASH_MAIL";
            player.notes.Page<Mailbox>().Deliver(mail);
        }
    }
}

}  // namespace Practice
