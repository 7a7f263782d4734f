/*
 * Turns the command line into an Options record in one pass from left to right. Flags set a field
 * directly, a table leads the plain text options to theirs, and size and seed are converted on the
 * way. A repeated option keeps its last value, except --outside, which collects them. An unknown
 * name, a missing value or an impossible size throws GameError.
 */
#include "app/Options.h"

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"

const char* const Options::USAGE = R"(./play [options]
  --headless        no window, as fast as the machine allows
  --script FILE     plays a journey (docs/journeys.md); the exit status is 0 only when every line held
  --shots DIR       where pictures go; default: shots
  --sound DIR       headless: writes what would be heard, as music.wav and effects.wav
  --data DIR        where the game keeps its files; headless default: a fresh temporary folder
  --settings FILE   values that take the place of those in content/settings.json. That file itself, given here, leads
                    to the practice-server on this machine. Several can play there, each with a --data of their own
  --outside WORDS   tells the stand-ins for sign-in, store and videos what to do (docs/platform.md): "ask always"
  --scene NAME      begins with that scene, for example Showcase
  --template PATH   shows one template with sample texts, anew at every save
  --workshop        puts the developers' window into the side menu
  --size WxH        of the window or the pictures; default: 1280x720
  --seed NUMBER     of all chance; headless default: 1
)";

namespace {
// Maps names to pointers to members, so another plain text option needs an entry here, its field
// and a line in USAGE, but no branch in Parse.
const std::map<std::string, std::string Options::*> TEXTS = {
    {"--script", &Options::script},        {"--shots", &Options::shots},
    {"--sound", &Options::sound},          {"--data", &Options::data},
    {"--settings", &Options::settings},    {"--scene", &Options::scene},
    {"--template", &Options::templatePath}};

void ReadSize(const std::string& text, Options& options) {
    constexpr int SMALLEST = 64, LARGEST = 8192;
    const std::vector<std::string> sides = Text::Split(text, 'x');
    // What is no number becomes 0 and then fails the lower bound.
    options.width = TryParseInt(sides.front()).value_or(0);
    options.height = TryParseInt(sides.back()).value_or(0);
    // The shorter side is held against the lower bound and the longer against the upper, whichever
    // is the width: 50x720 fails by its 50, 720x9000 by its 9000. The count of sides matters too,
    // since a lone "1280" would serve as both front and back.
    const auto [shorter, longer] = std::minmax(options.width, options.height);
    if (sides.size() != 2 || shorter < SMALLEST || longer > LARGEST)
        throw GameError(text + " is no size like 1280x720");
}
}  // namespace

Options Options::Parse(std::span<char* const> arguments) {
    Options options;
    // Begins at the first element, so the caller must leave out the program's name.
    for (size_t i = 0; i < arguments.size(); ++i) {
        const std::string name = arguments[i];
        // Moves i on, so the loop skips the value. It takes whatever comes next: "--scene
        // --headless" asks for a scene called "--headless" and opens a window.
        const auto value = [&] {
            if (++i == arguments.size()) throw GameError(name + " needs a value");
            return std::string(arguments[i]);
        };
        if (name == "--help" || name == "-h")
            options.help = true;
        else if (name == "--headless")
            options.headless = true;
        else if (name == "--workshop")
            options.workshop = true;
        else if (name == "--outside")
            options.outside.push_back(value());
        else if (name == "--size")
            ReadSize(value(), options);
        else if (name == "--seed")
            options.seed = ParseInt64(value());
        else if (TEXTS.contains(name))
            options.*TEXTS.at(name) = value();
        else
            throw GameError("There is no option " + name + "; --help lists them");
    }
    return options;
}
