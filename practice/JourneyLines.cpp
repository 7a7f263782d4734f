/*
 * Teaches a journey the lines that steer a practice server and the checks that question it. A
 * "server" line goes through Command to an entry of COMMANDS, which plans mischief, moves the
 * clock or changes stored data through Server::Edit. A "fellow" line sends a request as a second
 * player, whose state lasts from line to line. The checks read the journal, the files asked for or
 * the stored account, and return a verdict together with what was found. FIELD=VALUE words are
 * shared by both sides: WithFields writes them and HasFields compares them.
 */
#include "practice/JourneyLines.h"

#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>

#include "core/enums/AUTH_TYPE.h"
#include "engine/base/Numbers.h"
#include "engine/journey/Journey.h"
#include "model/rules/Weapons.h"
#include "net/protocol/Result.h"
#include "practice/Server.h"
#include "practice/account/Calendar.h"
#include "practice/account/CaveNotes.h"
#include "practice/account/Coupons.h"
#include "practice/account/Mailbox.h"
#include "practice/account/MineNotes.h"
#include "practice/lines/Fellow.h"
#include "practice/society/Guilds.h"
#include "practice/society/Standings.h"

namespace Practice {
namespace {

namespace json = boost::json;
using Words = const JourneyLine&;

// Cuts at the first equals sign, so a value may hold more of them: "a=b=c" gives "a" and "b=c". An
// empty value is allowed, a missing sign fails the journey.
std::pair<std::string, std::string> SplitPair(const std::string& word) {
    const size_t at = word.find('=');
    if (at == word.npos) throw JourneyFailure("'" + word + "' is not FIELD=VALUE");
    return {word.substr(0, at), word.substr(at + 1)};
}

// Writes words like "guild.gid=7" into an object. A value that is no JSON is a text, and so is an object
// where a text stood.
std::string WithFields(const std::string& object, Words fields) {
    json::value whole = json::parse(object);
    for (const std::string& word : fields.words) {
        const auto [path, text] = SplitPair(word);
        // Follows the dotted path down and makes what is missing on the way: "guild.gid=7" turns
        // {} into {"guild":{"gid":7}}. A member on the path that is no object is replaced by an
        // empty one.
        json::value* member = &whole;
        for (const std::string& name : Text::Split(path, '.'))
            member = &(member->is_object() ? member->get_object() : member->emplace_object())[name];

        // Asked before the parsing, which overwrites the member and with it the old type.
        const bool isText = member->is_string();
        json::error_code error;
        *member = json::parse(text, error);
        // So "name=Lantern" stores a text, as it does not parse, and a field that held JSON as
        // text keeps holding text when it is given an object. A number over a text does become a
        // number.
        if (error || (isText && member->is_object())) *member = text;
    }
    return json::serialize(whole);
}

// Turns a word into an enum value, and an unknown word into a failure that names it.
template <class E>
E Named(const std::string& word) {
    if (const auto value = ParseEnum<E>(word)) return *value;
    throw JourneyFailure("there is nothing called " + word);
}

// How often a trick is to be played: once if the line does not say.
int Times(Words line, size_t index) {
    return line.Is(index, "always") ? Mischief::ALWAYS : ToInt(line.Number(index, 1));
}

// "90", "15m", "-2h", "1d".
double Seconds(const std::string& word) {
    // Seconds in each unit. A last character that is not among them means that the whole word is a
    // number of seconds.
    static const std::map<char, double> UNITS{{'s', 1}, {'m', 60}, {'h', 3600}, {'d', 86400}};
    // An empty word is caught first, because it has no last character to look at.
    const auto unit = word.empty() ? UNITS.end() : UNITS.find(word.back());
    // "-2h" is -2 * 3600, so -7200, while "90" stays 90.
    return unit == UNITS.end() ? ParseDouble(word) : ParseDouble(word.substr(0, word.size() - 1)) * unit->second;
}

// API [TIMES]. The kind is a template argument, so that each trick becomes a plain function that
// fits into COMMANDS.
template <Trick::Kind kind>
void PlanTrick(Server& server, Words line) {
    server.mischief.Plan(line.Word(0), kind, Times(line, 1));
}

// REWARD_TYPE COUNT [VALUE]. The words are read before the edit begins, so a wrong one fails the
// line before the player is touched.
void Grant(Server& server, Words line) {
    const auto type = Named<REWARD_TYPE>(line.Word(0));
    const int count = ToInt(line.Number(1));
    const int value = ToInt(line.Number(2, 0));
    server.Edit([=](Player& player) { player.Grant(type, count, value); });
}

// BOX REWARD_TYPE COUNT [ID]
void Pack(Server& server, Words line) {
    const auto thing = Make<RewardItem>(static_cast<int>(Named<REWARD_TYPE>(line.Word(1))), ToInt(line.Number(2)),
                                        ToInt(line.Number(3, 0)));
    server.Edit([box = ToInt(line.Number(0)), thing](Player& player) { player.Pack(box, thing); });
}

void SetWallet(Server& server, Words line) {
    // The amount goes straight from text to BigInteger. Reading it as a number first could lose
    // digits of a large balance.
    server.Edit([asset = Named<ASSET>(line.Word(0)), amount = BigInteger(line.Word(1))](Player& player) {
        player.SetBalance(asset, amount);
    });
}

void SetAccount(Server& server, Words line) {
    server.Edit([line](Player& player) {
        // The account is written out as JSON, changed there and read back into the same object, so
        // any field can be set by its path without a command of its own.
        Json::DecodeInto(WithFields(Json::Encode(player.account), line), player.account);
        // Made after the fields are in place, so the deck comes from the account as it now stands.
        App::Data::MakeDuelDeck(*player.account);
    });
}

// HERO LEVEL [GRADE]. A grade that is left out is set to 0, even if the hero already had one.
void SetHero(Server& server, Words line) {
    server.Edit(
        [idx = ToInt(line.Number(0)), level = ToInt(line.Number(1)), grade = ToInt(line.Number(2, 0))](Player& player) {
            // Granted only when missing, so the line also works for a hero the player owns.
            if (!player.account->helpers.Contains(idx)) player.Grant(REWARD_TYPE::CHARACTER, 1, idx);
            player.Hero(idx)->level.SetValue(level);
            player.Hero(idx)->grade.SetValue(grade);
            // Comes last, when level and grade have their new values.
            Player::OpenSkills(*player.Hero(idx));
        });
}

// DISTANCE. Enters a cave run into the standings without anybody playing it; the rest of the run
// keeps its defaults.
void WalkTheCaves(Server& server, Words line) {
    CaveData run;
    run.distance = static_cast<float>(line.Number(0));
    server.Edit([run](Player& player) { Standings::Note(player, run); });
}

void SeedCave(Server& server, Words line) {
    server.Edit([seed = ToInt(line.Number(0))](Player& player) { player.notes.Page<CaveNotes>().nextSeed = seed; });
}

void GiveLeaderPet(Server& server, Words line) {
    server.Edit([idx = ToInt(line.Number(0))](Player& player) {
        // The other pets step down first, which leaves the new one as the single leader.
        for (const auto& [id, other] : player.account->pets) other->leader = false;
        const auto pet = Make<Pet>();
        pet->idx = idx;
        // Numbers go on from the count of pets: with three, the new one is 4. This relies on the
        // ids running from 1 without gaps.
        pet->petId = player.account->pets.Size() + 1;
        pet->level.SetValue(1);
        pet->grade.SetValue(1);
        pet->equip = pet->leader = true;
        player.account->pets.Add(pet->petId, pet);
    });
}

void JoinGuild(Server& server, Words line) {
    server.Edit([gid = ToInt(line.Number(0))](Player& player) {
        // Membership is kept on both sides, in the guild and in the player's account, so both are
        // changed in the same edit.
        Guilds::In(player).ById(gid).Admit(player.Id(), GUILD_MEM_GRD::NORMAL);
        player.account->guild->gid = player.account->guild->mimic = gid;
    });
}

// AUTH_TYPE ID, the two words that "link" and "stranger" share.
App::Net::authTypeInfo LinkIn(Words line) {
    return {static_cast<int>(Named<App::Enum::AUTH_TYPE>(line.Word(0))), line.Word(1)};
}

void Link(Server& server, Words line) {
    server.Edit([&server, link = LinkIn(line)](Player& player) {
        // Links belong to the account's file and not to the player's data, so the file is looked
        // up by uid, which the account holds as text.
        server.accounts->Find(ParseInt64(player.account->uid))->links.push_back(link);
    });
}

// AUTH_TYPE ID [FIELD=VALUE ...]. Creates a second account beside the journey's own, so that a
// link can lead to somebody else.
void AddStranger(Server& server, Words line) {
    AccountFile& stranger = server.accounts->Create();
    stranger.links = {LinkIn(line)};
    server.Edit([&server, uid = stranger.uid, fields = line.Without(2)](Player&) {
        // The player that Edit hands over is left alone. The stranger is built from their own
        // file, found again by uid.
        AccountFile& file = *server.accounts->Find(uid);
        Player player(server, uid, file.game.json);
        Json::DecodeInto(WithFields(Json::Encode(player.account), fields), player.account);
        // This player is a local object, so its changes would be gone at the end of the function
        // if they were not written back here.
        file.game.json = player.Save();
    });
}

void SendMail(Server& server, Words line) {
    // The words become JSON before the edit, so a word without an equals sign fails while the
    // mailbox is still unchanged.
    server.Edit([fields = WithFields("{}", line)](Player& player) {
        const auto mail = Make<InBox>();
        Json::DecodeInto(fields, *mail);
        player.notes.Page<Mailbox>().Deliver(mail);
    });
}

// The mission is on offer, unless the fields say something else.
void PostMission(Server& server, Words line) {
    const auto mission = Make<SoloMission>();
    // Set before the fields are decoded, as it would otherwise overwrite a state given in the
    // line.
    mission->state = 1;
    Json::DecodeInto(WithFields("{}", line), *mission);
    server.Edit([mission](Player& player) { player.account->soloMissions.push_back(mission); });
}

// CODE [FIELD=VALUE ...]. The coupon goes to a page of the world and not to the player's own
// notes.
void AddCoupon(Server& server, Words line) {
    Coupon coupon{.code = line.Word(0)};
    Json::DecodeInto(WithFields("{}", line.Without(1)), coupon);
    server.Edit([coupon](Player& player) { player.world.Page<Coupons>().coupons.push_back(coupon); });
}

// WAVE HERO ... [FIELD=VALUE ...]: a run that has held that wave. The first three heroes fight, the others wait.
void StoreMineRun(Server& server, Words line) {
    constexpr size_t TEAM = 3;
    const auto isPair = [](const std::string& word) { return word.find('=') != std::string::npos; };
    // Counts the words before the first pair: "30 1001 1002 FIELD=5" gives 3, the wave and two
    // heroes. Without a pair it is the count of all words.
    const size_t numbers = std::ranges::find_if(line.words, isPair) - line.words.begin();
    const auto run = Make<MineData>();
    Json::DecodeInto(WithFields("{}", line.Without(numbers)), *run);
    // From here on the values are set after the decoding, so pairs in the line cannot change the
    // wave, the gold or the two teams.
    run->idx = ToInt(line.Number(0));
    run->gold = "0";
    run->playList.resize(TEAM);
    run->holdList.resize(TEAM);
    // Six places are filled whatever the line names. With 3 numbers, places 0 and 1 take words 1
    // and 2, and the other four get a member with its default idx. Place 3 is the first of
    // holdList, as 3 % 3 is 0.
    for (size_t place = 0; place < 2 * TEAM; ++place) {
        const auto member = Make<MineMember>();
        if (place + 1 < numbers) member->idx = ToInt(line.Number(place + 1));
        (place < TEAM ? run->playList : run->holdList)[place % TEAM] = member;
    }
    // The whole page is replaced, so nothing of an earlier run remains.
    server.Edit([run](Player& player) { player.notes.Page<MineNotes>() = {.run = run, .lives = 3}; });
}

// IDX LENGTH [FIELD=VALUE ...]. The event begins at once by the server's clock, and "2h" ends it
// 7200 seconds later.
void Announce(Server& server, Words line) {
    const auto event = Make<EventItem>();
    event->idx = ToInt(line.Number(0));
    event->begin = server.Now();
    event->end = event->begin + ToInt64(Seconds(line.Word(1)));
    // Decoded last, so the fields may replace the begin and the end worked out above.
    Json::DecodeInto(WithFields("{}", line.Without(2)), *event);
    server.Edit([event](Player& player) { player.world.Page<EventNotes>().Announce(event); });
}

// What may follow "server". Each function gets the line without the command's name, so its Word(0)
// is the first argument. They are plain function pointers, so the lambdas here capture nothing.
// "clock" moves the time by a span, while "date" works out the span from the server's present time
// to the given date.
const std::map<std::string, void (*)(Server&, Words)> COMMANDS{
    {"ignore", PlanTrick<Trick::IGNORE>},
    {"drop", PlanTrick<Trick::DROP>},
    {"double", PlanTrick<Trick::DOUBLE>},
    {"close-after", PlanTrick<Trick::CLOSE>},
    {"cut", PlanTrick<Trick::CUT>},
    {"delay", [](Server& s, Words l) { s.mischief.Plan(l.Word(0), Trick::Delay(l.Number(1)), Times(l, 2)); }},
    {"refuse", [](Server& s, Words l) { s.mischief.Plan(l.Word(0), Trick::Refuse(l.Word(1)), Times(l, 2)); }},
    {"refuse-and-close",
     [](Server& s, Words l) {
         // Unlike "refuse" this takes no count: the words are the API and the result.
         s.mischief.Plan(l.Word(0), {Trick::NOTICE, 0, l.Word(1)});
     }},
    {"behave",
     [](Server& s, Words) {
         // Ends both kinds of disturbance, the planned tricks and the published pages.
         s.mischief.Clear();
         s.content.Withdraw();
     }},
    {"push", [](Server& s, Words l) { s.Push(l.Word(0), WithFields("{}", l.Without(1))); }},
    {"critical",
     [](Server& s, Words l) {
         s.Push("_session_notify", json::serialize(json::object{{"result", l.Word(0)}}));
     }},
    {"close", [](Server& s, Words) { s.CloseLines(); }},
    {"stop", [](Server& s, Words) { s.Stop(); }},
    {"silent", [](Server& s, Words) { s.Stop(Server::Presence::SILENT); }},
    {"start", [](Server& s, Words) { s.Start(); }},
    {"clock", [](Server& s, Words l) { s.MoveClock(Seconds(l.Word(0))); }},
    {"date", [](Server& s, Words l) { s.MoveClock(Global::CUtils::ToSecs(LocalTime::Parse(l.Joined())) - s.Now()); }},
    {"page", [](Server& s, Words l) { s.content.Publish(l.Word(0), l.Word(1)); }},
    {"missing", [](Server& s, Words l) { s.content.Publish(l.Word(0), std::nullopt); }},
    {"forget",
     [](Server& s, Words) {
         // Both records are emptied, so later "sent", "requests" and "fetched" checks see what
         // comes after this line.
         s.journal.Clear();
         s.content.ForgetAsked();
     }},
    {"wallet", SetWallet},
    {"grant", Grant},
    {"pack", Pack},
    {"hero", SetHero},
    {"guild", JoinGuild},
    {"pet", GiveLeaderPet},
    {"cave", SeedCave},
    {"walk", WalkTheCaves},
    {"account", SetAccount},
    {"link", Link},
    {"stranger", AddStranger},
    {"mail", SendMail},
    {"mission", PostMission},
    {"coupon", AddCoupon},
    {"event", Announce},
    {"mine", StoreMineRun},
};

void Command(Server& server, Words line) {
    const auto command = COMMANDS.find(line.Word(0));
    if (command == COMMANDS.end()) throw JourneyFailure("the server cannot '" + line.Word(0) + "'");
    command->second(server, line.Without(1));
}

// True if each word fits the request. The path "answer" stands for the result it was answered
// with, other paths look into its JSON. A field that is missing does not fit, and an empty list of
// words fits any request.
bool HasFields(const Journal::Entry& request, Words fields) {
    return std::ranges::all_of(fields.words, [&](const std::string& word) {
        const auto [path, wanted] = SplitPair(word);
        const auto value = path == "answer" ? request.result : request.Field(path);
        return value && MatchesPattern(*value, wanted);
    });
}

// [COUNT] API [FIELD=VALUE ...]
Finding Sent(const Server& server, Words line) {
    // A leading number asks for exactly that many, and 0 for none at all. Without one, a single
    // fitting request is enough.
    const std::optional<int> count = TryParseInt(line.Word(0));
    const JourneyLine rest = line.Without(count ? 1 : 0);
    const JourneyLine fields = rest.Without(1);

    // Requests still waiting for their answer are not among these.
    const auto requests = server.journal.Answered(rest.Word(0));
    const auto fitting =
        std::ranges::count_if(requests, [&](const auto& request) { return HasFields(request, fields); });

    // The text tells how near the check came: how many requests of this API there were, and what
    // the last one held.
    std::string found = Text::Format("{0} of {1} fit", fitting, requests.size());
    if (!requests.empty())
        found +=
            Text::Format("; the last, answered {0}: {1}", requests.back().result, Json::Excerpt(requests.back().json));
    return {count ? fitting == *count : fitting > 0, found};
}

// API API ...: all that has arrived but heartbeats, in this order.
Finding Requests(const Server& server, Words line) {
    std::vector<std::string> arrived;
    for (const Journal::Entry& entry : server.journal.entries)
        if (entry.api != "_heart_beat") arrived.push_back(entry.api);
    // The lists must be equal as a whole, so one request more, one fewer or a changed order fails
    // the check.
    return {arrived == line.words, Text::Join(arrived, " ")};
}

// [COUNT] PATH
Finding Fetched(const Server& server, Words line) {
    // The count works as in Sent: exact when given, otherwise at least one. The path is matched as
    // a pattern.
    const std::optional<int> count = TryParseInt(line.Word(0));
    const auto fitting = std::ranges::count_if(server.content.Asked(), [&](const std::string& path) {
        return MatchesPattern(path, line.Word(count ? 1 : 0));
    });
    return {count ? fitting == *count : fitting > 0, Text::Format("{0} such files were asked for", fitting)};
}

// FIELD=VALUE ...
Finding Stored(Server& server, Words fields) {
    // The account is put into a journal entry so that HasFields can compare it just like a
    // request.
    Journal::Entry account;
    const auto json = std::make_shared<std::string>();
    // The edit changes nothing and is used to reach the player. The text is read right below, so
    // the function has to have run by the time Edit returns.
    server.Edit([json](Player& player) { *json = Json::Encode(player.account); });
    account.json = *json;

    std::vector<std::string> found;
    for (const std::string& word : fields.words) {
        const std::string path = SplitPair(word).first;
        // Shows the present value of each path asked for, so a failed check tells what was there
        // instead.
        found.push_back(path + "=" + account.Field(path).value_or("nothing"));
    }
    return {HasFields(account, fields), Text::Join(found, " ")};
}

// Somebody who plays beside the journey.
struct Company {
    // Empty until the first "fellow" line.
    std::optional<Fellow> fellow;
    std::string gameKey;  // of the fight that they began last
};

// API [FIELD=VALUE ...]
void AskAsFellow(Server& server, Company& company, Words line) {
    // Made once and then kept, so that later lines speak for the same player.
    if (!company.fellow) company.fellow.emplace(server);
    // The key of the last fight goes along with each request, so journeys need not know it; a
    // gameKey in the line replaces it.
    const std::string key = json::serialize(json::object{{"gameKey", company.gameKey}});
    const std::string reply = company.fellow->Ask(line.Word(0), WithFields(key, line.Without(1)));
    const Journal::Entry answer{.json = reply};
    // A reply without a result counts as refused too, since an empty optional is unequal to any
    // value.
    if (answer.Field("result") != App::Net::Result::SUCCESS) throw JourneyFailure("they were answered " + reply);
    // Each reply sets the key anew, and one without a key clears it.
    company.gameKey = answer.Field("gameKey").value_or("");
}

}  // namespace

// The server is given as a function and called when a line runs, so the lines may be taught before
// the server exists.
void TeachServerLines(Journey& journey, std::function<Server&()> server) {
    journey.AddCommand(
        "server", [server](Words line) { Command(server(), line); }, Journey::Needs::NOTHING);
    // The company is shared by the copies of this function, which keeps one fellow and one key for
    // the whole journey.
    journey.AddCommand("fellow", [server, company = std::make_shared<Company>()](Words line) {
        AskAsFellow(server(), *company, line);
    });
    journey.AddCheck("sent", [server](Words line) { return Sent(server(), line); });
    journey.AddCheck("requests", [server](Words line) { return Requests(server(), line); });
    journey.AddCheck("fetched", [server](Words line) { return Fetched(server(), line); });
    journey.AddCheck("stored", [server](Words line) { return Stored(server(), line); });
}

}  // namespace Practice
