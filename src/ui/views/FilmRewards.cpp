#include "ui/views/FilmRewards.h"

#include "battle/managers/Battle.h"
#include "battle/mode/GameMode.h"
#include "core/settings/GameOption.h"
#include "engine/audio/Audio.h"
#include "model/rules/EventGifts.h"
#include "model/rules/Purchases.h"
#include "model/rules/WatchedFilm.h"
#include "model/user/User.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/RewardScreens.h"

namespace App::UI::FilmRewards {
namespace {

using Global::Data::User;
using Net::FacebookPost;
using Net::OpenAdFreeBox;
using Net::ShopBuyGoods;

struct Film : Data::WatchedFilm {
    static constexpr const char* NAME = "WatchedFilms";
    bool isBox = false, isNews = false;
    int idx = 0;
    std::string golds;  // what a stage was worth then
    FIELDS(isBox, isNews, idx, golds);

    Lease<Net::Account> asked;  // the account for which it was last asked for
};

using Films = Data::DeviceNotes<Film>;

void Ask(const Ref<Film>& film, const ActionIsSuccess& next, const Net::OnRefused& tell, bool isCovered = false) {
    film->asked = User().data;
    const auto refused = [=](const std::string& result) {
        using namespace Net::Result;
        const bool isUnheard = result == NOT_SAVED || result == WAITING;
        const bool isRefused = !isUnheard && result != EXPIRED && result != UNREADABLE;
        if (isRefused) Films::Inst().Remove(film);
        if (isUnheard) film->asked = {};  // with the next stage
        tell(result);
        next(false);
    };
    if (film->isNews) {
        const auto take = [=](const FacebookPost::Ack& ack) {
            Data::Take(ack);
            Films::Inst().Remove(film);
            next(true);
        };
        const auto request = Make<FacebookPost::Req>();
        request->film = film->name;
        ::Ask<FacebookPost>(request, take, refused, {.covered = isCovered});
    } else if (film->isBox) {
        const auto take = [=](const OpenAdFreeBox::Ack& ack) {
            Data::TakeFreeBox(film->idx, ack);
            Films::Inst().Remove(film);
            Global::UI::Panel().ShowPanel(RewardsOpening{.rewards = {ack.rewardList}});
            next(true);
        };
        const auto request = Make<OpenAdFreeBox::Req>(film->idx);
        request->film = film->name;
        ::Ask<OpenAdFreeBox>(request, take, refused);
    } else {
        const auto take = [=](const ShopBuyGoods::Ack& ack) {
            BuffShopMap::Take(ack);
            GameOption::PlayEffect(Audio::Clip("Sound/buff"));
            Films::Inst().Remove(film);
            next(true);
        };
        const auto request = Make<ShopBuyGoods::Req>();
        request->idx = film->idx;
        request->golds = film->golds;
        request->film = film->name;
        ::Ask<ShopBuyGoods>(request, take, refused);
    }
}

}  // namespace

bool IsOwed(Kind kind, int idx) {
    return std::ranges::any_of(Data::UnusedFilms<Film>(), [=](const Ref<Film>& film) {
        return !film->isNews && film->isBox == (kind == Kind::BOX) && film->idx == idx;
    });
}

void Claim(Kind kind, int idx, ActionIsSuccess next) {
    const auto film = Make<Film>();
    film->isBox = kind == Kind::BOX;
    film->isNews = kind == Kind::NEWS;
    film->idx = idx;
    if (kind == Kind::BUFF) film->golds = Global::Manager::Battle().Now()->StageGainGolds().ToNet();
    Films::Inst().Add(film);
    Ask(film, next, Net::ShowRefusal, film->isNews);
}

void ClaimAgain() {
    for (const Ref<Film>& film : Data::UnusedFilms<Film>())
        if (film->asked.Get() != User().data.Get()) Ask(film, nullptr, Net::SILENTLY);
}

}  // namespace App::UI::FilmRewards
