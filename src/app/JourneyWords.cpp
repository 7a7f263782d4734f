/*
 * Gives a journey its words about this game: values to read, checks that answer with a finding,
 * and commands that act. TeachGameWords at the end registers them all, and the functions before it
 * do the work on the live user, battle, panels and device. A finding carries what was really there
 * along with the verdict, so that a failed check can tell it. Some commands hold references to the
 * journey and the client, so both must live as long as the words are used.
 */
#include "app/JourneyWords.h"

#include "app/Client.h"
#include "app/frame/GameManager.h"
#include "battle/managers/Battle.h"
#include "battle/managers/Random.h"
#include "battle/tools/BattleLog.h"
#include "battle/units/GameUnit.h"
#include "core/settings/CInfo.h"
#include "engine/audio/Sound.h"
#include "engine/base/Numbers.h"
#include "engine/base/Time.h"
#include "engine/content/Scenes.h"
#include "engine/system/Files.h"
#include "engine/system/RecordedDevice.h"
#include "model/rules/Places.h"
#include "model/units/PC.h"
#include "model/user/User.h"
#include "modes/stage/StageMode.h"
#include "net/connection/ApiTrans.h"
#include "platform/manager/VRELManager.h"
#include "ui/panels/Panel.h"
#include "ui/views/BuffShopMap.h"
#include "ui/views/Data.h"

