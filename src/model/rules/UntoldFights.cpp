/*
 * Keeps the reports of ended fights in a file for each player, so that they outlast the running
 * game. Begin notes a report as on its way, and End drops it or keeps it for another try,
 * depending on the result. Both rewrite the whole file at once, so the list in memory can be
 * replaced when the player changes.
 */
#include "model/rules/UntoldFights.h"

#include "core/links/Player.h"
#include "core/log/AppLogger.h"
#include "engine/base/Log.h"
#include "engine/base/Service.h"
#include "engine/system/Files.h"

namespace App::Data {
namespace {

// What a report looks like in the file. Neither the request object nor isOnItsWay is stored, so a
// loaded report has only its api and its JSON.
struct Kept {
    std::string api;
    Json::Raw report;
    FIELDS(api, report);
};

std::string FileOf(const std::string& uid) {
    return Files::Inst().PathOf("USER/" + uid + ".fights.dat");
}

}  // namespace

UntoldFights& UntoldFights::Inst() {
    auto& fights = Service<UntoldFights>();
    // A change of player is noticed here, on access, so go through Inst() each time rather than
    // keep the reference across a login.
    if (const std::string uid = Core::Player::Inst().Uid(); uid != fights.uid) fights.Load(uid);
    return fights;
}

std::vector<UntoldFights::Report>::iterator UntoldFights::Find(const Ref<Net::ReqBase>& request) {
    return std::ranges::find_if(reports, [&](const Report& report) { return report.request == request; });
}

void UntoldFights::Begin(const Ref<Net::ReqBase>& request) {
    auto report = Find(request);
    // A request that is begun again reuses its entry. The iterator has to be taken from insert,
    // since the vector may have moved its elements.
    if (report == reports.end()) report = reports.insert(report, {.api = request->api, .request = request});
    report->json = Json::Encode(*request);
    report->isOnItsWay = true;
    Save();
}

// A refusal means that the server has heard it before, or wants it no more; but not when it could save nothing.
void UntoldFights::End(const Ref<Net::ReqBase>& request, const std::string& result) {
    // Load may have replaced the list while the request was under way; then there is nothing to
    // end.
    const auto found = Find(request);
    if (found == reports.end()) return;
    if (result == Net::Result::EXPIRED || result == Net::Result::WAITING || result == Net::Result::NOT_SAVED) {
        found->isOnItsWay = false;
        found->json = Json::Encode(*request);
    } else {
        reports.erase(found);
    }
    Save();
}

void UntoldFights::Load(const std::string& owner) {
    uid = owner;
    // Cleared before the file is read, so that a missing or unreadable one leaves an empty list
    // and not the reports of the player before.
    reports.clear();
    if (uid.empty()) return;
    Guard("UntoldFights", [&] {
        const std::optional<std::string> text = Files::Inst().Read(FileOf(uid));
        if (!text) return;
        std::vector<Kept> kept;
        Json::DecodeInto(*text, kept);
        for (const Kept& one : kept) reports.push_back({.api = one.api, .json = one.report.json});
    });
}

void UntoldFights::Save() const {
    if (uid.empty()) return;
    std::vector<Kept> kept;
    for (const Report& report : reports) kept.push_back({report.api, {report.json}});
    Guard("UntoldFights", [&] {
        // No reports means no file, which Load takes for an empty list.
        if (kept.empty())
            Files::Inst().Delete(FileOf(uid));
        else
            Files::Inst().WriteCopy(FileOf(uid), Json::Encode(kept));
    });
}

}  // namespace App::Data
