/*
 * Hands the guild's emblem and the three sprites to the shared helper; the guild's data has to be
 * present before SetData.
 */
#include "ui/widgets/UIGuildFlag.h"

#include "engine/draw/Sprite.h"
#include "engine/scene/Node.h"
#include "model/social/Guild.h"
#include "ui/helpers/GuildEmblem.h"

DESCRIBE(UIGuildFlag) {
    FIELD(spriteMark, spriteFlagColor, spritePattern);
}

void UIGuildFlag::SetData() {
    Util::ShowGuildEmblem(*Global::Data::Guild().Data()->emblem, spriteFlagColor, spritePattern, spriteMark);
}