namespace {

using App::Enum::ASSET;
using Global::Data::User;
using Line = const JourneyLine&;

// Being a template without parameters, each asset yields a plain function that fits into VALUES.
template <ASSET asset>
double Balance() {
    return User().Assets()[asset]->Value().ToDouble();
}

double LevelSum() {
    int sum = 0;
    for (const auto& [idx, hero] : User().PC()) sum += hero->Level();
    return sum;
}

double BoxSum() {
    int sum = 0;
    // Adds up the boxes, not their kinds: two of one and three of another make 5.
    for (const auto& [id, count] : User().BoxInven()) sum += count;
    return sum;
}

// The health of the party's heroes in the battle, added up.
double PartyHealth() {
    BigInteger sum = 0;
    // Heroes without a unit in the battle are left out. The sum stays a BigInteger to the end and
    // is rounded just once, when it becomes a double.
    for (const auto& [idx, hero] : User().PC())
        if (const auto fighter = Global::Manager::Battle().Now()->GetUnit(idx)) sum += fighter->MaxHP();
    return sum.ToDouble();
}

// How much of the time since the log began lies in pauses of more than a second between two blows.
double LullShare() {
    // Log lines start with the frame, 60 to a second, and then the kind. With hits at 30, 150 and
    // 180 and a last line at 240, the pauses are 30, 120 and 30. Only 120 is over the limit, so
    // the share is 120 / 240 = 0.5. A pause of exactly 60 doesn't count.
    constexpr int64_t A_SECOND = 60;
    int64_t frame = 0, blow = 0, lulls = 0;
    for (const std::string& line : BattleLog::Lines()) {
        const std::vector<std::string> words = Text::Words(line);
        // Read from lines of any kind, since the last one gives the length of the whole log. Time
        // after the last blow adds to that length but not to the lulls.
        frame = ParseInt64(words[0]);
        if (words[1] != "hit") continue;
        const int64_t pause = frame - std::exchange(blow, frame);
        if (pause > A_SECOND) lulls += pause;
    }
    // The lower bound of 1 keeps an empty log from dividing by zero; it gives 0.
    return static_cast<double>(lulls) / static_cast<double>(std::max<int64_t>(frame, 1));
}

double IsMusicPlaying() {
    const auto track = GameManager::Inst()->GetNode()->Get<Sound>();
    return track && track->IsPlaying();
}

// Plain function pointers, called when a value is asked for, so they see the state of that moment.
// The lambdas must capture nothing and name double as their result, or they wouldn't convert to
// the pointer type.
const std::pair<const char*, double (*)()> VALUES[] = {
    {"stage", []() -> double { return User().Stage(); }},
    {"cleared", []() -> double { return User().NowMax(); }},
    {"best", []() -> double { return User().MaxLv(); }},
    {"map", []() -> double { return User().CurrentPlayingMapId(); }},
    {"returns", []() -> double { return User().Reborn()->count; }},
    {"party", []() -> double { return User().PC().Size(); }},
    {"heroes", []() -> double { return User().CharacterInven().Size(); }},
    {"partyLv", []() -> double { return User().PartyLv(); }},
    {"levels", LevelSum},
    {"boxes", BoxSum},
    {"gold", Balance<ASSET::GOLD>},
    {"karma", Balance<ASSET::KARMA>},
    {"diamonds", Balance<ASSET::DIAMOND>},
    {"stageNo", []() -> double { return Global::Manager::Battle().StageNo(); }},
    {"rage", []() -> double { return Global::Manager::Battle().Now()->RageCount(); }},
    {"speed", []() -> double { return Global::Manager::Battle().Now()->TimeScale(); }},
    {"health", PartyHealth},
    {"hits", []() -> double { return BattleLog::Count("hit"); }},
    {"lulls", LullShare},
    {"packageMails", []() -> double { return User().InboxNoticeList.size(); }},
    {"gamePush", []() -> double { return Global::Info().IsGamePush; }},
    {"music", IsMusicPlaying},
    {"seconds", Time::Real},
};

RecordedDevice& TheDevice() {
    // Casting a reference throws std::bad_cast when the device in use is of another kind, so words
    // that come through here need the recorded one.
    return dynamic_cast<RecordedDevice&>(Device::Inst());
}

Finding WasOpened(Line line) {
    const std::vector<std::string>& urls = TheDevice().openedUrls;
    // Only the address opened last is compared; earlier ones don't count.
    return {!urls.empty() && MatchesPattern(urls.back(), line.Word(0)), urls.empty() ? "nothing" : urls.back()};
}

Finding IsEndpoint(Line line) {
    return {MatchesPattern(Global::Info().URL, line.Word(0)), Global::Info().URL};
}

// What the shop, the buff shop and the options ask of the outside services.
// Takes up the run that the server has.
void EnterMine() {
    // The scene is loaded from the answer, not from the call. The run must be taken over and
    // marked as a replay before that, so that the scene finds both.
    Ask<App::Net::MineWaveGet>(Make<App::Net::MineWaveGet::Req>(), [](const App::Net::MineWaveGet::Ack& ack) {
        App::Data::Take(ack);
        User().isMineReplay = true;
        Global::UI::Panel().LoadScene("MineDefence", false);
    });
}

void CallService(Line line) {
    // Accepts whatever arguments the purchase hands to its callback and ignores them.
    const auto endBusy = [](auto&&...) { Global::UI::Panel().End(App::Enum::UI_PANEL::CONNECTING_PANEL); };
    // Each known word returns from its own branch, so reaching the end means that the word is
    // unknown.
    if (line.Is(0, "purchase")) return User().Purchase(static_cast<int>(line.Number(1)), endBusy);
    if (line.Is(0, "video"))
        return Global::UI::Data().BuffShop().BuyGoodByAD(static_cast<int>(line.Number(1)), nullptr);
    // "call notices yes no" passes true and false; a word other than yes counts as no.
    if (line.Is(0, "notices"))
        return VRELManager::shared()->setRemotePush(line.Is(1, "yes"), line.Is(2, "yes"), nullptr);
    if (line.Is(0, "mine")) return EnterMine();
    throw JourneyFailure("call purchase, video, notices or mine");
}

Finding IsBattleIn(Line line) {
    const std::string state = Text::Of(Global::Manager::Battle().Now()->State());
    return {state == line.Word(0), "the battle is in " + state};
}

// A hero in the battle wears that costume.
Finding IsWearing(Line line) {
    const auto fighter = Global::Manager::Battle().Now()->GetUnit(static_cast<int>(line.Number(0)));
    if (!fighter) return {false, "no such hero in the battle"};
    return {fighter->CostumeIdx() == line.Number(1), Text::Format("costume {0}", fighter->CostumeIdx())};
}

// A line of the battle log is of that kind, and goes on with these words.
Finding WasLogged(Line line) {
    // The frame number is cut off up to the first space, which stays. So "412 hit 3 7" fits the
    // words "hit 3", whatever its frame. As this compares beginnings, "hit 3" also fits "hit 37".
    // A logged line must contain a space, or substr throws.
    const std::string words = " " + line.Joined();
    const auto fits = [&](const std::string& logged) {
        return std::string_view(logged).substr(logged.find(' ')).starts_with(words);
    };
    return {std::ranges::any_of(BattleLog::Lines(), fits), Text::Format("{0} other lines", BattleLog::Lines().size())};
}

// A device that hasn't shown the story's first picture does so before the first fight, for eight seconds or until a
// tap.
void CloseFirstPicture(Journey& journey) {
    constexpr double COMES_WITHIN = 3;
    // Nothing to do outside the story's scene, or when this device has shown the picture before.
    if (Scenes::ActiveName() != "Scenario" || App::Game::StageMode::GetStillImageView()) return;
    const auto isShown = [] { return Global::Manager::Battle().Now()->IsShowStill; };
    const double until = Time::Real() + COMES_WITHIN;
    while (!isShown() && !Global::UI::Panel().IsComicOpen() && Time::Real() < until) journey.Step();
    // The wait before also ends when a comic opens or three seconds have passed. Then there is no
    // picture to tap, and the journey goes on without one.
    if (isShown()) journey.Do(JourneyLine("tap still*"));
}

// Leads from wherever the start-up stands to the first frame of the stage scene or, after a return, of the map choice;
// on a new device to the first fight.
void Enter(Journey& journey) {
    // Applies to each of the two waits on its own, so together they may take 40 seconds.
    constexpr double PATIENCE = 20;
    journey.Do(JourneyLine(Text::Format("until node goStart {0}", PATIENCE)));
    journey.Do(JourneyLine("tap goStart"));
    const auto hasBegun = [] { return Global::UI::Panel().IsStageScene() || Scenes::ActiveName() == "Map"; };
    // The scene's name is the finding, so a start that gets stuck tells where.
    journey.Until([&] { return Finding{hasBegun(), Scenes::ActiveName()}; }, PATIENCE);
    journey.Step();
    CloseFirstPicture(journey);
}

// Opens a screen without the way there.
void OpenScreen(Line line) {
    const auto id = ParseEnum<App::Enum::UI_PANEL>(line.Word(0));
    // A misspelled id ends here, before the panels are asked for anything.
    if (!id) throw JourneyFailure("no screen has the id " + line.Word(0));
    Global::UI::Panel().ShowPanel(*id);
}

}  // namespace

