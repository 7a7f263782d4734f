#pragma once

#include "engine/content/Template.h"
#include "engine/scene/Node.h"

class OptionLanguageItem;

// The languages that the options offer, each under its own name.
class OptionLanguagePanel : public Component {
    COMPONENT(OptionLanguagePanel, Component)

    // Once. The callback hears which language the player has chosen and agreed to.
    void Init(Handler<const std::string&> callBack);
    void ChangeButtonStatus(const std::string& code);
    void SetActive(bool show) { GetNode()->SetActive(show); }

    static const std::string& Current();  // the code of the language that the game speaks
    static std::string CurrentName();

private:
    Template buttonPref;
    Ref<Node> table;
    std::vector<Ref<OptionLanguageItem>> itemList;
};
