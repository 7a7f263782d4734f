/*
 * Plays the game at random through a journey. Each act rolls a die and sends trouble, the back
 * key, a drag or a touch, then waits a little. Scripted lines run through Do, which also times how
 * long a busy cover stays up. At set intervals, and after the last step, the play must find its
 * way back to the main screen, where the battle, the wallet and the account are waited for. What
 * goes wrong leaves as a JourneyFailure.
 */
#include "app/Monkey.h"

#include "app/frame/GameManager.h"
#include "battle/managers/Battle.h"
#include "engine/base/Dice.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/content/Scenes.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Screen.h"
#include "engine/journey/Journey.h"
#include "engine/scene/Loop.h"
#include "engine/widgets/TextInput.h"
#include "engine/widgets/Touch.h"
#include "model/user/User.h"
#include "net/connection/ApiTrans.h"
#include "ui/panels/Panel.h"

namespace {
using App::Enum::UI_PANEL;

constexpr int STEPS_AWAY = 60;  // between two returns to the main screen
constexpr int CHOICE = 12;      // it looks at so many things before it touches one
constexpr int ONE_IN_FOUR = 4;  // taps twice
constexpr int TRIES_TO_LEAVE = 800;
// In seconds: the first is measured against Time::Real() in LookForCover, the second is the limit
// handed to journey.Until.
constexpr double LONGEST_COVER = 75, LONGEST_PAUSE = 120;

// Each entry is drawn with equal chance. ComeHome sends "server behave" and "server start" itself
// before it looks for the way back.
constexpr const char* TROUBLE[] = {"server refuse * __busy",
                                   "server refuse * __not_saved 3",
                                   "server ignore *",
                                   "server ignore * 4",
                                   "server drop *",
                                   "server drop * 4",
                                   "server delay * 2 3",
                                   "server double * 3",
                                   "server cut *",
                                   "server close-after *",
                                   "server close",
                                   "server silent",
                                   "server stop",
                                   "server start",
                                   "server behave",
                                   "server clock 1h",
                                   "server clock 13h",
                                   "server clock 1d",
                                   "focus lost 20",
                                   "focus lost 2000",
                                   "size 960 720",
                                   "size 720 1280",
                                   "size 1680 720",
                                   "size 1280 720",
                                   "server critical __reload_client"};
// The errors that such trouble writes to the log.
constexpr const char* OWN_ERRORS[] = {"retryCount", "__connection_failed", "__busy", "__not_saved",
                                      "__expire_api_time"};
constexpr float WANDERS[] = {0, 15, 60};  // how far the finger strays between two quick taps, in units
// 0.5 stands here twice, so it is drawn half of the time.
constexpr double PAUSES[] = {0.1, 0.5, 0.5, 1.5};
// Digits, plain and non-Latin letters, a negative number, one too large for 32 bits, and text with
// markup, a placeholder and a line break.
constexpr const char* WORDS[] = {"7", "Ember", "등불 부대", "-1", "99999999999", "[b]{0}\n"};

class Monkey {
public:
    // One number from the game's dice starts the monkey's own, so that later draws by the game do
    // not shift its choices.
    Monkey(Journey& journey, std::map<std::string, int>& touches)
        : journey(journey), dice(Dice::Game().Next()), touches(touches) {
        for (const char* error : OWN_ERRORS) journey.NameError(error);
    }

    void Play(int steps) {
        Log::PrintPlainLines(true);
        // Counting from 1 lets both conditions share one return: 150 steps come home after 60, 120
        // and 150, and 120 steps only twice.
        for (int step = 1; step <= steps; ++step) {
            Act();
            if (step % STEPS_AWAY == 0 || step == steps) ComeHome();
        }
        Log::PrintPlainLines(false);
    }

private:
    void Act() {
        // Of a hundred rolls, 8 bring trouble, 8 the back key, 4 a drag and 80 a touch. Under a
        // busy cover the touch is left out and only the wait remains.
        const int kind = dice.Below(0, 100);
        if (kind < 8)
            Do(Any<const char*>(TROUBLE));
        else if (kind < 16)
            Do("back");
        else if (kind < 20)
            DragSomething();
        else if (!IsCovered())
            TouchSomething();
        Do(Text::Format("wait {0}", Any<double>(PAUSES)));
        RestartAfterQuit();
    }

