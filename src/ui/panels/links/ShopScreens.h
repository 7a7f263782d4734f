#pragma once

#include <functional>

#include "core/enums/REWARD_TYPE.h"
#include "core/enums/SHOP_PANEL_TYPE.h"
#include "core/enums/ShopItemType.h"
#include "core/enums/UI_PANEL.h"
#include "engine/base/Event.h"

// What the shop and its popups are opened with.
namespace App::UI {

struct ShopOpening {
    static constexpr auto PANEL = Enum::UI_PANEL::SHOP_PANEL;

    Enum::SHOP_PANEL_TYPE tab = Enum::SHOP_PANEL_TYPE::WEAPON;
    int room = 0;    // behind the first tab: the hero who has it
    Action onClose;  // once the player leaves
};

// SHOP_PANEL
class IShopPanel {
public:
    virtual ~IShopPanel() = default;
    virtual void RefreshItems() = 0;  // the page's offers anew
};

// Tickets for diamonds: Panel::SellTickets.
struct TicketsOpening {
    static constexpr auto PANEL = Enum::UI_PANEL::PLANET_FUEL_BUY_PANEL;

    Enum::REWARD_TYPE kind = Enum::REWARD_TYPE::MAP_TICKET;
    Action onBought;
};

// A product or an item of the weapon shop in detail, before it is bought. The popup sells nothing itself.
struct PackageOpening {
    static constexpr auto PANEL = Enum::UI_PANEL::BUY_PACKAGE_INFO_PANEL;

    int product = 0;   // a row of Billing,
    int shopItem = 0;  // or else of ArmsShop
    Enum::ShopItemType type = Enum::ShopItemType::Normal;
    Action buy;
    std::function<bool()> canBuy;
    Action onClose;  // without buying
};

}  // namespace App::UI
