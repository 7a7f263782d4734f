/*
 * Runs a client with nobody at the screen and leaves a picture at the end. Without a scene or
 * template named, it plays the game by tapping the few things a newcomer needs, while a narrator
 * compares each frame with what it last told. With one named, it only begins the client and waits.
 */
#include "app/Unwatched.h"

#include <iostream>

#include "app/Client.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/content/Scenes.h"
#include "engine/journey/NodePath.h"
#include "engine/scene/Loop.h"
#include "model/units/PC.h"
#include "model/user/User.h"
#include "ui/panels/Panel.h"

namespace {
constexpr double SECONDS_OF_THE_GAME = 120, SECONDS_OF_A_SCENE = 30, SECONDS_OF_A_TEMPLATE = 1;
constexpr double SECONDS_BETWEEN_TAPS = 2;

// What the newcomer taps whenever it is shown: the title, the comic's end, and his first hero's card.
constexpr const char* TAPPED[] = {"goStart", "buttonSkipAll", "charInfoBtnGrp/1001"};

// Tells what has changed in the game since the last frame.
class Narrator {
public:
    // Scene and windows are told everywhere, stage and heroes only on a stage scene.
    void Look() {
        Tell("Scene", Scenes::ActiveName());
        LookAtScreens();
        if (!Global::UI::Panel().IsStageScene()) return;

        auto& user = Global::Data::User();
        const auto gold = user.Assets()[App::Enum::ASSET::GOLD]->Value().ToDouble();
        // The gold is passed as an addition, which Tell does not compare. It is told with a new
        // stage, but a change of gold alone prints nothing.
        Tell("Stage", Text::Of(user.Stage()), Text::Format(" begins, with {0:n0} gold in the purse", gold));
        for (const auto& [idx, hero] : user.PC())
            Tell(Text::Format("Hero {0} is at level", idx), Text::Of(hero->Level()));
    }

private:
    void LookAtScreens() {
        // Keeps the former list and stores the new one, then compares both ways. When one window
        // replaces another, its closing is told before the other's opening.
        const auto before = std::exchange(open, Global::UI::Panel().OpenIds());
        for (const auto id : before)
            if (!std::ranges::count(open, id)) Say(EnumName(id) + " closes");
        for (const auto id : open)
            if (!std::ranges::count(before, id)) Say(EnumName(id) + " opens");
    }

    // Each name has its own last value, so every hero's level is followed separately.
    void Tell(const std::string& what, const std::string& now, const std::string& more = "") {
        if (std::exchange(told[what], now) != now) Say(what + " " + now + more);
    }

    void Say(const std::string& line) const { Log::Info(Text::Format("{0:0.0} s: {1}", Time::Real() - start, line)); }

    std::map<std::string, std::string> told;
    std::vector<App::Enum::UI_PANEL> open;
    double start = Time::Real();
};

void PlayGame(Journey& hand) {
    // The handler holds the narrator, so what was told lasts from frame to frame and does not
    // depend on this function's locals.
    Loop::At(Loop::Phase::FRAME_END).Add([narrator = std::make_shared<Narrator>()] { narrator->Look(); });
    for (const double end = Time::Real() + SECONDS_OF_THE_GAME; Time::Real() < end && !Loop::IsQuitting();) {
        hand.Do(JourneyLine(Text::Format("wait {0}", SECONDS_BETWEEN_TAPS)));
        // The order of TAPPED decides: when several are shown, only the first found is tapped in
        // this round.
        const auto shown = std::ranges::find_if(TAPPED, [](const char* path) { return !!NodePath(path).Single(); });
        try {
            if (shown != std::end(TAPPED)) hand.Do(JourneyLine(std::string("tap ") + *shown));
        } catch (const JourneyFailure&) {
            // Something lies over it; he tries again.
        }
    }
}
}  // namespace

void PlayUnwatched(Client& client, const Options& options) {
    Log::PrintPlainLines(true);
    Journey hand(client, options.shots);
    if (options.templatePath.empty() && options.scene.empty()) {
        PlayGame(hand);
    } else {
        client.Begin();
        // A template takes precedence: if both are given, the wait is 1 second and not 30.
        hand.Wait(options.templatePath.empty() ? SECONDS_OF_A_SCENE : SECONDS_OF_A_TEMPLATE);
    }
    Log::PrintPlainLines(false);
    hand.Shot("end");
    std::cout << "The screen at the end: " << options.shots << "/end.png\n";
}
