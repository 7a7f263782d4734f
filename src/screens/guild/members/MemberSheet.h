#pragma once

#include "engine/scene/Node.h"
#include "net/operations/Rankings.h"
#include "net/records/Guild.h"

class Label;

// What somebody has done and what helps them: the long part of their sheet.
class MemberSheet : public Component {
    COMPONENT(MemberSheet, Component)

    // As a member of some guild, if they are one: its records of the tower stand with the guild.
    void Show(const App::Net::UserSummary::Ack& summary, const Ref<App::Net::Guild::Join>& member);

private:
    void SetRecords(const App::Net::UserSummary::Ack& summary);
    void SetSeasons(const App::Net::StringMap<int>& floors);
    void SetCave(const Ref<App::Net::CaveRecord>& record);
    void SetFigures(const OrderedMap<std::string, float>& stats);

    Ref<Node> ckSeasonGroup, seasons, caveGroup, caves, figures;
    Ref<Label> labelSeasonTitle, labelCaveTitle, labelKarma, labelReturns;
    std::vector<Ref<Label>> LBCandyList;                  // by the rows of GuildCandy
    std::vector<Ref<Label>> lbMapInfoTitle, LBGuildInfo;  // best stages by map
    std::vector<Ref<Label>> labelTitle, LBBattleInfo;     // by SheetFigures::COMBAT_LINES
    std::vector<Ref<Label>> LBEcononmyInfo, labelMissionInfo;
};
