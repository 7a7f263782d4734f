/*
 * Steps through a list of animations, moving on by the figure's own end-of-pass event. OnStart has
 * to be called once to listen and to play the first.
 */
#include "ui/widgets/UIAnimationCtrl.h"

#include "engine/motion/figure/Figure.h"

namespace App::UI {

UIAnimationCtrl::UIAnimationCtrl(const Ref<Figure>& ani, std::vector<std::string> aniNames, std::vector<int> aniCnt)
    : ani(ani), aniNames(std::move(aniNames)), aniCnt(std::move(aniCnt)) {}

void UIAnimationCtrl::SetTimeScale(float speed) {
    ani->timeScale = speed;
}

void UIAnimationCtrl::OnStart() {
    ani->onComplete.Add(On(this, &UIAnimationCtrl::OnPass));
    PlayNow();
}

void UIAnimationCtrl::OnChange(std::vector<std::string> names, std::vector<int> counts) {
    aniNames = std::move(names);
    aniCnt = std::move(counts);
}

void UIAnimationCtrl::PlayNow() {
    if (nowAni < aniNames.size() && aniNames[nowAni].empty()) nowAni = 0;
    if (nowAni >= aniNames.size()) return;
    ani->SetAnimation(aniNames[nowAni], true);
    // A missing count is taken as 0.
    nowNum = nowAni < aniCnt.size() ? aniCnt[nowAni] : 0;
}

void UIAnimationCtrl::OnPass() {
    // A count of 2 moves on at the second pass; 0 drops below zero at the first and so does not
    // stop at 1.
    if (nowNum-- != 1) return;
    ++nowAni;
    PlayNow();
}

}  // namespace App::UI
