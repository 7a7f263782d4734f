/*
 * Checks that a server killed in the middle of its work neither loses nor repeats what it was
 * asked to do. Ask sends a numbered request and polls for the answer in Receive, which also
 * carries out a planned kill: it ends the server and starts a new one on the same data folder. Ask
 * then drops the line, logs in at the new address and sends the very same message again, so the
 * server has to know by its number whether it was already done.
 */
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <thread>

#include "engine/base/Dice.h"
#include "engine/base/Numbers.h"
#include "engine/base/Time.h"
#include "engine/system/WebSocket.h"
#include "net/operations/AccountState.h"
#include "net/operations/Mail.h"
#include "net/operations/Purchases.h"
#include "net/operations/Session.h"
#include "net/operations/SignIn.h"
#include "net/operations/Stages.h"
#include "net/protocol/Frame.h"
#include "practice/outside/Receipt.h"
#include "tables/rows/CBilling.h"
#include "tests/support/EngineTest.h"
#include "tests/support/TestTables.h"

namespace {
using namespace App::Net;
using namespace std::chrono_literals;

// A practice server as a program of its own, killed at any moment, and a client that sends each request until it is
// answered. KILLS=200 is the long form.
class KilledServerTest : public EngineTest {
protected:
    KilledServerTest() {
        TestTables::UseWorld();
        // mkdtemp writes the final name into the string itself, and the server started next is
        // given that folder.
        EXPECT_TRUE(mkdtemp(folder.data()));
        StartServer();
        userKey = Ask<DeviceLogin>(Make<DeviceLogin::Req>())->userKey;
    }
    ~KilledServerTest() override {
        KillServer();
        std::filesystem::remove_all(folder);
    }

    static int Kills() {
        const char* wanted = getenv("KILLS");
        return wanted ? ParseInt(wanted) : 10;
    }

    // Within so many milliseconds, while requests are asked.
    void KillSoon(int milliseconds) { killAt = Time::Machine() + dice.Between(0, milliseconds / 1000.0f); }
    bool IsToBeKilled() const { return killAt > 0; }

    template <class Operation>
    Ref<typename Operation::Ack> Ask(const Ref<typename Operation::Req>& req) {
        // Counted once for a request and not for each sending, so a repeated message carries the
        // same number.
        req->tid = ++tid;
        const std::string message = Json::Encode(req);
        for (const double end = Time::Machine() + 30; Time::Machine() < end;) {
            if (!line) LogIn();
            line->Send(frame.Encode(message));
            while (const auto text = Receive()) {
                const auto ack = Make<typename Operation::Ack>();
                Json::DecodeInto(*text, *ack);
                // Messages with another number are passed over, and the wait goes on.
                if (ack->tid == tid) return ack;
            }
            line.reset();
        }
        throw GameError("No answer to " + req->api);
    }

private:
    void StartServer() {
        const std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "practice-server";
        int words[2];
        ASSERT_EQ(pipe(words), 0);
        server = fork();
        if (server == 0) {
            dup2(words[1], STDOUT_FILENO);
            // Port 0 lets the system choose a free one, so the server has to tell it in its first
            // line of output, which is read through the pipe.
            execl(program.c_str(), program.c_str(), "--port", "0", "--data", folder.c_str(), nullptr);
            // Reached only if the program could not be started. The child must not return into the
            // test it was copied from.
            _exit(1);
        }
        // While this end stays open here, reading would not end if the server died before
        // finishing its line.
        close(words[1]);
        std::string greeting;
        for (char c; read(words[0], &c, 1) == 1 && c != '\n';) greeting += c;
        close(words[0]);
        const size_t port = greeting.find("http://") + 7;
        address = "ws://" + greeting.substr(port, greeting.find(' ', port) - port) + "/api-event-socket";
    }

    void KillServer() {
        // SIGKILL cannot be caught, so the server has no chance to save anything on its way out.
        // Waiting makes sure it is gone before another one opens the folder.
        kill(server, SIGKILL);
        waitpid(server, nullptr, 0);
    }

    void LogIn() {
        line.emplace(address);
        line->Connect();
        while (!line->IsConnected() && !line->IsClosed()) std::this_thread::sleep_for(100us);
        const auto login = Make<ClientLogin::Req>();
        login->userKey = userKey;
        line->Send(frame.Encode(Json::Encode(login)));
        // The answer itself is not needed. Should the kill fall into this moment, the line is
        // dead, and Ask finds that out and logs in again.
        Receive();
    }

    // None when the server was killed, and started again.
    std::optional<std::string> Receive() {
        while (!line->IsClosed()) {
            if (const auto text = line->Recv()) return frame.Decode(*text);
            // Looked at only when no message is waiting, so kills happen while an answer is
            // awaited.
            if (killAt > 0 && Time::Machine() >= killAt) {
                killAt = 0;
                KillServer();
                StartServer();
                return std::nullopt;
            }
            std::this_thread::sleep_for(100us);
        }
        return std::nullopt;
    }

    std::string folder = std::filesystem::temp_directory_path() / "killed-XXXXXX";
    const Frame frame;
    Dice dice{static_cast<uint64_t>(Time::DeviceNow())};
    pid_t server = 0;
    std::string address, userKey;
    std::optional<WebSocket> line;
    int64_t tid = 0;
    // Zero when no kill is planned.
    double killAt = 0;
};

TEST_F(KilledServerTest, NothingThatWasAnsweredIsMissingAndNothingIsDoneTwice) {
    const auto dance = Make<HelperDanceReward::Req>();
    dance->asset = 4;
    dance->count = 1;
    int stones = 0;
    for (int i = 0; i < Kills(); ++i) {
        // Dances until the kill has happened. The request it struck is answered after the restart,
        // and its balance must be one higher: less would be a lost stone, more a dance done twice.
        for (KillSoon(150); IsToBeKilled(); ++stones)
            ASSERT_EQ(Ask<HelperDanceReward>(dance)->remain.at(0)->value, std::to_string(stones + 1));
    }
    EXPECT_EQ(Ask<AccountGet>(Make<AccountGet::Req>())->account->_assets.At("4"), std::to_string(stones));
}

TEST_F(KilledServerTest, APaymentIsDeliveredOnce) {
    const auto [product, row] = *Table::Reader().Billing.begin();
    // Ten kills make 2 purchases, 200 make 40.
    const int purchases = std::max(2, Kills() / 5);
    for (int i = 0; i < purchases; ++i) {
        // The number makes each receipt a purchase of its own.
        const auto receipt = Practice::Receipt{std::string(row.Google()), std::to_string(i)}.Signed();
        KillSoon(20);
        const auto verified = Ask<IapVerifyReceipt>(Make<IapVerifyReceipt::Req>(product, receipt, true, false));
        ASSERT_EQ(verified->result, "success");
        const auto end = Make<IapEndProcess::Req>(product, verified->iap->_t);
        EXPECT_EQ(Ask<IapEndProcess>(end)->result, "success");
        // Ask gives it a new number, so this is no repetition of a lost message but a second
        // claim, which must be refused.
        EXPECT_EQ(Ask<IapEndProcess>(end)->result, "__iap_already_receive");
    }
    EXPECT_EQ(Ask<InBoxList>(Make<InBoxList::Req>())->iList.size(), purchases);
}

}  // namespace
