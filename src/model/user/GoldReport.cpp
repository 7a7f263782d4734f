/*
 * Hands the gathered gold actions to the server and brings them back when a report fails to get
 * through. Take makes a report and remembers it; the report then goes out through Send, or inside
 * another request whose sender calls PutBack if no answer comes. Actions that return join the next
 * waiting report of the same return count, or else the ones still gathering.
 */
#include "model/user/GoldReport.h"

#include "engine/base/Service.h"
#include "model/user/User.h"
#include "net/connection/ApiTrans.h"
#include "net/connection/ServerNotices.h"

namespace App::Data {
namespace {

// The reports that still wait for an answer, in their order.
struct Untold {
    std::vector<Lease<GoldReport::Req>> reports;
};

// Where what a report held goes on: the next one has not left yet.
std::vector<Ref<GoldReport::Req::Action>>& ActionsAfter(const Ref<GoldReport::Req>& report) {
    auto& reports = Service<Untold>().reports;
    const auto found = std::ranges::find_if(reports, [&](const auto& each) { return each.Lock() == report; });
    // The search starts behind the report itself. A report that is not in the list has no
    // successor, so its actions go to those still gathering.
    const auto next = std::find_if(found == reports.end() ? found : found + 1, reports.end(),
                                   [&](const auto& each) { return each && each->reborn == report->reborn; });
    return next == reports.end() ? Net::AssetApplyGold::Inst().actions : next->Lock()->actions;
}

}  // namespace

Ref<GoldReport::Req> GoldReport::Take() {
    const User& user = Global::Data::User();
    if (!user.IsLoaded() || Net::AssetApplyGold::Inst().actions.empty()) return nullptr;
    const Ref<Req> report = Net::AssetApplyGold::Inst().Clone();
    report->golds = Global::Data::User().Assets()[Enum::ASSET::GOLD]->Value().ToNet();
    auto& untold = Service<Untold>().reports;
    // Leases whose report is gone are dropped here, which keeps the list from growing with every
    // report.
    std::erase_if(untold, [](const auto& each) { return !each; });
    untold.push_back(report);
    return report;
}

void GoldReport::Send(const Ref<Req>& report) {
    if (!report) return;
    ApiTrans::Inst().Push(report, [report](const std::string& result, const auto&, const auto&) {
        if (result == Net::Result::SUCCESS) return;
        const bool isRefused = result != Net::Result::EXPIRED;
        // Without an answer the actions always go back; after a refusal only if NoteRefusal
        // agrees, and then the account is also declared out of step.
        if (!isRefused || Net::AssetApplyGold::Inst().NoteRefusal(*report)) PutBack(report);
        if (isRefused) Net::ServerNotices::Inst().OutOfStep();
    });
}

void GoldReport::PutBack(const Ref<Req>& report) {
    const User& user = Global::Data::User();
    // Actions from before a return are dropped, since they no longer belong to the present count.
    if (!report || !user.IsLoaded() || report->reborn != user.Reborn()->count) return;
    auto& waiting = ActionsAfter(report);
    waiting.insert(waiting.end(), report->actions.begin(), report->actions.end());
    // Returned actions were appended behind newer ones: 5, 6 with 3, 4 added becomes 3, 4, 5, 6.
    std::ranges::sort(waiting, {}, [](const auto& action) { return action->order; });  // gold comes before its levels
}

}  // namespace App::Data
