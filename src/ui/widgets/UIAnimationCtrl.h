#pragma once

#include <string>
#include <vector>

#include "engine/base/Ref.h"

class Figure;

namespace App::UI {

// Lets a figure play several animations in order, each so many times. An empty name at the end begins them again;
// without one the last goes on for ever, as does one that is to play 0 times.
class UIAnimationCtrl : public Object {
public:
    UIAnimationCtrl(const Ref<Figure>& ani, std::vector<std::string> aniNames, std::vector<int> aniCnt);

    void SetTimeScale(float speed);
    void OnStart();
    // The new list holds from the next animation on.
    void OnChange(std::vector<std::string> names, std::vector<int> counts);

private:
    void PlayNow();
    void OnPass();

    Lease<Figure> ani;
    std::vector<std::string> aniNames;
    std::vector<int> aniCnt;
    size_t nowAni = 0;
    int nowNum = 0;  // passes left
};

}  // namespace App::UI
