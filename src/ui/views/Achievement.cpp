#include "ui/views/Achievement.h"

#include "model/rules/Purchases.h"

namespace App::UI {

void Achievement::GetAchiReward(int idx, nextDelegate next) {
    const auto request = Make<Net::AchieveReward::Req>();
    request->idx = idx;
    const auto take = [next = std::move(next)](const Net::AchieveReward::Ack& ack) {
        Data::Take(ack);
        if (next) next(ack.rewards);
    };
    // The list shows what can be claimed; one that the server has counted otherwise needs no words.
    const auto refused = [](const std::string& result) {
        if (result != "__achieve_max" && result != "__achieve_value") Net::ShowRefusal(result);
    };
    Ask<Net::AchieveReward>(request, take, refused, {.busySign = true, .gate = &claiming});
}

}  // namespace App::UI
