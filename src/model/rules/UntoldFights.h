#pragma once

#include <map>

#include "net/connection/Ask.h"

namespace App::Data {

// How fights ended, until the server has answered. Such a report outlives the game's end, and is told again as soon as
// the main screen is back (screens/main/OldFights.h).
class UntoldFights : public Object {
public:
    // Those of the account that is loaded.
    static UntoldFights& Inst();

    // `refused` may hear Result::EXPIRED: then the report stays.
    template <class Operation>
    void Tell(const Ref<typename Operation::Req>& report,
              std::type_identity_t<std::function<void(const typename Operation::Ack&)>> take, Net::OnRefused refused,
              const Net::AskOptions& options = {}) {
        Begin(Operation::Req::Api, Json::Encode(*report));
        const auto taken = [take = std::move(take)](const typename Operation::Ack& ack) {
            Inst().End(Operation::Req::Api, Net::Result::SUCCESS);
            take(ack);
        };
        const auto notTaken = [report, refused = std::move(refused), reads = options.reads](const std::string& result) {
            Inst().End(Operation::Req::Api, result, reads, Json::Encode(*report));
            refused(result);
        };
        Ask<Operation>(report, taken, notTaken, options);
    }

    template <class Operation>
    bool Has() const {
        return reports.contains(Operation::Req::Api);
    }

    // None while it is on its way.
    template <class Operation>
    Ref<typename Operation::Req> Waiting() const {
        const auto found = reports.find(Operation::Req::Api);
        if (found == reports.end() || found->second.isOnItsWay) return nullptr;
        const auto report = Make<typename Operation::Req>();
        Json::DecodeInto(found->second.json, *report);
        return report;
    }

private:
    struct Report {
        std::string json;
        bool isOnItsWay = false;
        bool isPerhapsTaken = false;  // since the account was loaded, which then lacks what it brought
    };

    void Begin(const std::string& api, const std::string& json);
    // `json` is the report as it was sent last: the key of its fight may have come late.
    void End(const std::string& api, const std::string& result, bool noReload = false, const std::string& json = {});
    void Load(const std::string& uid);
    void Save() const;

    std::string uid;
    std::map<std::string, Report> reports;  // by API
};

}  // namespace App::Data
