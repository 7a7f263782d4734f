/*
 * Connects the widgets of one window to small handlers, each of which reads one widget and changes
 * others. The handlers do not call each other; what they share is the state of the widgets
 * themselves, such as the title, which both a chosen story and a new name overwrite.
 */
#include "engine/audio/Audio.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/effect/Effect.h"
#include "engine/motion/figure/Figure.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Looks.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/TextInput.h"

// The hero's window of the showcase: every widget in it does some small thing that can be seen.
class ShowcaseHero : public Component {
    COMPONENT(ShowcaseHero, Component)

private:
    // The name of the tab's node selects the page, so tabs and pages must be named alike. Each
    // child of tabs needs a Looks with "On" and "Off".
    void ChooseTab(const Ref<Node>& chosen) {
        for (const Ref<Node>& tab : tabs->Children()) tab->Get<Looks>()->Show(tab == chosen ? "On" : "Off");
        pages->Show(chosen->Name());
    }

    void ChooseStory(const Ref<Node>& row) { title->SetText(row->FindBelow("title")->Get<Label>()->GetText()); }

    void Rename() {
        title->SetPlain(true);
        title->SetText(nameField->Value());
        nameField->SetValue("");
        nameField->SetSelected(false);
    }

    void ShowVolume() {
        // The slider's value is a fraction: 0.5 is shown as 50% and fills half of the dial.
        volumeText->SetText(Text::Format("{0:0}%", volume->Value() * 100));
        dial->SetFill(volume->Value());
    }

    void ToggleLantern() {
        // The lamp's grey flag is the only record of the state; the look is derived from it after
        // the flip, so the two stay in step.
        lamp->grey = !lamp->grey;
        lantern->Show(lamp->grey ? "Off" : "On");
    }

    void ToggleTick() { tick->SetActive(!tick->IsActive()); }

    void Cheer() {
        // The dance plays once, and the queued idle then loops, so the portrait does not stop on
        // the last pose.
        portrait->Play(0, "dance", false);
        portrait->Queue(0, "idle", true);
    }

    void Promote() {
        // Nothing in this class enables the button again, so a promotion happens once.
        promote->SetEnabled(false);
        level->SetValue(0.1f);
        levelText->SetText("Level 249");
        sparkle->Play();
        Audio::PlayOnce("Sound/coin");
    }

    Ref<Node> tabs, tick;
    Ref<Looks> pages, lantern;
    Ref<Label> title, levelText, volumeText;
    Ref<TextInput> nameField;
    Ref<Slider> volume;
    Ref<Progress> level;
    Ref<Sprite> dial, lamp;
    Ref<Figure> portrait;
    Ref<Effect> sparkle;
    Ref<Button> promote;
};

DESCRIBE(ShowcaseHero) {
    FIELD(tabs, tick, pages, lantern, title, levelText, volumeText, nameField, volume, level, dial, lamp, portrait,
          sparkle, promote);
    METHOD(ChooseTab, ChooseStory, Rename, ShowVolume, ToggleLantern, ToggleTick, Cheer, Promote);
}
