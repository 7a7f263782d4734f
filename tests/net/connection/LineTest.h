#pragma once

#include <gmock/gmock.h>

#include "net/connection/ServerNotices.h"
#include "net/operations/Reports.h"
#include "tests/support/RecordedBattle.h"
#include "tests/support/RecordedPanels.h"
#include "tests/support/ServerTest.h"

// The connection with screens and a battle that note what they are told.
template <class Base>
class LineTestOn : public Base {
protected:
    using Id = App::Enum::UI_PANEL;
    using Trick = Practice::Trick;
    static constexpr int ALWAYS = Practice::Mischief::ALWAYS;

    // A harmless request that can be told from others.
    static Ref<App::Net::AbuseAdd::Req> Numbered(int number) { return Make<App::Net::AbuseAdd::Req>(number); }

    // A handler that notes "name result".
    App::Net::OnNetRecv Note(std::string name) {
        return
            [this, name](const std::string& result, const auto&, const auto&) { heard.push_back(name + " " + result); };
    }

    // When each message of that operation reached the server, counted from the first.
    std::vector<double> TimesOf(const std::string& api) const {
        const auto arrived = this->server.journal.Arrived(api);
        std::vector<double> times;
        for (const auto& entry : arrived) times.push_back(entry.time - arrived.front().time);
        return times;
    }
    size_t CountOf(const std::string& api) const { return TimesOf(api).size(); }

    ApiTrans& trans = ApiTrans::Inst();
    App::Net::ServerNotices& notices = App::Net::ServerNotices::Inst();
    RecordedPanels& panels = Core::Panels::Use<RecordedPanels>();
    RecordedBattle& battle = Core::RunningBattle::Use<RecordedBattle>();
    std::vector<std::string> heard;
};

using LineTest = LineTestOn<ServerTest>;
using OfflineLineTest = LineTestOn<OfflineServerTest>;

inline auto AreAbout(std::vector<double> times, double tolerance) {
    return testing::Pointwise(testing::DoubleNear(tolerance), std::move(times));
}
