#pragma once

#include "engine/scene/Node.h"
#include "ui/views/GuildChat.h"

class Label;
class Sprite;

// One row of the guild's talk: who speaks, a line of what was said, or a line of news. A name opens its owner's sheet,
// and a request to join that of the applicant.
class GuildChatItem : public Component {
    COMPONENT(GuildChatItem, Component)

    void Init(const App::UI::GuildChat::Item& item);
    // The player's hero of the highest grade, of equal ones the first; 0 while none has any.
    static int GetHighestGradeCharacter();

private:
    void ShowName(bool isOwn);
    void OnTap();

    Ref<Node> profileGroup, nicknameGroup;
    Ref<Sprite> nicknameBackground, profileImage;
    Ref<Label> labelNickname, labelTime, labelMessage, labelSystemMessage;
    Ref<App::Net::GuildChatList::Item> info;
};
