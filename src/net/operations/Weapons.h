/*
 * Declares the calls that level up weapons, save decks, transcend weapons and trade weapons for
 * magic dust and dust for mythic weapons. Each operation is a struct with a Req, whose Api
 * constant names the call, and an Ack for the reply. Transcending takes several calls:
 * WeaponTransGet draws, WeaponTransRefresh draws again and WeaponTransBuy takes a step, and their
 * replies each bring a Transcendence. The remaining amounts come back in the replies as well.
 */
#pragma once

#include <string>
#include <vector>

#include "net/protocol/AckBase.h"
#include "net/protocol/ReqBase.h"
#include "net/protocol/StringMap.h"
#include "net/records/Asset.h"
#include "net/records/Deck.h"
#include "net/records/RewardList.h"
#include "net/records/Transcendence.h"
#include "net/records/WeaponItem.h"

namespace App::Net {

// Raises a weapon by one level, for stones and copies of it.
struct WeaponLevelUp {
    struct Req : ReqBase {
        static constexpr const char* Api = "_weapon_level_up";
        // Has to be spelled out, since the constructor below suppresses the implicit one.
        Req() : ReqBase(Api) {}
        // Inside the parentheses the names mean the parameters, so `stone` is moved from the
        // by-value argument into the member.
        Req(int idx, int level, std::string stone, int count)
            : ReqBase(Api), idx(idx), level(level), stone(std::move(stone)), count(count) {}

        int idx = 0;
        // Going from level 4 to 5 sends 4.
        int level = 0;  // before the level-up
        std::string stone;
        int count = 0;  // copies used up
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<WeaponItem> weapon;
        Ref<Asset> stone;
        Ref<Asset> remainKaramPiece;
        HAS_FIELDS;
    };
};

// Saves or renames a deck.
struct DeckSave {
    using EquipInfo = Deck::EquipInfo;
    using EquipBattlePetInfo = Deck::EquipBattlePetInfo;

    struct Req : ReqBase {
        static constexpr const char* Api = "_deck_save";
        Req() : ReqBase(Api) {}

        // ToDeck leaves this out; only the request knows the slot.
        int idx = 0;  // a DECK_SLOT
        std::string name;
        StringMap<Ref<EquipInfo>> items;
        StringMap<Ref<EquipBattlePetInfo>> battlePets;
        HAS_FIELDS;

        // What it saves, for whoever keeps it.
        Ref<Deck> ToDeck() const;
    };

    // The saved deck does not come back, so a caller who wants to keep it takes it from the
    // request's ToDeck.
    struct Ack : AckBase {};
};

// Draws weapons to transcend.
struct WeaponTransGet {
    struct Req : ReqBase {
        static constexpr const char* Api = "_weapon_trans_get";
        Req() : ReqBase(Api) {}
        Req(int reset, int bTicket) : ReqBase(Api), reset(reset), bTicket(bTicket) {}

        int reset = 0;
        int bTicket = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<Transcendence> trans;
        std::vector<Ref<Asset>> remain;
        HAS_FIELDS;
    };
};

// Draws them anew.
struct WeaponTransRefresh {
    // Has no fields, so unlike WeaponTransGet it cannot ask for a reset or a ticket.
    struct Req : ReqBase {
        static constexpr const char* Api = "_weapon_trans_refresh";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        Ref<Transcendence> trans;
        std::vector<Ref<Asset>> remain;
        HAS_FIELDS;
    };
};

// Takes the next transcendence step of a drawn weapon.
struct WeaponTransBuy {
    struct Req : ReqBase {
        static constexpr const char* Api = "_weapon_trans_buy";
        Req() : ReqBase(Api) {}
        // Being explicit, it keeps a bare int from turning into a request unnoticed.
        explicit Req(int idx) : ReqBase(Api), idx(idx) {}

        int idx = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<Transcendence> trans;
        Ref<WeaponItem> weapon;
        std::vector<Ref<Asset>> remain;
        HAS_FIELDS;
    };
};

// Turns copies of one weapon into a character's magic dust.
struct ObtainMagicDust {
    struct Req : ReqBase {
        static constexpr const char* Api = "_magic_dust_obtain";
        Req() : ReqBase(Api) {}

        int weaponIdx = 0;
        int weaponCount = 0;
        int characterIdx = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        // Names the character again, so the dust can be credited without looking at the request.
        int characterIdx = 0;
        int remainDust = 0;
        Ref<WeaponItem> weapon;
        HAS_FIELDS;
    };
};

// Turns all spare weapons of some grades into dust.
struct ObtainMagicDustAll {
    struct Req : ReqBase {
        static constexpr const char* Api = "_magic_dust_obtain_all";
        Req() : ReqBase(Api) {}

        // Selects by grade alone; single weapons and counts are the business of ObtainMagicDust.
        std::vector<int> weaponGrades;
        int characterIdx = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        int characterIdx = 0;
        int remainDust = 0;
        // A list, since one call can touch many weapons, where ObtainMagicDust returns a single
        // one.
        std::vector<Ref<WeaponItem>> weapons;
        HAS_FIELDS;
    };
};

// Draws mythic weapons for dust.
struct ObtainMythWeapon {
    struct Req : ReqBase {
        static constexpr const char* Api = "_myth_weapon_obtain";
        Req() : ReqBase(Api) {}

        int obtainCount = 0;
        int characterIdx = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        int characterIdx = 0;
        int remainDust = 0;
        RewardList rewardList;
        Ref<Asset> remainKarma;
        Ref<Asset> remainKarmaPiece;
        HAS_FIELDS;
    };
};

}  // namespace App::Net
