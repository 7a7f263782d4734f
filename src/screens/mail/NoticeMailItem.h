#pragma once

#include "engine/scene/Node.h"
#include "net/records/InBox.h"

class Label;

// A mail in plain words, with a claim of its own; for lists outside the mail box too.
class NoticeMailItem : public Component {
    COMPONENT(NoticeMailItem, Component)

    void Init(const Ref<App::Net::InBox>& mail);
    void SetData();

private:
    void OnClickButtonClaimReward();

    Ref<App::Net::InBox> box;
    Ref<Label> labelTitle, labelContents, labelTime, labelSenderName;
    Ref<Node> buttonSetReady, buttonSetReceived, buttonSetEmpty, buttonClaimReward;
};