    // The comment goes to the log alone; the journey gets the bare line.
    void Do(const std::string& line, const std::string& comment = "") {
        Log::Info(line + comment);
        const double before = Time::Real();
        journey.Do(JourneyLine(line));
        // exchange returns the former place by value, while the right side refers to the member
        // that already holds the new one. So old is compared with new, and only a change is
        // logged.
        if (std::exchange(place, Place()) != place) Log::Info("# " + place);
        LookForCover(before);
    }

    static bool IsCovered() {
        const auto& panels = Global::UI::Panel();
        return panels.IsOpen(UI_PANEL::CONNECTING_PANEL) || panels.IsOpen(UI_PANEL::SMALL_CONNECTING_PANEL);
    }

    // The clock restarts whenever no cover is seen. It also restarts after a single line that ran
    // longer than the limit, since nobody looked for a cover while it ran. With freeAt at 100 and
    // a cover at every check, the first check after 175 fails.
    void LookForCover(double before) {
        if (!IsCovered() || Time::Real() - before > LONGEST_COVER) freeAt = Time::Real();
        if (Time::Real() - freeAt > LONGEST_COVER) throw JourneyFailure("the busy sign stays");
    }

    // Callers name T, because an array converts to a span only once T is known. The list must not
    // be empty.
    template <class T>
    T Any(std::span<const T> list) {
        return list[static_cast<size_t>(dice.Below(0, static_cast<int>(list.size())))];
    }

    // The path is the key for counting touches; the point is in screen pixels.
    struct Target {
        std::string path;
        Vec2 point;
    };

    // Of some things that can be touched, what was touched least: so it gets around.
    std::optional<Target> Aim() {
        std::vector<Ref<Node>> nodes;
        Gather(Node::Roots(), nodes);
        std::optional<Target> best;
        // Draws without putting back, until twelve reachable things were compared or none are
        // left. Hidden or covered ones do not count towards the twelve.
        for (int seen = 0; seen < CHOICE && !nodes.empty();) {
            const auto chosen = nodes.begin() + dice.Below(0, static_cast<int>(nodes.size()));
            // A copy, since the erase below makes the iterator invalid.
            const Ref<Node> node = *chosen;
            nodes.erase(chosen);
            const std::optional<Rect> box = DrawList::ShownBox(*node);
            // A thing counts only if a touch at its centre would hit that very node and nothing
            // lying over it.
            if (!box || Touch::At(box->Centre()).Identity() != node.Identity()) continue;
            ++seen;
            // A path not met before counts as 0. Only a smaller count replaces the best, so with
            // counts 2, 0, 0 the second one wins.
            if (!best || touches[node->Path()] < touches[best->path]) best = {node->Path(), box->Centre()};
        }
        // Counted when aimed at, so drags count as well as touches.
        if (best) ++touches[best->path];
        return best;
    }

    // An inactive node hides its whole subtree. A touchable node and its touchable children are
    // all gathered.
    static void Gather(std::span<const Ref<Node>> nodes, std::vector<Ref<Node>>& found) {
        for (const Ref<Node>& node : nodes) {
            if (!node->IsActive()) continue;
            if (node->touchable) found.push_back(node);
            Gather(node->ChildrenView(), found);
        }
    }

    void TouchSomething() {
        const auto aim = Aim();
        if (!aim) return;
        // From pixels to units around the centre: on a 1280x720 screen with 2 pixels to the unit,
        // (960, 360) becomes (160, 0).
        const Vec2 place = (aim->point - Screen::Size() / 2) / Screen::PixelsPerUnit();
        TouchAt(place, "  # " + aim->path);
        if (dice.Below(0, ONE_IN_FOUR) == 0) {
            const float wander = Any<float>(WANDERS);
            Do("wait 0.1");
            // The second tap does not aim anew: it lands on whatever the first one has brought up
            // there.
            TouchAt(place + Vec2(dice.Between(-wander, wander), dice.Between(-wander, wander)), "  # again");
        }
        // Typed past Do, so the text does not appear in the log as a line.
        if (Touch::Selected() && Touch::Selected()->Get<TextInput>()) Input::Type(Any<const char*>(WORDS));
    }

