/*
 * Answers with the event notes kept in the server's world, and pays diamonds for a post until the
 * day's limit is reached.
 */
#include "net/operations/Events.h"

#include "practice/Handler.h"
#include "practice/Server.h"
#include "practice/account/Calendar.h"
#include "tables/rows/CFacebookShare.h"

namespace Practice {

// The first heartbeat asks for it, with or without an account.
HANDLE_VISITOR(EventGet) {
    EventNotes& announced = call.server.world.Page<EventNotes>();
    if (call.server.hasSeasons) announced.AnnounceSeasons();
    ack.version = announced.version;
    ack.events = announced.events;
}

HANDLE(FacebookPost) {
    const auto rows = Table::Reader().FacebookShare.Values();
    Account::JoinItem& posts = *player.account->fbPost;
    // The count is taken before the date and the count are overwritten below. With a limit of 3,
    // counts 0 to 2 are paid and 3 is refused.
    const int today = posts.Count();
    Require(!rows.empty() && today < Table::ConstInt("Daily_FacebookShare_Limit"), "__not_existed_reward");
    posts._d = Global::Utils().ToLocalTime().ToString("yyMMdd");
    posts._c = today + 1;
    ack.gain = player.Give(ASSET::DIAMOND, rows.front().RewardGem());
    ack.post = player.account->fbPost;
}

}  // namespace Practice
