/*
 * Shows how many members of each side in a duel still stand. InitScore comes first: it sets how
 * many markers are visible and lays them out, while SetScore just switches them between live and
 * dead.
 */
#include "screens/pvp/PvPScoreGroup.h"

#include "engine/widgets/Grid.h"

DESCRIBE(PvPScorePoint) {
    FIELD(liveObj, deadObj);
}

DESCRIBE(PvPScoreGroup) {
    FIELD(playerPoints, enemyPoints, playerGrid, enemyGrid);
}

void PvPScorePoint::SetData(bool live) {
    liveObj->SetActive(live);
    deadObj->SetActive(!live);
}

void PvPScoreGroup::InitScore(int p_num, int e_num) {
    for (int i = 0; i < std::ssize(playerPoints); ++i) playerPoints[i]->GetNode()->SetActive(i < p_num);
    for (int i = 0; i < std::ssize(enemyPoints); ++i) enemyPoints[i]->GetNode()->SetActive(i < e_num);
    playerGrid->Reposition();
    enemyGrid->Reposition();
    SetScore(p_num, e_num);
}

void PvPScoreGroup::SetScore(int p_lives, int e_lives) {
    // With three markers and two lives, markers 0 and 1 are lit and 2 is dark.
    for (int i = 0; i < std::ssize(playerPoints); ++i) playerPoints[i]->SetData(i < p_lives);
    for (int i = 0; i < std::ssize(enemyPoints); ++i) enemyPoints[i]->SetData(i < e_lives);
}
