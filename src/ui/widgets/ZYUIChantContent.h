#pragma once

#include "engine/scene/Component.h"

// Marks a node as the contents of a chat.
class ZYUIChantContent : public Component {
    COMPONENT(ZYUIChantContent, Component)
};
