#pragma once

#include <optional>

#include "net/operations/Characters.h"

// What the player has done and the server hears of a little later, in one list: the levels of skills, the road's party,
// its gold with the levels that this has bought, and batched requests.
class Reports {
public:
    // Level-ups of one skill in quick succession become one request, sent two seconds after the last.
    void OnSkillLvUp(int idx, int skill, int kind, int level);
    void CheckSkillLvUp();
    // Two seconds after the last level-up of a character, the road reports its gold.
    void OnPcLevelUp();
    void CheckPcLevelUp();

    // All of it, at once: before the game is put away, before the account is loaded anew, and before a request whose
    // answer depends on it.
    void TellAll();

private:
    void SendSkillLvUp();

    Ref<App::Net::PcSkillLevelUp::Req> skillReq;
    double skillUpLast = 0;
    std::optional<double> levelUpLast;
};
