#include "model/user/GoldReport.h"

#include "model/user/User.h"
#include "net/connection/ApiTrans.h"
#include "net/connection/ServerNotices.h"

namespace App::Data {

Ref<GoldReport::Req> GoldReport::Take() {
    const User& user = Global::Data::User();
    if (!user.IsLoaded() || Net::AssetApplyGold::Inst().actions.empty()) return nullptr;
    const Ref<Req> report = Net::AssetApplyGold::Inst().Clone();
    report->golds = Global::Data::User().Assets()[Enum::ASSET::GOLD]->Value().ToNet();
    return report;
}

void GoldReport::Send(const Ref<Req>& report) {
    if (!report) return;
    ApiTrans::Inst().Push(report, [report](const std::string& result, const auto&, const auto&) {
        if (result == Net::Result::SUCCESS) return;
        const bool isRefused = result != Net::Result::EXPIRED;
        if (!isRefused || Net::AssetApplyGold::Inst().NoteRefusal(*report)) PutBack(report);
        if (isRefused) Net::ServerNotices::Inst().OutOfStep();
    });
}

void GoldReport::PutBack(const Ref<Req>& report) {
    const User& user = Global::Data::User();
    if (!report || !user.IsLoaded() || report->reborn != user.Reborn()->count) return;
    auto& waiting = Net::AssetApplyGold::Inst().actions;
    waiting.insert(waiting.end(), report->actions.begin(), report->actions.end());
    std::ranges::sort(waiting, {}, [](const auto& action) { return action->order; });  // gold comes before its levels
}

}  // namespace App::Data
