/*
 * Drives a cave run step by step against a screen that only records. The constructor sets up the
 * account, the scene and the Hud; Enter then starts a run from a record, and the helpers of Run
 * move it along. What the run shows ends up in the fields of Hud or in the recorded panels. Enter
 * resets the Hud and the open panels, so read results before entering again.
 */
#pragma once

#include "battle/managers/Battle.h"
#include "battle/tools/FieldScene.h"
#include "battle/units/GameUnit.h"
#include "engine/draw/Camera.h"
#include "model/caves/Caves.h"
#include "modes/cave/Cave.h"
#include "modes/cave/CaveScreen.h"
#include "tests/support/UserTest.h"

// A player with four heroes, in a cave run that the test itself steps.
class CaveRunTest : public UserTest {
protected:
    using Event = App::Enum::CAVE_EVENT_TYPE;

    struct Run : App::Game::Cave {
        using Cave::caveItemList, Cave::ceManager, Cave::CheckEventChangeDist, Cave::currentEvent;

        // What lies on the way; taking it may put more there.
        void TakeAll() {
            // The loop runs over a copy because a trigger may append to caveItemList, which would
            // invalidate its iterators. Items added meanwhile are dropped by the clear below
            // without being triggered.
            for (const auto& item : std::vector(caveItemList)) item->CheckDistanceAndTrigger(100);
            caveItemList.clear();
        }
        void KillAll() {
            for (const auto& foe : App::Game::UnitList(UnitsOf(App::Enum::UNIT_GROUP::ENEMY))) foe->ForceDie(false);
        }
        // The run is given three units for each metre, so Walk(10) passes 30.
        void Walk(float metres) { CheckEventChangeDist(metres * 3); }
    };

    struct Hud : Object, App::Game::CaveScreen {
        void ReviveInit(const std::vector<int>& list) override { revived = list; }
        void SetLuckyCoinBuff() override {}
        void DisplayBoxCount(int count, bool) override { boxes = count; }
        void InitMiniMap(const std::vector<int>&, float) override { ++caves; }
        void UpdateMiniMap(float) override {}
        void ShowFork(TBL::Data::CCaveForked row) override { fork = row; }
        void BeginReadyEffect() override {}
        // The callback is kept instead of run, so whatever follows the lose effect waits until a
        // test calls end.
        void BeginLoseEffect(std::function<void()> onComplete) override { end = onComplete; }
        void SetBloodScreen(bool) override {}

        std::vector<int> revived;
        int boxes = 0, caves = 0;
        TBL::Data::CCaveForked fork;
        std::function<void()> end;
    };

    CaveRunTest() {
        Prepare([](Practice::Player& player) {
            for (const int idx : PARTY) {
                if (!player.account->characters.Contains(idx)) player.Grant(App::Enum::REWARD_TYPE::CHARACTER, 1, idx);
                player.Hero(idx)->grade.SetValue(8);
            }
        });
        scene = FieldScene::Create();
        // This one Hud stays registered for the whole test. Enter therefore assigns fresh values
        // into it; a new object would leave the panels holding the old one.
        panels.screens[App::Enum::UI_PANEL::CAVE_MAIN_PANEL] = hud;
    }

    static Ref<App::Net::CaveData> NewRecord(const std::vector<int>& party = {PARTY, PARTY + 4}) {
        const auto record = Make<App::Net::CaveData>();
        for (const int idx : party) {
            record->pcList.push_back(Make<App::Net::CaveMember>()->Init());
            record->pcList.back()->idx = idx;
        }
        return record;
    }

    // Up to its first event.
    Ref<Run> Enter(const Ref<App::Net::CaveData>& record) {
        user.CaveInfo->data = record;
        panels.open.clear();
        *hud = Hud();
        const auto run = Make<Run>();
        Global::Manager::Battle().SetMode(run);
        run->SetCamera((Camera::Main() ? Camera::Main() : Camera::CreateMain())->GetNode());
        run->Init();
        for (const float frame : {0.0f, 3.0f}) run->Next(frame);
        return run;
    }

    // What the popup of coins or goods was opened with; it is closed by this.
    App::Game::CaveOffer TakeOffer() {
        // A second call gives an empty offer, since the panel is no longer open. An open one must
        // also be the panel shown last, as its arguments are taken from the back of the list.
        const bool isOpen = panels.open.erase(App::Enum::UI_PANEL::CAVE_GOODS_PANEL) > 0;
        return isOpen ? panels.shown.back().args.Get<App::Game::CaveOffer>(0) : App::Game::CaveOffer();
    }

    static constexpr int PARTY[] = {1001, 1004, 1007, 1012};
    Ref<FieldScene> scene;
    Ref<Hud> hud = Make<Hud>();
};
