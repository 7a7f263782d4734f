#pragma once

#include <vector>

#include "net/connection/Ask.h"
#include "net/protocol/ReqBase.h"

namespace App::Data {

// How fights ended, until the server has answered. Such a report outlives the game's end, and is told again as soon as
// the main screen is back (screens/main/OldFights.h).
class UntoldFights : public Object {
public:
    // The untold fights of the account that is loaded.
    static UntoldFights& Inst();

    // `refused` may hear Result::EXPIRED or NOT_SAVED: then the report stays.
    template <class Operation>
    void Tell(const Ref<typename Operation::Req>& report,
              std::type_identity_t<std::function<void(const typename Operation::Ack&)>> take, Net::OnRefused refused,
              const Net::AskOptions& options = {}) {
        Begin(report);
        const auto taken = [report, take = std::move(take)](const typename Operation::Ack& ack) {
            Inst().End(report, Net::Result::SUCCESS);
            if (take) take(ack);
        };
        const auto notTaken = [report, refused = std::move(refused)](const std::string& result) {
            Inst().End(report, result);
            refused(result);
        };
        Ask<Operation>(report, taken, notTaken, options);
    }

    // How one stood that its player was called away from.
    void Keep(const Ref<Net::ReqBase>& report) {
        Begin(report);
        End(report, Net::Result::EXPIRED);
    }

    template <class Operation>
    bool Has() const {
        return std::ranges::count(reports, Operation::Req::Api, &Report::api) > 0;
    }

    // Without those that are on their way.
    template <class Operation>
    std::vector<Ref<typename Operation::Req>> Waiting() {
        std::vector<Ref<typename Operation::Req>> waiting;
        for (Report& report : reports) {
            if (report.isOnItsWay || report.api != Operation::Req::Api) continue;
            const auto request = waiting.emplace_back(Make<typename Operation::Req>());
            Json::DecodeInto(report.json, *request);
            report.request = request;
        }
        return waiting;
    }

private:
    struct Report {
        std::string api, json;
        Ref<Net::ReqBase> request;  // as it was sent last: the key of its fight may come late
        bool isOnItsWay = false;
    };

    void Begin(const Ref<Net::ReqBase>& request);
    void End(const Ref<Net::ReqBase>& request, const std::string& result);
    std::vector<Report>::iterator Find(const Ref<Net::ReqBase>& request);
    void Load(const std::string& uid);
    void Save() const;

    std::string uid;
    std::vector<Report> reports;  // in the order of the fights
};

}  // namespace App::Data
