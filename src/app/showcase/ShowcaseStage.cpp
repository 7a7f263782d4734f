/*
 * Drives the stage with endless routines: one for each actor, which plays its motions in turn, and
 * one that casts spells. Blows are not timed here but follow the "hit" events of the hero's
 * animation, so they land where the motion says. The lists of motions, blows and spells must not
 * be empty, since each is indexed modulo its size.
 */
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/motion/effect/Effect.h"
#include "engine/motion/figure/Figure.h"
#include "engine/motion/tween/Tweens.h"
#include "engine/widgets/Progress.h"

// Lets every figure on the stage go through all its motions, again and again. The hero's blows land with effects.
class ShowcaseStage : public Component {
    COMPONENT(ShowcaseStage, Component)

private:
    void OnStart() override {
        hero->onEvent.Add(On(this, &ShowcaseStage::OnHeroEvent));
        // Actors 0, 1 and 2 begin at motions 0, 3 and 6; the modulo in Act brings a start past the
        // end back into the list, so that 6 of 5 motions becomes 1.
        for (size_t i = 0; i < actors.size(); ++i) Start(Act(actors[i], i * 3));
        Start(CastSpells());
    }

    // Each begins at another motion, so that they do not all fall at once.
    Routine Act(Ref<Figure> actor, size_t first) {
        constexpr float SHORTEST = 0.7f;
        const std::vector<FigureAnimation>& motions = actor->Data()->animations;
        for (size_t played = 0;; ++played) {
            const std::string& name = motions[(first + played) % motions.size()].name;
            if (actor == hero) Announce(name, played, motions.size());
            actor->Play(0, name, false);
            // Very short motions are held for 0.7 s, which also keeps a motion of no length from
            // being replaced at once.
            co_await Wait::Seconds(std::max(actor->Length(name), SHORTEST));
        }
    }

    void Announce(const std::string& name, size_t played, size_t count) {
        Log::Info(hero->GetNode()->Name() + " plays " + name);
        motion->SetText(name);
        // With 5 motions, played 4 reads "Motion 5 of 5"; from played 5 on, the hero is repeating
        // himself and the text says that all were played.
        tally->SetText(played < count ? Text::Format("Motion {0} of {1}", played + 1, count) : "All motions played");
    }

    Routine CastSpells() {
        for (size_t cast = 0;; ++cast) {
            co_await Wait::Seconds(1.5);
            spells[cast % spells.size()]->Play();
        }
    }

    void OnHeroEvent(const Ref<TrackEntry>&, const std::string& event) {
        constexpr float BLOW = 0.03f;
        if (event != "hit") return;
        // The counter moves on with each hit, so successive blows go through the effects in turn.
        const Ref<Effect>& blow = blows[struck++ % blows.size()];
        blow->ActOn(target);
        blow->Play();
        // The bar refills instead of running out: 0.05 drops to 0.02, and the next blow, finding
        // no more than 0.03 left, sets it to 1.
        bossHealth->SetValue(bossHealth->Value() > BLOW ? bossHealth->Value() - BLOW : 1);
        Tweens::PunchScale(bossHealth->GetNode(), Vec3::All(0.06f), 0.25f);
    }

    std::vector<Ref<Figure>> actors;
    Ref<Figure> hero, target;
    std::vector<Ref<Effect>> blows, spells;
    Ref<Label> motion, tally;
    Ref<Progress> bossHealth;
    size_t struck = 0;
};

DESCRIBE(ShowcaseStage) {
    FIELD(actors, hero, target, blows, spells, motion, tally, bossHealth);
}
