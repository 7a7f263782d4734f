// How others see the player: nickname and seal.
#include "engine/base/Numbers.h"
#include "model/rules/BannedWords.h"
#include "net/operations/Progress.h"
#include "practice/Handler.h"
#include "practice/society/Standings.h"
#include "tables/rows/CCharSeal.h"

namespace Practice {
namespace {

constexpr size_t SHORTEST_NICK = 2, LONGEST_NICK = 30;  // in UTF-16 units
// One of these anywhere in a nickname is enough to refuse it.
constexpr char SPECIAL[] = " \t\r\n\v\f[~/!#$%^&*()=+|\\:;?\"<>'@";

// The order gives the numbers that CharSeal rows use: 0, 1 and 2.
enum SealCondition { ALWAYS, MISSION, ACHIEVEMENT };

// A sign above 0xFFFF takes two UTF-16 units and so counts twice: two letters and one emoji make
// 4.
size_t LengthOf(const std::string& nick) {
    const std::u32string signs = Text::ToCodePoints(nick);
    return signs.size() + std::ranges::count_if(signs, [](char32_t sign) { return sign > 0xFFFF; });
}

// Players without a nickname are called like that: Lantern12.
bool LooksUnnamed(const std::string& nick) {
    constexpr std::string_view NAME = Player::UNNAMED;
    // The second substr would throw on a nickname shorter than the prefix; it is reached only once
    // the prefix has matched.
    return Text::EqualsIgnoringCase(nick.substr(0, NAME.size()), NAME) && TryParseInt64(nick.substr(NAME.size()));
}

// An achievement that was never begun, or a condition not listed here, leaves the seal closed.
bool IsOpen(const Account& account, TBL::Data::CCharSeal seal) {
    switch (seal.ReqCheckData()) {
        case ALWAYS: return true;
        case MISSION: return std::ranges::count(account.tutorial, seal.ReqDataID()) > 0;
        case ACHIEVEMENT: {
            const auto achievement = account.achieves.GetOr(seal.ReqDataID());
            return achievement && achievement->level >= seal.ReqDataLevel();
        }
        default: return false;
    }
}

}  // namespace

HANDLE(NickUpdate) {
    // A reference, so the assignment further down changes the account itself.
    std::string& nick = player.account->nick;
    const size_t length = LengthOf(req.nick);
    Require(length >= SHORTEST_NICK && length <= LONGEST_NICK && req.nick.find_first_of(SPECIAL) == req.nick.npos);
    Require(!Util::CheckProhibitText(req.nick), "__nick_banned");
    Require(req.nick != nick, "__nick_same");
    Require(!LooksUnnamed(req.nick), "__nick_already_existed");
    // The player's own row is passed over, so they may change just the case of their letters.
    for (const Standing& one : player.world.Read<Standings>().today)
        Require(one.uid == player.Id() || !Text::EqualsIgnoringCase(one.nick, req.nick), "__nick_already_existed");

    // The first nickname is free. Payment comes after all the checks, so a refused name costs
    // nothing.
    if (!nick.empty()) ack.remain = player.Remain(player.Pay(ASSET::DIAMOND, Table::ConstInt("NickName_Price")));
    nick = req.nick;
    Standings::Rename(player);
}

HANDLE(MySealUpdate) {
    Require(IsOpen(*player.account, Table::Reader().CharSeal[req.sealIndex]), NOT_OWNED);
    ack.currentSeal = player.account->currentSeal = req.sealIndex;
}

}  // namespace Practice
