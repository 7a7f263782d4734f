#include "app/showcase/ShowcaseWindow.h"

// The interface of the scene "Showcase": two buttons, each opening a window.
class Showcase : public Component {
    COMPONENT(Showcase, Component)

private:
    void OpenHero() { heroWindow->Open(); }
    void OpenMotions() { motionWindow->Open(); }

    Ref<ShowcaseWindow> heroWindow, motionWindow;
};

DESCRIBE(Showcase) {
    FIELD(heroWindow, motionWindow);
    METHOD(OpenHero, OpenMotions);
}
