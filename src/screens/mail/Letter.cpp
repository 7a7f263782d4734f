/*
 * Turns a mail record into the title, contents and sender that a player reads. The category picks
 * the text keys, and the values to put into them come from the mail's body, which is a JSON object
 * for most special kinds and a plain number for a parcel. Names of leagues, raid bosses, missions
 * and boxes are looked up in the tables by the ids found there. All of it happens in the
 * constructor, so a finished Letter is plain data.
 */
#include "screens/mail/Letter.h"

#include "core/json/NJson.h"
#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "model/rules/Duels.h"
#include "model/rules/Raids.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "tables/rows/CExplore.h"
#include "tables/rows/CGuild_Raid.h"
#include "tables/rows/CMonster.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"

namespace {

using App::Net::InBox;
using Text::Format;
using Util::UIText;

// The body of a mail that the server has written as a JSON object.
class Values {
public:
    explicit Values(const InBox& mail) {
        // With an empty or unreadable body the map stays empty, so the texts are still built, with
        // gaps.
        if (mail.body.empty()) return;
        if (auto read = NJson::Decode<OrderedMap<std::string, std::string>>(mail.body)) values = std::move(*read);
    }
    std::string operator[](const std::string& key) const { return values.GetOr(key); }
    // A missing value or one that is no number counts as id 0.
    int Id(const std::string& key) const { return TryParseInt((*this)[key]).value_or(0); }

private:
    OrderedMap<std::string, std::string> values;
};

std::string From(const std::string& sender) {
    return UIText("UI_ETC_126") + " " + sender;
}

// An unknown league reads as its number.
std::string LeagueOf(const Values& values) {
    const std::string name = App::Data::LeagueName(values.Id("league"));
    return name.empty() ? values["league"] : name;
}

std::string RaidBossName(int raid) {
    // Two steps: the raid's row gives the boss id, and that gives the monster's row. If either is
    // missing the name is empty.
    const auto row = Table::Reader().Guild_Raid.Find(raid);
    const auto boss = row ? Table::Reader().Monster.Find(row.BossID()) : TBL::Data::CMonster();
    return boss ? boss.Name() : "";
}

std::string BoxName(int box) {
    const auto row = Table::GenData().ArmsBoxDesc[box];
    return row ? row.Name() : "";
}

}  // namespace

std::string Letter::AgeOf(const InBox& mail, LocalTime now) {
    // Both times must be local before they are compared, so the mail's date is converted first.
    return Util::TimeAgo(now, Global::CUtils::ToLocalTime(mail.date));
}

// This sender stands for the raid kinds and for a known mission; the other cases replace it.
Letter::Letter(const InBox& mail, const std::string& age) : sender(From(mail.name)) {
    switch (mail.category) {
        case PRESENT:
            title = UIText("UI_ETC_165");
            contents = UIText("UI_ETC_166");
            sender = From(UIText("UI_ETC_156"));
            break;
        case DUEL_LEAGUE: {
            const Values values(mail);
            title = UIText("UI_ETC_189");
            // A body of {"league":"3","ranking":"12"} puts the name of league 3 and "12" into the
            // text.
            contents = Format(UIText("UI_ETC_190"), LeagueOf(values), values["ranking"]);
            sender = From(UIText("UI_PVP_001"));
            break;
        }
        case RAID_OPENED: {
            const Values values(mail);
            const std::string tier = App::Data::RaidTierName(values.Id("grade"));
            title = Format(UIText("Raid_Post_Open_Title"), tier);
            contents = Format(UIText("Raid_Post_Open_Desc"), values["opener"], tier);
            break;
        }
        case RAID_WON: {
            const Values values(mail);
            const std::string boss = RaidBossName(values.Id("idx"));
            title = Format(UIText("Raid_Post_Kill_Title"), boss);
            contents = Format(UIText("Raid_Post_Kill_Desc"), values["nick"], boss);
            break;
        }
        case FROM_FRIEND:
            title = UIText("UI_ETC_275");
            contents = Format(UIText("UI_ETC_276"), Values(mail)["nick"]);
            // The bare name, without the words that From puts before it.
            sender = mail.name;
            break;
        case RAID_OVER: {
            const Values values(mail);
            title = UIText("Raid_Post_End_Title");
            contents = Format(UIText("Raid_Post_End_Desc"), values["battleCount"],
                              App::Data::RaidTierName(values.Id("grade")));
            break;
        }
        case MISSION: {
            // An index that isn't in the table gives the general mission texts and a fixed sender
            // instead of the mail's own.
            const auto mission = Table::Reader().Explore.Find(Values(mail).Id("exploreIndex"));
            title =
                mission ? Format(UIText("Mission_RewardPost_Title"), mission.Name()) : UIText("UI_Explore_Post_Title");
            contents = mission ? Format(UIText("Mission_RewardPost_Body"), mission.Name(), BoxName(mission.RewardBox()))
                               : UIText("UI_Explore_Post_Body");
            if (!mission) sender = UIText("UI_PVP_013");
            break;
        }
        case PARCEL: {
            // The body is the box's number itself, not JSON. Anything else is looked up as box 0.
            const auto desc = Table::GenData().ArmsBoxDesc[TryParseInt(mail.body).value_or(0)];
            // A box name may run over two lines; the title joins them with a space, while the
            // contents keep the break.
            title = desc ? Text::Replace(Format(UIText("ShopPost_Title"), desc.Name()), "\n", " ") : "unKnown";
            contents = desc ? Format(UIText("ShopPost_Context"), age, desc.Name()) : "unKnown";
            sender = UIText("UI_ETC_126") + UIText("ShopPost_Sender");
            // A filled box also tells PostItem to show this picture and to list no items.
            if (desc) box = desc.IconSprite();
            break;
        }
        default:
            title = UIText(mail.title);
            contents = UIText(mail.body);
            // A text that the lookup gives back unchanged is no key of the text table. Both title
            // and body must come back so before the mail counts as written by hand; one real key
            // among them is enough to make it a system mail.
            isByHand = title == mail.title && contents == mail.body;
            sender = From(UIText(mail.name));
    }
}
