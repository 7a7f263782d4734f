/*
 * Opens the map scene: first the result of the latest return, if there is one to tell, then the
 * "Map" panels and the choice of a map. Inst reads the lease that OnGameStart fills.
 */
#include "app/scenes/MapScene.h"

#include "engine/base/Service.h"
#include "model/user/User.h"
#include "net/operations/Returns.h"
#include "ui/panels/Panel.h"
#include "ui/panels/UI.h"
#include "ui/panels/links/StageScreens.h"

DESCRIBE(MapScene) {}

namespace {

struct Running {
    Lease<MapScene> instance;
};

BigInteger KarmaGained(const App::Data::LatestReturnInfo& info) {
    // ack is asked only when there is no ackMap; a missing karma counts as 0.
    const auto karma = info.ackMap ? info.ackMap->karma : info.ack ? info.ack->karma : nullptr;
    return karma ? BigInteger(karma->cost) : 0;
}

}  // namespace

Ref<MapScene> MapScene::Inst() {
    return Service<Running>().instance;
}

void MapScene::OnGameStart() {
    using enum App::Enum::UI_PANEL;
    App::Data::User& user = Global::Data::User();
    App::UI::Panel& panels = Global::UI::Panel();
    Service<Running>().instance = this;
    Global::Manager::UI().SetMode();

    // A result that was told before, or a return that is still reserved, opens no result screen.
    if (const auto& info = user.GetLatestReturnInfo();
        info && !info->isTold && !user.GetReturnReservation().isReturnReservation)
        panels.ShowPanel(App::UI::ReturnedOpening{.karma = KarmaGained(*info)});
    panels.StartPanel("Map");

    // The result screen shows the cards when it ends; without it nobody else would.
    auto* choice = panels.As<App::UI::IMapSelectionPanel>(MAP_SELECTION_PANEL);
    if (choice && !panels.IsOpen(RETRUNED_PANEL)) choice->StartPanel();
}
