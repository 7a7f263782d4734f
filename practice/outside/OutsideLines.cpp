#include "practice/outside/OutsideLines.h"

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/journey/Journey.h"
#include "platform/sdk/AuthRecords.h"
#include "practice/outside/Outside.h"

namespace Practice {
namespace {

using Words = const JourneyLine&;

void SetAsks(Outside& outside, Words line) {
    static const std::map<std::string, Outside::Asks> WAYS{
        {"never", Outside::Asks::NEVER}, {"screens", Outside::Asks::SCREENS}, {"always", Outside::Asks::ALWAYS}};
    if (!WAYS.contains(line.Word(0))) throw JourneyFailure("ask never, screens or always");
    outside.asks = WAYS.at(line.Word(0));
}

void SetConsent(Outside& outside, Words line) {
    outside.saved.isAgreeNotice = line.Word(0) == "yes";
    outside.saved.isAgreeNight = line.Word(1) == "yes";
    outside.Save();
}

// PROVIDER KEY: the player's only sign-in. After a first start that is somebody else.
void SetProvider(Outside& outside, Words line) {
    const auto type = ParseEnum<vrel::AuthV4::ProviderType>(line.Word(0));
    if (!type) throw JourneyFailure("there is no provider " + line.Word(0));
    if (outside.saved.hasSignedIn) outside.saved.player.playerId += 100;
    outside.saved.player.identities = {{static_cast<int>(*type), line.Word(1)}};
    outside.Save();
}

const std::map<std::string, void (*)(Outside&, Words)> COMMANDS{
    {"provider", SetProvider},
    {"ask", SetAsks},
    {"consent", SetConsent},
    {"delay", [](Outside& o, Words l) { o.delay = l.Number(0); }},
    {"zone", [](Outside& o, Words l) { o.zone = l.Word(0); }},
    {"behave", [](Outside& o, Words) { o.ClearPlans(); }},
    {"engage", [](Outside& o, Words l) { o.Engage(l.Word(0), l.Word(1)); }},
};

// [COUNT] TOPIC [KEY=VALUE ...]
Finding Called(const Outside& outside, Words line) {
    const std::optional<int> count = TryParseInt(line.Word(0));
    const JourneyLine rest = line.Without(count ? 1 : 0);
    const JourneyLine wanted = rest.Without(1);
    const auto calls = outside.CallsOf(rest.Word(0));
    const auto fitting = std::ranges::count_if(calls, [&](const vrel::JSONObject& call) {
        return std::ranges::all_of(wanted.words, [&](const std::string& word) {
            const size_t at = word.find('=');
            const vrel::JSONObject& value = call[word.substr(0, at)];
            return at != word.npos && MatchesPattern(value.Text(value.Print()), word.substr(at + 1));
        });
    });
    const std::string last = calls.empty() ? "" : "; the last: " + calls.back().Print();
    return {count ? fitting == *count : fitting > 0, Text::Format("{0} of {1} fit{2}", fitting, calls.size(), last)};
}

}  // namespace

void TellOutside(Outside& outside, const JourneyLine& line) {
    if (const auto command = COMMANDS.find(line.Word(0)); command != COMMANDS.end())
        return command->second(outside, line.Without(1));
    if (!Text::Contains(line.Word(0), ".")) throw JourneyFailure("the outside cannot '" + line.Word(0) + "'");
    outside.Plan(line.Word(0), line.Word(1), line.Is(2, "always") ? Outside::ALWAYS : ToInt(line.Number(2, 1)));
}

void TeachOutsideLines(Journey& journey, std::function<Outside&()> outside) {
    journey.AddCommand(
        "outside", [outside](Words line) { TellOutside(outside(), line); }, Journey::Needs::NOTHING);
    journey.AddCheck("called", [outside](Words line) { return Called(outside(), line); });
    journey.AddValue("charges", [outside] { return outside().Charges(); });
    journey.AddValue("notices", [outside] { return outside().saved.notices.size(); });
    journey.AddValue("noticesShown", [outside] { return outside().shownNotices.size(); });
}

}  // namespace Practice
