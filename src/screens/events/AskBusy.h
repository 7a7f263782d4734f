#pragma once

#include "net/connection/Ask.h"
#include "ui/panels/Panel.h"

// Asks under the small busy panel. Unlike a covered request it need not wait for another one to be answered.
template <class Operation>
void AskBusy(Ref<typename Operation::Req> request,
             std::type_identity_t<std::function<void(const typename Operation::Ack&)>> take,
             App::Net::OnRefused refused = &App::Net::ShowRefusal, const App::Net::AskOptions& options = {}) {
    const auto taken = [take = std::move(take)](const typename Operation::Ack& ack) {
        Global::UI::Panel().EndSmallConnectingPanel();
        take(ack);
    };
    const auto failed = [refused = std::move(refused)](const std::string& result) {
        Global::UI::Panel().EndSmallConnectingPanel();
        refused(result);
    };
    if (Ask<Operation>(std::move(request), taken, failed, options)) Global::UI::Panel().ShowSmallConnectingPanel();
}
