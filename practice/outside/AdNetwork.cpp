// The advertisement network: its videos are a countdown with a close button.
#include "platform/outside/AdNetwork.h"

#include "engine/base/Text.h"
#include "practice/outside/Dialog.h"
#include "practice/outside/StandIns.h"

namespace Practice {
namespace {

constexpr double SECONDS_TO_LOAD = 0.5;
constexpr int SECONDS_OF_A_VIDEO = 5, SECONDS_OF_A_LONG_VIDEO = 30;

// What is still to happen holds the video by a lease: one that the game lets go of falls silent.
class Video : public Platform::RewardedAd {
public:
    Video(Outside& outside, bool& screenTaken, std::string unit)
        : outside(outside), screenTaken(screenTaken), unit(std::move(unit)) {}

    void LoadAd(const Platform::AdRequest&) override {
        Decide("Ads.load", [this](const Outcome& outcome) {
            After(SECONDS_TO_LOAD,
                  [this, ok = outcome.Is("ok")] { (loaded = ok) ? OnAdLoaded() : OnAdFailedToLoad(); });
        });
    }

    bool IsLoaded() const override { return loaded; }

    void Show() override {
        Decide("Ads.show", [this, ready = std::exchange(loaded, false)](const Outcome& outcome) {
            if (outcome.Is("silent")) return;
            !ready || screenTaken || outcome.Is("fail") ? OnAdFailedToShow() : Play(outcome);
        });
    }

private:
    void Decide(const char* topic, std::function<void(const Outcome&)> then) {
        outside.Note(topic, vrel::JSONObject::Object({{"unit", unit}}));
        outside.Decide(topic, unit, Handler<const Outcome&>(this, std::move(then)));
    }

    void After(double seconds, std::function<void()> work) { outside.Later(seconds, Action(this, std::move(work))); }

    void Play(const Outcome& outcome) {
        screenTaken = playing = true;
        OnAdOpening();
        outside.Cover();
        if (outcome.Is("early")) return After(0, [this] { Close(); });

        rewardsLate = outcome.Is("late-reward");
        const bool isWatched = outside.asks != Outside::Asks::NEVER;
        if (isWatched) screen = Dialog::PlayVideo({this, [this] { After(0, [this] { Close(); }); }});
        CountDown(outcome.Is("long") ? SECONDS_OF_A_LONG_VIDEO : isWatched ? SECONDS_OF_A_VIDEO : 0);
    }

    void CountDown(int seconds) {
        if (!playing) return;
        if (screen) Dialog::SetText(Ref(&*screen), Text::Of(seconds));
        if (seconds > 0) return After(1, [this, seconds] { CountDown(seconds - 1); });
        if (!rewardsLate) OnUserEarnedReward();
        After(0, [this] {
            Close();
            if (rewardsLate) After(0, [this] { OnUserEarnedReward(); });
        });
    }

    void Close() {
        if (!std::exchange(playing, false)) return;
        screenTaken = false;
        Dialog::Close(screen);
        OnAdClosed();
        outside.Uncover();
    }

    Outside& outside;
    bool& screenTaken;
    std::string unit;
    bool loaded = false, playing = false, rewardsLate = false;
    Lease<Node> screen;
};

class Videos : public Platform::AdNetwork {
public:
    explicit Videos(Outside& outside) : outside(outside) {}

    void Initialize(Action done) override { outside.Later(0, done); }
    Ref<Platform::RewardedAd> CreateRewardedAd(const std::string& adUnitId) override {
        return Make<Video>(outside, screenTaken, adUnitId);
    }

private:
    Outside& outside;
    bool screenTaken = false;
};

}  // namespace

void UseAdNetwork(Outside& outside) {
    Platform::AdNetwork::Use<Videos>(outside);
}

}  // namespace Practice