void TeachGameWords(Journey& journey, Client& client) {
    for (const auto& [name, value] : VALUES) journey.AddValue(name, value);

    journey.AddCheck("battle", IsBattleIn);
    journey.AddCheck("opened", WasOpened);
    journey.AddCheck("wearing", IsWearing);
    journey.AddCheck("logged", WasLogged);
    journey.AddCheck("endpoint", IsEndpoint);
    journey.AddCheck("connected", [](Line) {
        return Finding{ApiTrans::Inst().IsReady(), Text::Of(ApiTrans::Inst().State())};
    });

    journey.AddCommand("enter", [&](Line) { Enter(journey); });
    journey.AddCommand("log", [](Line line) { BattleLog::Start(line.Is(0, "aloud")); });
    journey.AddCommand("lucky", [](Line) { Global::Manager::Random().Helper().Open.Init(1, 1, 1); });
    journey.AddCommand("open", OpenScreen);
    journey.AddCommand("load", [](Line line) { Global::UI::Panel().LoadScene(line.Word(0), false); });
    journey.AddCommand("call", CallService);
    // Captures the client by reference and goes through its whole farewell, with the last report.
    journey.AddCommand("close", [&](Line) { client.Close(); });
    journey.AddCommand(
        "erase", [](Line line) { Files::Inst().Delete(Files::Inst().PathOf(line.Word(0))); }, Journey::Needs::NOTHING);
    journey.AddCommand("sleep", [](Line line) { Time::PassRealTime(line.Number(0)); });
    // Counts from what the device's clock shows now, so calls add up: 60 and then 60 more set it
    // 120 ahead, and a negative number sets it back.
    journey.AddCommand("clock", [](Line line) { Time::SetDeviceNow(Time::DeviceNow() + line.Number(0)); });
    journey.AddCommand(
        "untracked", [](Line) { TheDevice().advertisingId = ""; }, Journey::Needs::NOTHING);
}
