#pragma once

#include "engine/content/Template.h"
#include "net/connection/Ask.h"
#include "tables/rows/CCharSeal.h"

class AccountUserProfileInfoGroup;
class Label;
class ScrollView;
class Sprite;

// The party's picture is chosen here: all of them by groups, and the one that is looked at with its story, or with what
// earns it.
class AccountUserProfileGroup : public Component {
    COMPONENT(AccountUserProfileGroup, Component)

    // Each time the page is shown.
    void CheckUserProfile();
    // Looks at a picture.
    void SetData(TBL::Data::CCharSeal seal);

private:
    void SetGroups();
    void SetDetailInfo();
    void ClickUpdateSeal();

    Template teamSource, teamLineSource;
    Ref<Node> teamGrid;
    Ref<ScrollView> mPanel;
    Ref<Sprite> SPProfileIcon;
    Ref<Label> LBSealName, LBSealDesc;
    Ref<Node> markInUse, markLocked, buttonUse;
    App::Net::Gate changing;

    std::vector<Ref<AccountUserProfileInfoGroup>> groups;
    int shown = 0;  // the seal that is looked at
};
