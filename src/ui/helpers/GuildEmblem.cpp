/*
 * Turns a guild's stored numbers into sprites and texts. ShowGuildEmblem looks up flag, pattern
 * and mark in the one GuildIcon table, where the kinds start at different ids, and lets the flag's
 * row decide on the pattern's tint. The join type and the minimum level become UI texts, with the
 * zone's name filled in where the type is bound to a zone.
 */
#include "ui/helpers/GuildEmblem.h"

#include "core/enums/GUILD_JOIN_TYPE.h"
#include "engine/draw/Sprite.h"
#include "tables/Tables.h"
#include "tables/rows/CGuildIcon.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/helpers/RanksAndRegions.h"

namespace Util {
namespace {

using TBL::Data::CGuildIcon;

// An id below the first of its kind is raised to it, so a flag number of 0 finds row 1001. A
// higher id without a row falls back to the same first row, so that row has to stay in the table.
CGuildIcon IconOf(int id, int first) {
    const auto row = Table::Reader().GuildIcon.Find(std::max(id, first));
    return row ? row : Table::Reader().GuildIcon[first];
}

Color PatternTint(const CGuildIcon& flag) {
    switch (flag.SubType()) {
        case 1:
        case 2:
        case 3: return ConvertColor("40,0,0,255");
        case 4:
        case 5:
        case 6:
        case 9: return ConvertColor("0,0,20,255");
        case 7: return ConvertColor("20,0,0,255");
        case 8: return ConvertColor("0,0,0,255");
        default: return Color::White();
    }
}

}  // namespace

void ShowGuildEmblem(const App::Net::Guild::Emblem& emblem, const Ref<Sprite>& flag, const Ref<Sprite>& pattern,
                     const Ref<Sprite>& mark) {
    constexpr int TINTS_ITS_PATTERN = 1;
    const CGuildIcon cloth = IconOf(emblem.flagcolor, FIRST_FLAG);
    flag->SetSpriteName(cloth.Resources());
    pattern->SetSpriteName(IconOf(emblem.pattern, FIRST_PATTERN).Resources());
    mark->SetSpriteName(IconOf(emblem.mark, FIRST_MARK).Resources());
    if (cloth.MainType() == TINTS_ITS_PATTERN) pattern->tint = PatternTint(cloth);
}

std::string GuildJoinTypeText(int joinType, const std::string& countryCode) {
    switch (static_cast<App::Enum::GUILD_JOIN_TYPE>(joinType)) {
        using enum App::Enum::GUILD_JOIN_TYPE;
        case PUBLIC: return UIText("UI_GUILD_186");
        case INVITE: return UIText("UI_GUILD_188");
        case PRIVATE: return UIText("UI_GUILD_010");
        case INVITE_ZONE: return Text::Format(UIText("UI_GUILD_187"), GetGlobalZoneName(countryCode));
        case PUBLIC_ZONE: return Text::Format(UIText("UI_GUILD_185"), GetGlobalZoneName(countryCode));
    }
    // A number that matches none of the five cases passes the switch and ends here.
    return {};
}

std::string GuildMinLevelText(int minLv) {
    return Text::Format(UIText("UI_GUILD_INFO_TEXT_04"), minLv);
}

}  // namespace Util
