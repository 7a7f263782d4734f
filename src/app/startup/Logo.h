#pragma once

#include "engine/scene/Component.h"

// The first scene: asks the content server whether this version is in a store's review, shows the two logos and goes on
// to the title.
class Logo : public Component {
    COMPONENT(Logo, Component)

    void OnStart() override;
    void OnFrame() override;

private:
    enum class LOGO { LOAD, READY, END };

    Routine corWWW();
    void ShowFirstLogo();
    void ShowSecondLogo();
    void Finish() { state = LOGO::END; }

    LOGO state = LOGO::LOAD;
    bool onLoad = false;  // the review file has been looked at
    bool openLogo = false;
    float timer = 0;
};
