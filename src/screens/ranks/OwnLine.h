#pragma once

#include "model/social/Guild.h"
#include "model/user/User.h"
#include "ui/helpers/GuildEmblem.h"

// A guild that has not chosen its arms has the first of each kind.
inline Ref<App::Net::Guild::Emblem> ArmsOf(const App::Net::Guild& guild) {
    using Emblem = App::Net::Guild::Emblem;
    const auto arms = guild.emblem ? Make<Emblem>(*guild.emblem) : Make<Emblem>();
    arms->flagcolor = std::max(arms->flagcolor, Util::FIRST_FLAG);
    arms->pattern = std::max(arms->pattern, Util::FIRST_PATTERN);
    arms->mark = std::max(arms->mark, Util::FIRST_MARK);
    return arms;
}

// The player as the top lists of mine and cave write one, with that record: the server sends it without the rest.
template <class Ranking>
Ref<Ranking> Introduce(const Ranking& record) {
    const App::Data::User& user = Global::Data::User();
    const auto own = Make<Ranking>(record);
    auto& context = *(own->context = Make<typename Ranking::Context>(*record.context));
    context.nick = user.Nick();
    context.partyLv = user.PartyLv();
    context.sealId = user.CurrentSeal();
    context.guildName.clear();
    if (const Ref<App::Net::Guild>& guild = Global::Data::Guild().Data()) {
        context.guildName = guild->name;
        context.emblem = ArmsOf(*guild);
    }
    return own;
}

// The player at that place of the other top lists.
template <class Summary>
Ref<Summary> Introduce(int ranking) {
    const auto own = Make<Summary>();
    own->ranking = ranking;
    const App::Data::User& user = Global::Data::User();
    own->nick = user.Nick();
    own->level = user.PartyLv();
    own->sealId = user.CurrentSeal();
    if (const Ref<App::Net::Guild>& guild = Global::Data::Guild().Data()) {
        own->guildName = guild->name;
        own->guildEmblem = ArmsOf(*guild);
    }
    return own;
}
