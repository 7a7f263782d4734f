/*
 * Puts a battle field on top of an account that the practice server keeps, for tests of whatever
 * pays into or reads from that account. A test edits the server's player first, then Begin fetches
 * the account into the client's user data, builds the scene and loads the account's stage. From
 * there the field's begin request carries the party's state back to the server.
 */
#pragma once

#include "battle/kinds/BattlePet.h"
#include "battle/kinds/Helper.h"
#include "battle/kinds/KindLinks.h"
#include "battle/kinds/UnitPools.h"
#include "battle/tools/FieldScene.h"
#include "engine/audio/Sound.h"
#include "model/units/BattlePet.h"
#include "model/units/PC.h"
#include "model/user/User.h"
#include "net/operations/Stages.h"
#include "tests/battle/kinds/Staging.h"
#include "tests/support/ServerTest.h"

// The plain field under the story's rules, with the account's party and companions. Every gauge roll succeeds.
struct AccountField : App::Game::Field, App::Unit::StageBeginSender {
    // With this flat gain a gauge that starts at 0 goes to 40, then 80, and the third gain stops
    // at 100.
    static constexpr int STAGE_GOLD = 100, GAUGE_GAIN = 40;

    AccountField() : Field(App::Enum::GAME_MODE::SCENARIO) {}

    float SoulGainRate(const App::Data::Unit&, bool) override { return 1; }
    int SoulGain(const App::Data::Unit&, bool, bool) override { return GAUGE_GAIN; }
    float CorvayneRate(const App::Data::Unit&, bool) override { return 1; }
    int CorvayneGauage(const App::Data::Unit&, float, bool) override { return GAUGE_GAIN; }

    // Ignores its first argument and the failure handler; a result other than "success" simply
    // leaves onSuccess uncalled.
    void SendBegin(int, Action onSuccess, Handler<const std::string&> = nullptr) override {
        const auto req = Make<App::Net::ScenarioBegin::Req>();
        req->stageNo = stageNo;
        req->slots = Global::Data::User().Slots();
        req->golds = std::to_string(STAGE_GOLD);
        // Each member's parameter text goes along, which is how a gauge reaches the server and
        // outlasts a restart of the client.
        for (const auto& member : party) req->param.Add(member->Idx(), member->Param());
        ApiTrans::Inst().Push(req, [onSuccess](const std::string& result, const std::string&, const auto&) {
            if (result == "success") onSuccess();
        });
    }

    // The account must already own the battle pet, since the unit is bound to that entry.
    Ref<App::Unit::BattlePet> AddBattlePet(int idx) {
        const auto unit = Global::Pool::BattlePet().GetObject();
        unit->Init(Global::Data::User().BattlePets().At(idx), this);
        ctrlList.AddUnit(unit);
        return unit;
    }
};

class AccountFieldTest : public ServerTest {
protected:
    using ASSET = App::Enum::ASSET;

    // Loads the account, and its stage with these monsters.
    void Begin(std::vector<App::Game::Field::Monster> monsters) {
        BattleLog::Start();
        User().Init(FetchAccount());
        const auto scene = FieldScene::Create();
        field = Make<AccountField>();
        scene->Play(field);
        field->Audio = Node::Create("Music")->Add<Sound>();
        // Party and monsters have to be set before Load, which puts them on the field.
        field->party = User().PC().Values();
        field->monsters = std::move(monsters);
        field->Load(User().Stage());
    }

    // The party is this one hero, with that text.
    void Recruit(int idx, std::string param) {
        // Changes the server's copy only, so it must run before Begin fetches the account.
        server.Edit([=](Practice::Player& player) {
            player.Grant(App::Enum::REWARD_TYPE::CHARACTER, 1, idx);
            player.account->slots = {idx};
            player.Hero(idx)->level.SetValue(60);
            player.Hero(idx)->param = param;
        });
    }

    // Stops only those who are on the field now; a monster added later still moves.
    void FreezeFighters() {
        for (const auto side : {App::Enum::UNIT_GROUP::PLAYER, App::Enum::UNIT_GROUP::ENEMY})
            for (const auto& unit : field->UnitsOf(side)) unit->SetTimeScale(0);
    }

    static App::Data::User& User() { return Global::Data::User(); }
    static int64_t Has(ASSET asset) { return User().Assets()[asset]->Value().LongValue(); }

    Ref<AccountField> field;
};
