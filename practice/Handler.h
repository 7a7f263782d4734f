#pragma once

#include "practice/account/Player.h"
#include "practice/server/Call.h"
#include "practice/server/DueList.h"
#include "practice/server/Handlers.h"
#include "tables/Tables.h"

// All that a file in practice/handlers needs beside its operations (docs/practice.md). Inside namespace Practice:
//
//     HANDLE(OpenBox) {
//         player.TakeBox(req.boxID, req.count);
//         ack.rewardList = player.OpenBox(req.boxID, req.count);
//     }
//
// A handler that returns has succeeded, and what it changed is stored. One that refuses or throws has changed nothing.
// While it runs, Table::Reader(), Global::Utils() and Core::Player are the server's own.
#define HANDLE(Operation) PRACTICE_HANDLER(Operation, Player, player)

// What happens by the clock. `due` is the struct that a handler planned with player.Plan(time, Due{...}), and `player`
// who planned it, perhaps long gone; others are reached by their guild, by mail or by player.Notify(uid, ...).
#define WHEN_DUE(Due)                                                                                               \
    static void When##Due(Player&, const Due&);                                                                     \
    static const bool registered##Due = DueList::Register(Due::NAME, [](Player& player, const std::string& about) { \
        Due due;                                                                                                    \
        Json::DecodeInto(about, due);                                                                               \
        When##Due(player, due);                                                                                     \
    });                                                                                                             \
    static void When##Due([[maybe_unused]] Player& player, [[maybe_unused]] const Due& due)

// The same for what a device may ask before it has an account; it gets `call` in place of `player`.
#define HANDLE_VISITOR(Operation) PRACTICE_HANDLER(Operation, Call, call)

#define PRACTICE_HANDLER(Operation, Asker, asker)                                                            \
    static void Handle##Operation(Asker&, const Operation::Req&, AckOf<Operation>&);                         \
    static const bool registered##Operation = Handlers::Add<Operation, Asker>(&Handle##Operation);           \
    static void Handle##Operation([[maybe_unused]] Asker& asker, [[maybe_unused]] const Operation::Req& req, \
                                  [[maybe_unused]] AckOf<Operation>& ack)
