#pragma once

#include <vector>

#include "engine/base/Service.h"
#include "net/connection/Ask.h"
#include "net/protocol/ReqBase.h"

namespace App::Data {

// How fights ended while the line was dead: told again as soon as the main screen is back (screens/main/OldFights.h).
class UntoldFights {
public:
    static UntoldFights& Inst() { return Service<UntoldFights>(); }

    // After Result::EXPIRED, of which `refused` hears, the report waits here.
    template <class Operation>
    void Tell(const Ref<typename Operation::Req>& report,
              std::type_identity_t<std::function<void(const typename Operation::Ack&)>> take, Net::OnRefused refused,
              const Net::AskOptions& options = {}) {
        std::erase(waiting, report);
        asked.push_back(report);
        const auto taken = [report, take = std::move(take)](const typename Operation::Ack& ack) {
            std::erase(Inst().asked, report);
            if (take) take(ack);
        };
        const auto notTaken = [report, refused = std::move(refused)](const std::string& result) {
            std::erase(Inst().asked, report);
            if (result == Net::Result::EXPIRED) Inst().waiting.push_back(report);
            refused(result);
        };
        Ask<Operation>(report, taken, notTaken, options);
    }

    // Whether a report waits here or is on its way.
    template <class Operation>
    bool Has() const {
        return !Of<Operation>(waiting).empty() || !Of<Operation>(asked).empty();
    }

    template <class Operation>
    std::vector<Ref<typename Operation::Req>> Waiting() const {
        return Of<Operation>(waiting);
    }

private:
    using Reports = std::vector<Ref<Net::ReqBase>>;

    template <class Operation>
    static std::vector<Ref<typename Operation::Req>> Of(const Reports& reports) {
        std::vector<Ref<typename Operation::Req>> found;
        for (const Ref<Net::ReqBase>& report : reports)
            if (const auto one = report.As<typename Operation::Req>()) found.push_back(one);
        return found;
    }

    Reports waiting, asked;
};

}  // namespace App::Data
