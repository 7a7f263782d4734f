#pragma once

#include "engine/system/Replaceable.h"

namespace App::UI {

// The guild's chat as it is broken into lines for display, as far as scene changes make it stale.
class GuildChatLines : public Replaceable<GuildChatLines> {
public:
    static std::shared_ptr<GuildChatLines> MakeDefault() { return std::make_shared<GuildChatLines>(); }

    // False when there was no line.
    virtual bool Clear() { return false; }
    virtual void Fill(int /*lettersPerLine*/) {}
};

}  // namespace App::UI
