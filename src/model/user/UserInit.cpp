/*
 * Builds the player's model state from a loaded account and takes it down again. Init clears what
 * the former account left, parts the old records from their model objects, then fills the unit
 * maps and the wallet from the new records. The Init steps read `data`, so it has to be set before
 * they run, and ApplyGameStats comes after the units are in place. A record carries its model
 * object as its tag, so a unit can be reached from its record as well as from the maps.
 */
#include "core/Global.h"
#include "core/log/AppLogger.h"
#include "core/settings/GameOption.h"
#include "engine/scene/Loop.h"
#include "model/social/Guild.h"
#include "model/units/BattlePet.h"
#include "model/units/Helper.h"
#include "model/units/Pet.h"
#include "model/user/ErrorPopup.h"
#include "model/user/Links.h"
#include "model/user/User.h"
#include "net/operations/AssetApplyGold.h"
#include "net/operations/SignIn.h"
#include "net/protocol/Result.h"
#include "tables/texts/UIText.h"

namespace App::Data {
namespace {

using Enum::ASSET;
using Enum::UI_PANEL;

// The model object of a record, made when it has none.
template <class Model, class Record>
Ref<Model> Bind(const Ref<Record>& record) {
    // An existing tag is kept, so running an Init step again on the same records gives back the
    // same model objects.
    if (!record->Tag()) record->SetTag(Make<Model>(record));
    return record->Tag().template As<Model>();
}

// A record and its model object hold each other; this parts them, but for the records that the next account shares.
void Unbind(const Ref<Net::Account>& old, const Ref<Net::Account>& next) {
    if (!old) return;
    const auto part = [&](auto units) {
        // With no next account each non-null record loses its tag. Otherwise a record stays bound
        // if the next account has the same one under the same id.
        for (const auto& [id, record] : (*old).*units)
            if (record && !(next && ((*next).*units).GetOr(id) == record)) record->SetTag(nullptr);
    };
    part(&Net::Account::characters);
    part(&Net::Account::helpers);
    part(&Net::Account::battlepets);
    part(&Net::Account::pets);
}

template <class Record>
void MakeIfAbsent(Ref<Record>& record) {
    if (!record) record = Make<Record>();
}

}  // namespace

User::~User() {
    Unbind(bound, nullptr);
}

void User::Init(Ref<Net::Account> account) {
    Reset();
    // Reset has cleared `data` by now, but `bound` still holds the former account. This must come
    // before the next line overwrites it.
    Unbind(bound, account);
    data = bound = std::move(account);

    InitPC();
    InitHelper();
    InitBattlePets();
    InitPets();
    InitAsset();
    data->weaponInven.Init();
    // Null sub-records become empty ones, so they can be dereferenced straight after a load.
    MakeIfAbsent(data->dungeonTicket);
    MakeIfAbsent(data->mapTicket);
    MakeIfAbsent(data->missionResetTicket);
    MakeIfAbsent(data->guild);
    ResetShopBuff();
    Net::AssetApplyGold::Inst().actions.clear();  // they speak of the wallet and the levels before this load
    Global::Taps().wrongInputCount = 0;
    Global::Data::Guild().Load();
    ApplyGameStats();
    GameOption::Remember(Option()->_l);
}

void User::Reset() {
    // `bound` is left alone, since the tags still have to be undone through it. The wallet stays
    // too: InitAsset and Clear empty it themselves.
    data = nullptr;
    KingdomInfo = nullptr;  // asked for anew
    pcMap.Clear();
    petMap.Clear();
    battlePetMap.Clear();
}

void User::Clear() {
    Reset();
    assets.Clear();
}

void User::InitPC() {
    const std::vector<int>& party = Slots();
    for (const auto& [id, record] : data->characters) {
        const Ref<Data::PC> pc = Bind<Data::PC>(record);
        // Characters outside the party get a model object as well, which lets FindPC find them,
        // but they stay out of pcMap.
        if (std::ranges::count(party, record->idx)) pcMap.Set(record->idx, pc);
    }
    ModifyStats();
}

void User::InitHelper() {
    // Emptied first, so a chosen idx without a record leaves no helper.
    helper = nullptr;
    for (const auto& [id, record] : data->helpers) {
        const Ref<Data::Helper> unit = Bind<Data::Helper>(record);
        if (record->idx == data->helper) helper = unit;
    }
}

void User::InitBattlePets() {
    for (const auto& [id, record] : data->battlepets) battlePetMap.Set(record->idx, Bind<BattlePet>(record));
}

void User::InitPets() {
    for (const auto& [id, record] : data->pets) petMap.Set(record->petId, Bind<Pet>(record));
}

void User::InitAsset() {
    assets.Clear();
    for (const auto& [id, amount] : data->assets()) {
        const auto kind = static_cast<ASSET>(id);
        assets.Add(kind, Make<Asset>(kind, amount));
    }
    if (assets.Contains(ASSET::DIAMOND) && assets.Contains(ASSET::FREE_DIAMOND)) {
        const Ref<Asset> diamonds = assets[ASSET::DIAMOND];
        // DIAMOND becomes the sum of both kinds: 100 there and 30 free ones give 130, while
        // FREE_DIAMOND still reads 30.
        diamonds->SetCost((diamonds->Value() + assets[ASSET::FREE_DIAMOND]->Value()).ToNet());
    }
}

void User::PlatformAuthLinkResp(const std::string& result, const std::string&, const Ref<Net::ReqBase>& request) {
    try {
        // Closed before the result is looked at, so the panel goes away on failure too.
        Core::Panels::Inst().End(UI_PANEL::SMALL_CONNECTING_PANEL);
        if (result != Net::Result::SUCCESS) return ShowErrorPopup(result);
        if (request.As<Net::PlatformAuthLink::Req>()->apply != 1) return;

        StoreLink::Inst().ConfirmAuthType();
        Core::Panels::Inst().ShowMessage(Util::UIText("UI_ETC_092", ""), [] { Loop::Quit(); });
    } catch (const std::exception& error) {
        AppLogger::OnException(error);
    }
}

}  // namespace App::Data