    void TouchAt(Vec2 place, const std::string& comment) {
        Do(Text::Format("touch {0:0.0} {1:0.0}", place.x, place.y), comment);
    }

    void DragSomething() {
        const auto aim = Aim();
        if (!aim) return;
        Log::Info("# drags " + aim->path);
        // Up to a whole screen each way, so a drag may end outside: from x = 640 of 1280, a share
        // of 0.8 leads to 1664.
        const Vec2 way = Vec2(dice.Between(-1, 1), dice.Between(-1, 1)) * Screen::Size();
        Input::MovePointer(aim->point);
        Input::SetButton(0, true);
        // Each position gets a step of its own. The first is the starting point, so the press is
        // seen there before anything moves.
        for (float share : {0.0f, 0.1f, 0.5f, 1.0f}) {
            Input::MovePointer(aim->point + way * share);
            journey.Step();
        }
        Input::SetButton(0, false);
        journey.Step();
    }

    void RestartAfterQuit() {
        if (!Loop::IsQuitting()) return;
        Do("restart");
        Log::PrintPlainLines(true);
        Do("wait 1");
        // The time spent on the restart must not count as time under a cover.
        freeAt = Time::Real();
    }

    static bool IsHome() {
        const auto& panels = Global::UI::Panel();
        return panels.IsStageScene() && panels.IsNoneControl() && !panels.IsComicOpen();
    }

    static Finding IsQuiet() {
        return {ApiTrans::Inst().IsReady() && ApiTrans::Inst().IsIdle(), "the line does not come to rest"};
    }

    static std::string Place() {
        std::string place = Scenes::ActiveName();
        for (const UI_PANEL id : Global::UI::Panel().OpenIds()) place += " " + EnumName(id);
        return place;
    }

    // Comes home with the back key, and where that leads nowhere, by touching whatever is there.
    void ComeHome() {
        // Trouble ends first; otherwise the way home could fail because of the server's state
        // alone.
        Do("server behave");
        Do("server start");
        for (int tries = 0; !IsHome(); ++tries) {
            if (tries == TRIES_TO_LEAVE) throw JourneyFailure("no way leads back from " + Place());
            // Of twenty tries, 5 press back, 14 touch and 1 drags. The 800 allowed make 200, 560
            // and 40.
            if (tries % 20 < 5)
                Do("back");
            else if (tries % 20 == 19)
                DragSomething();
            else
                TouchSomething();
            Do("wait 1");
            RestartAfterQuit();
        }
        WatchBattle();
        // Home is asked for before each wait, because a window may have opened during the one
        // before.
        if (IsHome()) journey.Until(IsQuiet, LONGEST_PAUSE);
        if (IsHome()) Do("until wallet 10");
        GameManager::Inst()->reports.TellAll();
        if (IsHome()) Do("until account 30");
        // Starts over with all the checks and a fresh count of tries.
        if (!IsHome()) ComeHome();  // something came up meanwhile
    }

    void WatchBattle() {
        const auto progress = [] {
            const auto gold = Global::Data::User().Assets()[App::Enum::ASSET::GOLD]->Value();
            return Text::Format("stage {0}, gold {1}", Global::Manager::Battle().StageNo(), gold.ToNet());
        };
        Log::Info("# watches the battle");
        // The text from the start is kept by value and compared with a new one: any change of
        // stage or gold will do. Leaving the main screen ends the wait too, and ComeHome deals
        // with that.
        journey.Until(
            [&, before = progress()] {
                return Finding{!IsHome() || progress() != before, "the battle stands: " + before};
            },
            LONGEST_PAUSE);
    }

    Journey& journey;
    Dice dice;
    std::map<std::string, int>& touches;  // of every path, also by those before it
    std::string place;
    // The real time at which the play was last known to be free of a cover.
    double freeAt = Time::Real();
};
}  // namespace

void TeachMonkey(Journey& journey) {
    // The counts live in the command itself, so several monkey lines of one journey share them,
    // while each line makes a new Monkey.
    journey.AddCommand("monkey", [&, touches = std::map<std::string, int>()](const JourneyLine& line) mutable {
        Monkey(journey, touches).Play(ToInt(line.Number(0)));
    });
}
