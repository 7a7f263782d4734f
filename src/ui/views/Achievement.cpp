#include "ui/views/Achievement.h"

#include "core/links/Panels.h"
#include "model/rules/Purchases.h"

namespace App::UI {

void Achievement::GetAchiReward(int idx, nextDelegate next) {
    constexpr auto BUSY = Enum::UI_PANEL::SMALL_CONNECTING_PANEL;
    const auto request = Make<Net::AchieveReward::Req>();
    request->idx = idx;
    const auto take = [next = std::move(next)](const Net::AchieveReward::Ack& ack) {
        Core::Panels::Inst().End(BUSY);
        Data::Take(ack);
        if (next) next(ack.rewards);
    };
    // The list shows what can be claimed; one that the server has counted otherwise needs no words.
    const auto refused = [](const std::string& result) {
        Core::Panels::Inst().End(BUSY);
        if (result != "__achieve_max" && result != "__achieve_value") Net::ShowRefusal(result);
    };
    if (Ask<Net::AchieveReward>(request, take, refused, {.gate = &claiming})) Core::Panels::Inst().Show(BUSY);
}

}  // namespace App::UI
