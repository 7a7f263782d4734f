// A frame of 100 KB is to cost at most 1.3 times what its libraries need by themselves, and a request over loopback
// under 1 ms, with a heap that does not grow. A practice server with nothing to do costs a frame next to nothing. Of
// 200 players in full guilds who ask at once, the last has an answer in half a second.
#include <benchmark/benchmark.h>
#include <malloc.h>
#include <openssl/evp.h>
#include <zlib.h>

#include <deque>
#include <filesystem>

#include "engine/scene/Engine.h"
#include "engine/scene/Loop.h"
#include "net/connection/ApiTrans.h"
#include "net/operations/Reports.h"
#include "practice/Host.h"
#include "practice/lines/Fellow.h"
#include "practice/society/Guilds.h"

namespace {
using namespace App::Net;

// The leading 0 lets every item begin with a comma. The loop stops at the first item that reaches
// 100,000 bytes, so the message is longer than that by less than one item, plus the closing
// brackets.
std::string LongMessage() {
    Dice dice;
    std::string json = "{\"list\":[0";
    while (json.size() < 100'000)
        json += Text::Format(R"(,{{"_i":{0},"_c":{1},"_l":{2},"_e":0}})", dice.Below(0, 99999), dice.Below(0, 99),
                             dice.Below(1, 25));
    return json + "]}";
}

// zlib and OpenSSL work on unsigned bytes. The pointer leads into the string itself, so it holds
// only until the string is resized or destroyed.
unsigned char* Bytes(std::string& text) {
    return reinterpret_cast<unsigned char*>(text.data());
}

// The libraries alone, between two buffers that are made once.
struct BareLayers {
    // The message goes through gzip into a, base64 into b, AES into a again, and base64 into text.
    // What Decode needs later stays in text, textSize and cipherSize.
    void Encode(std::string& json) {
        z_stream zip{.next_in = Bytes(json),
                     .avail_in = static_cast<uInt>(json.size()),
                     .next_out = Bytes(a),
                     .avail_out = ROOM};
        // Adding 16 to the window bits makes zlib write a gzip header and trailer instead of its
        // own.
        deflateInit2(&zip, Z_DEFAULT_COMPRESSION, Z_DEFLATED, 16 + MAX_WBITS, 8, Z_DEFAULT_STRATEGY);
        deflate(&zip, Z_FINISH);
        deflateEnd(&zip);
        cipherSize = Cipher(EVP_EncodeBlock(Bytes(b), Bytes(a), static_cast<int>(zip.total_out)), true);
        textSize = EVP_EncodeBlock(Bytes(text), Bytes(a), cipherSize);
    }

    // Undoes Encode from the last layer to the first. It overwrites a and b but leaves text and
    // both sizes alone, so it can run again and again after one Encode.
    size_t Decode() {
        EVP_DecodeBlock(Bytes(b), Bytes(text), textSize);
        // Cipher gets the stored cipherSize because EVP_DecodeBlock counts base64 padding as zero
        // bytes in its result. For the same reason zipSize may be up to 2 too large, which does no
        // harm: inflate stops at the end of the gzip stream.
        const int zipSize = EVP_DecodeBlock(Bytes(b), Bytes(a), Cipher(cipherSize, false));
        z_stream zip{
            .next_in = Bytes(b), .avail_in = static_cast<uInt>(zipSize), .next_out = Bytes(a), .avail_out = ROOM};
        inflateInit2(&zip, 16 + MAX_WBITS);
        inflate(&zip, Z_FINISH);
        inflateEnd(&zip);
        return zip.total_out;
    }

    // Reads size bytes from b and writes to a, in both directions, so callers must have put their
    // input into b. Encrypting pads to the next full block of 16, even when the input already
    // fits: 32 bytes become 48. Decrypting takes the padding off again, and the result is the true
    // length.
    int Cipher(int size, bool encrypt) {
        const unsigned char key[16] = {1};
        EVP_CIPHER_CTX* context = EVP_CIPHER_CTX_new();
        int body = 0, end = 0;
        EVP_CipherInit_ex(context, EVP_aes_128_cbc(), nullptr, key, key, encrypt);
        EVP_CipherUpdate(context, Bytes(a), &body, Bytes(b), size);
        EVP_CipherFinal_ex(context, Bytes(a) + body, &end);
        EVP_CIPHER_CTX_free(context);
        return body + end;
    }

    // Each buffer must hold the largest stage, which includes the whole message of about 100,000
    // bytes when Decode unpacks it.
    static constexpr uInt ROOM = 200'000;
    // b and text are copies of a, so a has to be declared first.
    std::string a = std::string(ROOM, 0), b = a, text = a;
    int cipherSize = 0, textSize = 0;
};

void MessageEncode(benchmark::State& state) {
    const Engine engine;
    const Frame frame;
    const std::string json = LongMessage();
    for (auto _ : state) benchmark::DoNotOptimize(frame.Encode(json));
}

void MessageEncodeLibrariesAlone(benchmark::State& state) {
    BareLayers layers;
    std::string json = LongMessage();
    for (auto _ : state) layers.Encode(json);
}

void MessageDecode(benchmark::State& state) {
    const Engine engine;
    const Frame frame;
    const std::string text = frame.Encode(LongMessage());
    for (auto _ : state) benchmark::DoNotOptimize(frame.Decode(text));
}

void MessageDecodeLibrariesAlone(benchmark::State& state) {
    BareLayers layers;
    std::string json = LongMessage();
    // Fills the text and the sizes that Decode starts from, outside the measured time.
    layers.Encode(json);
    for (auto _ : state)
        if (layers.Decode() != json.size()) return state.SkipWithError("the layers do not match");
}

// Steps frames without a pause until the answer is there.
void RoundTrip(const Ref<ReqBase>& req) {
    // The request moves on only if Loop::Step calls ApiTrans::Work, which SignIn arranges, so
    // SignIn has to come first. Checking for termination as well keeps a broken connection from
    // looping forever.
    ApiTrans::Inst().Push(req);
    while (!ApiTrans::Inst().IsIdle() && !ApiTrans::Inst().IsTerminated()) Loop::Step(0);
}

void SignIn(Practice::Host& host) {
    host.Attach();
    // Must be in place before the login below, whose RoundTrip would otherwise step frames that do
    // no network work.
    Loop::At(Loop::Phase::INPUT).Add([] { ApiTrans::Inst().Work(); });
    ApiTrans::Inst().Begin();
    RoundTrip(Make<DeviceLogin::Req>());
}

// Each request changes the account, which is then stored: in memory, or with the argument 1 on the disk.
void RequestOverLoopback(benchmark::State& state) {
    const Engine engine;
    // mkdtemp replaces the six X in this very string, so folder holds the real name afterwards.
    std::string folder = state.range(0) ? std::string(std::filesystem::temp_directory_path() / "bench-XXXXXX") : "";
    if (!folder.empty() && !mkdtemp(folder.data())) return state.SkipWithError("no folder");
    Practice::Host host({.folder = folder}, Practice::Host::Way::SOCKETS);
    SignIn(host);

    const auto request = [&] {
        RoundTrip(Make<AbuseAdd::Req>(1));
        // Emptied after each request, so that its entries don't count as heap growth.
        host.server.journal.Clear();
    };
    // Twenty requests go ahead unmeasured, so that what is set up once is not taken for growth.
    for (int i = 0; i < 20; ++i) request();
    const auto heapBefore = static_cast<double>(mallinfo2().uordblks);
    for (auto _ : state) request();
    // The growth over all iterations together, not per request.
    state.counters["heapGrowth"] = static_cast<double>(mallinfo2().uordblks) - heapBefore;
    state.SetItemsProcessed(state.iterations());
    host.server.Stop();
    if (!folder.empty()) std::filesystem::remove_all(folder);
}

void FrameBesideAnIdleServer(benchmark::State& state) {
    const Engine engine;
    Practice::Host host({}, Practice::Host::Way::DIRECT);
    // Signing in also hooks ApiTrans::Work into the loop, so the measured frames include it.
    SignIn(host);
    for (auto _ : state) Loop::Step(0);
}

// With the second argument 1 each writes a line into the guild's chat, of which all others hear.
void ManyAskAtOnce(benchmark::State& state) {
    const Engine engine;
    std::string folder = std::filesystem::temp_directory_path() / "bench-XXXXXX";
    // The inner block ends the players and then the server before the folder is removed.
    if (!mkdtemp(folder.data())) return state.SkipWithError("no folder");
    {
        Practice::Server server({.folder = folder});
        // A deque leaves its elements where they are when it grows at the end.
        std::deque<Practice::Fellow> players;
        for (int i = 0; i < state.range(0); ++i) {
            players.emplace_back(server, Text::Format("Player {0}", i));
            server.Edit([i](Practice::Player& player) {
                auto& guilds = Practice::Guilds::In(player);
                // Players 0, 30, 60 and so on found a guild, and those that follow join the newest
                // one, the last in halls. With 200 players that makes 7 guilds, the last with 20
                // members.
                if (i % 30 == 0) guilds.Found(Text::Format("Guild {0}", i));
                guilds.halls.back().Admit(player.Id(), App::Enum::GUILD_MEM_GRD::NORMAL);
                player.account->guild->gid = guilds.halls.back().gid;
            });
        }
        for (auto _ : state) {
            // All requests are sent before the first answer is looked at, so one iteration lasts
            // until the whole crowd is served and the server has finished saving.
            for (auto& player : players)
                state.range(1) ? player.Send("_guild_chat_send", R"({"msg": "Hello!"})") : player.Send("_guild_get");
            while (server.IsSaving()) server.Advance(0);
            for (auto& player : players)
                if (!player.Answer()) state.SkipWithError("somebody waits");
            server.journal.Clear();
        }
    }
    std::filesystem::remove_all(folder);
}

BENCHMARK(MessageEncode)->Unit(benchmark::kMicrosecond);
BENCHMARK(MessageEncodeLibrariesAlone)->Unit(benchmark::kMicrosecond);
BENCHMARK(MessageDecode)->Unit(benchmark::kMicrosecond);
BENCHMARK(MessageDecodeLibrariesAlone)->Unit(benchmark::kMicrosecond);
// Real time, because waiting for the socket or the disk uses no processor time of this thread.
BENCHMARK(RequestOverLoopback)->Arg(0)->Arg(1)->UseRealTime()->Unit(benchmark::kMicrosecond);
BENCHMARK(FrameBesideAnIdleServer);
// The arguments are the number of players and whether they chat (1) or ask for their guild (0).
BENCHMARK(ManyAskAtOnce)->Args({200, 0})->Args({200, 1})->Args({600, 1})->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace
