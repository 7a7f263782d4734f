/*
 * Draws one row of the guild's talk in one of three looks: a speaker's name with seal and time, a
 * spoken line, or a line of news. Init chooses the look from the message type and the row number,
 * and each look hides the parts of the others, so a row can be filled again with another item.
 * Init also keeps the message in info, which OnTap reads later.
 */
#include "screens/guild/chat/GuildChatItem.h"

#include "core/enums/BATTLE_PET.h"
#include "core/enums/GUILD_MSG_TYPE.h"
#include "core/time/CUtils.h"
#include "engine/draw/Label.h"
#include "model/social/Guild.h"
#include "model/user/User.h"
#include "screens/account/seals/SealPicture.h"
#include "screens/guild/members/MemberProfile.h"
#include "tables/Tables.h"
#include "tables/rows/CCharacter.h"
#include "tables/texts/Seals.h"
#include "ui/helpers/Formats.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"
#include "ui/widgets/EffectSound.h"

DESCRIBE(GuildChatItem) {
    FIELD(profileGroup, nicknameGroup, nicknameBackground, profileImage);
    FIELD(labelNickname, labelTime, labelMessage, labelSystemMessage);
    METHOD(OnTap);
}

namespace {

using enum App::Enum::GUILD_MSG_TYPE;

constexpr const char *OWN_WORDS = "255,255,255,255", *WORDS = "182,219,238,255";
constexpr const char *OWN_PLATE = "150,65,35,100", *PLATE = "100,100,100,100";

const char* ColourOfNews(App::Enum::GUILD_MSG_TYPE type) {
    switch (type) {
        case JOIN_REQ: return "60,220,160,255";
        case MIMIC_REWARD: return "165,165,255,255";
        case KINGDOM_JACKPOT: return "255,155,0,255";
        case RAID_OPEN:
        case RAID_CANCEL:
        case RAID_KILL: return "25,155,255,255";
        default: return "194,255,135,255";
    }
}

// The server counts in milliseconds; lines of its early days are in seconds.
std::string TimeText(int64_t date) {
    // The size of the number tells its unit. 1'700'000'000 lies below the limit and is taken as
    // seconds; 1'700'000'000'000 lies above it and is divided by 1000, which gives the same
    // moment. Read as seconds, the limit itself is thousands of years away.
    constexpr int64_t FIRST_IN_MILLISECONDS = 100'000'000'000;
    const int64_t seconds = date < FIRST_IN_MILLISECONDS ? date : date / 1000;
    return Global::CUtils::ToLocalTime(seconds).ToString("yy/MM/dd HH:mm");
}

}  // namespace

void GuildChatItem::Init(const App::UI::GuildChat::Item& item) {
    info = item.info;
    const auto type = static_cast<App::Enum::GUILD_MSG_TYPE>(info->type);
    // The rows of one spoken message share its info: row 0 carries the name, the later ones the
    // words. News has no name row, so its row 0 is already text.
    const bool isSpoken = type == TEXT, isName = isSpoken && item.rowNum == 0;
    const bool isOwn = info->uuid == Global::Data::User().GuildUUID;
    // OnTap has an answer for these two kinds only.
    GetNode()->touchable = isName || type == JOIN_REQ;

    profileGroup->SetActive(isName);
    nicknameGroup->SetActive(isName);
    if (isName) return ShowName(isOwn);

    labelMessage->GetNode()->SetActive(isSpoken);
    labelSystemMessage->GetNode()->SetActive(!isSpoken);
    const Ref<Label>& line = isSpoken ? labelMessage : labelSystemMessage;
    // A row without text is emptied, or it would show the words of its former item.
    line->SetText(item.row.value_or(""));
    line->tint = Util::ConvertColor(!isSpoken ? ColourOfNews(type) : isOwn ? OWN_WORDS : WORDS);
}

void GuildChatItem::ShowName(bool isOwn) {
    labelMessage->GetNode()->SetActive(false);
    labelSystemMessage->GetNode()->SetActive(false);
    labelNickname->SetText(info->nick);
    labelNickname->tint = Util::ConvertColor(isOwn ? OWN_WORDS : WORDS);
    nicknameBackground->tint = Util::ConvertColor(isOwn ? OWN_PLATE : PLATE);
    labelTime->SetText(TimeText(info->date));
    ShowSeal(*profileImage, Util::GetSealIcon(info->sealId));
}

// The speaker may have joined since the record was fetched.
void GuildChatItem::OnTap() {
    EffectSound::Inst()->PlayOneShot("Sound/ui_tap");
    if (info->type == static_cast<int>(JOIN_REQ)) return ShowApplicant(info);
    // The id is copied instead of the row, which may show another message by the time the answer
    // comes. If the member is still not found, nothing opens.
    Global::Data::Guild().Get([uuid = info->uuid](auto&&...) {
        if (const auto member = Global::Data::Guild().FindMember(uuid)) ShowMember(member);
    });
}

int GuildChatItem::GetHighestGradeCharacter() {
    int best = 0, bestGrade = 0;
    for (const auto [hero, row] : Table::Reader().Character) {
        const auto unit =
            row.UnitType() == App::Enum::BATTLE_PET::UNIT_TYPE ? nullptr : Global::UI::Data().Unit()[hero];
        // Only a strictly higher grade replaces the best: of the grades 3, 5, 5 the second hero is
        // returned. Battle pets are skipped in the same way as heroes without a unit.
        if (!unit || unit->Grade() <= bestGrade) continue;
        best = hero;
        bestGrade = unit->Grade();
    }
    return best;
}
