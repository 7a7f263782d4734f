#include "ui/views/FilmRewards.h"

#include "battle/managers/Battle.h"
#include "battle/mode/GameMode.h"
#include "core/json/NJson.h"
#include "core/settings/GameOption.h"
#include "engine/audio/Audio.h"
#include "engine/base/Service.h"
#include "engine/system/Prefs.h"
#include "model/rules/Purchases.h"
#include "model/rules/ShopTime.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CADShop.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/RewardScreens.h"

namespace App::UI::FilmRewards {
namespace {

using Global::Data::User;
using Net::OpenAdFreeBox;
using Net::ShopBuyGoods;

struct Film : Core::Record {
    bool isBox = false;
    int idx = 0;
    std::string golds;  // what a stage was worth then
    double before = 0;  // what EndOf said then
    FIELDS(isBox, idx, golds, before);

    Lease<Net::Account> asked;  // the account for which it was last asked for
};

// Those of one account that are not answered yet.
struct Notes {
    std::string uid;
    std::vector<Ref<Film>> films;

    static Notes& Now() {
        Notes& notes = Service<Notes>();
        if (std::exchange(notes.uid, User().Uid()) != User().Uid()) notes.Load();
        return notes;
    }
    void Load() {
        films = NJson::Decode<std::vector<Ref<Film>>>(Prefs::GetString(Key(), "[]")).value_or(decltype(films)());
    }
    void Save() const {
        films.empty() ? Prefs::DeleteKey(Key()) : Prefs::SetString(Key(), Json::Encode(films));
        Prefs::Save();
    }
    std::string Key() const { return "WatchedFilms" + uid; }
};

void Forget(const Ref<Film>& film) {
    if (std::erase(Notes::Now().films, film)) Notes::Now().Save();
}

// Until when the account has a buff, or has to wait for another box; of what runs only while the game is played, how
// many seconds are left. Either way a reward adds its whole length.
double EndOf(const Film& film) {
    if (film.isBox) {
        const auto opened = User().AdFreeBoxOpenNum().GetOr(film.idx);
        const auto again = opened ? LocalTime::TryParse(opened->date) : std::nullopt;
        return again ? static_cast<double>(again->Seconds()) : 0;
    }
    const auto item = User().Shops().GetOr(film.idx);
    if (!item) return 0;
    return ShopTime::EndsByClock(*item) ? item->CoolTime() : item->TTL();
}

double LengthOf(const Film& film) {
    if (film.isBox) return Table::Reader().ADShop[film.idx].Cooltime();
    const auto row = Table::Reader().Shop[film.idx];
    return row.Lifetime() > 0 ? row.Lifetime() : row.Cooltime();
}

// The server may have heard of it although its answer was lost. Some of an older buff may have run out meanwhile.
bool HasArrived(const Film& film) {
    return EndOf(film) - film.before > LengthOf(film) / 2;
}

void Ask(const Ref<Film>& film, const ActionIsSuccess& next, const Net::OnRefused& tell) {
    film->asked = User().data;
    const auto refused = [=](const std::string& result) {
        const bool isUnknown = result == Net::Result::EXPIRED || result == Net::Result::UNREADABLE;
        if (!isUnknown) Forget(film);
        tell(result);
        next(false);
    };
    if (film->isBox) {
        const auto take = [=](const OpenAdFreeBox::Ack& ack) {
            Data::TakeFreeBox(film->idx, ack);
            Forget(film);
            Global::UI::Panel().ShowPanel(RewardsOpening{.rewards = {ack.rewardList}});
            next(true);
        };
        ::Ask<OpenAdFreeBox>(Make<OpenAdFreeBox::Req>(film->idx), take, refused);
    } else {
        const auto take = [=](const ShopBuyGoods::Ack& ack) {
            BuffShopMap::Take(ack);
            GameOption::PlayEffect(Audio::Clip("Sound/buff"));
            Forget(film);
            next(true);
        };
        const auto request = Make<ShopBuyGoods::Req>();
        request->idx = film->idx;
        request->golds = film->golds;
        ::Ask<ShopBuyGoods>(request, take, refused);
    }
}

}  // namespace

void Claim(Kind kind, int idx, ActionIsSuccess next) {
    const auto film = Make<Film>();
    film->isBox = kind == Kind::BOX;
    film->idx = idx;
    film->golds = Global::Manager::Battle().Now()->StageGainGolds().ToNet();
    film->before = EndOf(*film);
    Notes::Now().films.push_back(film);
    Notes::Now().Save();
    Ask(film, next, Net::ShowRefusal);
}

void ClaimAgain() {
    for (const Ref<Film>& film : std::vector(Notes::Now().films)) {
        if (film->asked && film->asked.Get() == User().data.Get()) continue;
        if (HasArrived(*film))
            Forget(film);
        else
            Ask(film, nullptr, Net::SILENTLY);
    }
}

}  // namespace App::UI::FilmRewards
