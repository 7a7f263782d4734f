// Whatever a player pays for or is given, its answer may get lost: then client and server still agree, every button
// works and nothing covers the screen. A new operation that pays or grants adds a row to DEEDS.
#include "app/frame/GameManager.h"
#include "battle/kinds/Helper.h"
#include "battle/kinds/PC.h"
#include "battle/managers/Battle.h"
#include "battle/managers/Random.h"
#include "core/Global.h"
#include "core/enums/GUILD_JOIN_TYPE.h"
#include "core/enums/GUILD_SEASON_STATE.h"
#include "engine/content/Scenes.h"
#include "engine/journey/NodePath.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/TextInput.h"
#include "model/rules/Fevers.h"
#include "model/rules/Places.h"
#include "model/rules/Tower.h"
#include "model/social/Guild.h"
#include "model/units/PC.h"
#include "model/user/OffRewards.h"
#include "model/user/User.h"
#include "modes/mine/MineDefence.h"
#include "modes/stage/PeriodPackages.h"
#include "net/operations/Guilds.h"
#include "practice/account/Attendance.h"
#include "practice/account/Calendar.h"
#include "practice/account/CaveNotes.h"
#include "practice/account/Coupons.h"
#include "practice/account/Fight.h"
#include "practice/account/Mailbox.h"
#include "practice/account/MineNotes.h"
#include "practice/account/Road.h"
#include "practice/account/Tower.h"
#include "practice/society/Raids.h"
#include "practice/society/Standings.h"
#include "screens/cave/setup/CaveSettingPanel.h"
#include "screens/events/coins/MainLuckyCoinPanel.h"
#include "screens/events/startdash/StartDashPanel.h"
#include "screens/guild/GuildEntry.h"
#include "screens/heroes/costumes/CostumeInfoPanel.h"
#include "screens/heroes/growth/GradeUpPanel.h"
#include "screens/heroes/growth/ReturnKarmaPanel.h"
#include "screens/heroes/pets/PetList.h"
#include "screens/mail/MailEntry.h"
#include "screens/map/MapCleanUpPanel.h"
#include "screens/map/MapEntry.h"
#include "screens/menu/OpenMenuPanelInventoryGroup.h"
#include "screens/mine/MineDefensePanel.h"
#include "screens/missions/progress/MissionInProgressPanel.h"
#include "screens/weapons/forge/WeaponMythicGetDustsPanel.h"
#include "screens/weapons/forge/WeaponMythicPanel.h"
#include "tests/support/KnownRows.h"
#include "tests/support/ServerTest.h"
#include "tests/support/Taps.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/FightResults.h"
#include "ui/views/Achievement.h"
#include "ui/views/BuffShopMap.h"
#include "ui/views/Data.h"
#include "ui/views/Dungeon.h"
#include "ui/views/HotDeal.h"
#include "ui/views/Skill.h"
#include "ui/views/UIApiList.h"
#include "ui/views/UIWeapon.h"
#include "ui/views/WeaponItem.h"

namespace {

using namespace App::Enum;
using enum App::Enum::UI_PANEL;
using App::Net::Account;
using Global::Data::User;
using Global::UI::Panel;
using Practice::Player;
using Practice::Trick;

// The hero of the KarmaBack row: granted and graded at the server, but kept out of the party.
constexpr int HERO_AT_HOME = 1003;

// The first drops four answers in a row, the second cuts the line once, the third drops one answer
// before the time passes.
NAMED_ENUM(Loss, FOUR_TIMES, LINE_CUT, AWAY);  // the last: the game is away for 310 seconds

// One operation to be tried. In a test arrange and act run twice for each of the three losses, six
// times on the same account, so arrange must set things back rather than rely on a fresh player.
// Only the first arrange of a round is followed by a Load; after the second the client still holds
// what it knew before.
struct Deed {
    const char* name;
    const char* api;           // the request whose answer gets lost
    void (*arrange)(Player&);  // at the server, enough to do it three times
    void (*act)();             // as the player's tap does it
    // Reads api, which must therefore stay declared before it. Only GoldFeverUnverified names
    // another request: there the receipt's check loses its answer, and _iap_end_process shows that
    // the purchase went through.
    const char* goal = api;    // the request that brings it about

    friend void PrintTo(const Deed& deed, std::ostream* out) { *out << deed.api; }
};

// A template, so that each kind of ticket gives a plain function without arguments, as Deed::act
// needs.
template <REWARD_TYPE ticket>
void BuyTicket() {
    Open(App::UI::TicketsOpening{.kind = ticket}, "PlanetFuelBuyPanel/buttonBuy");
}

// So that the day's allowance lasts.
template <auto tickets>
void ForgetPurchases(Player& player) {
    ((*player.account).*tickets)->_b = 0;
}

// Dereferences the menu panel and the group below it at once, so it may be called only where that
// panel exists, as it does on the stage scene after Rest.
OpenMenuPanelInventoryGroup& Inventory() {
    return *Panel().GetPanel(OPEN_MENU_PANEL)->GetBelow<OpenMenuPanelInventoryGroup>();
}

// Serves two rows, which differ in the request that loses its answer.
void BuyGoldFever() {
    App::Game::PeriodPackages::PeriodPackagePurchase(App::Data::GOLD_FEVER);
}

// For rows that can be repeated with what the fixture's constructor has put on the account.
void AsItIs(Player&) {}

// A weapon lies on the table of the daily draw.
void DealSword(Player& player) {
    player.Weapon(SWORD)->_g = 0;
    // A new draw on each call, so nothing that an earlier round bought or refreshed is left in it.
    const auto draw = player.account->transcendence = Make<App::Net::Transcendence>();
    draw->date = Practice::Now();
    draw->items = {SWORD};
    player.Grant(REWARD_TYPE::ARMS, 1, 1002);  // which may lie there next
    player.Weapon(1002)->_c = 1;
}

// Changes the server's count alone. SalvageSwords sets the client's to the same 50, so the two
// numbers have to be changed together.
void SpareSwords(Player& player) {
    player.Weapon(SWORD)->_c = 50;
}

// All of them; so the client hears of the new ones first.
void SalvageSwords(const std::string& tab) {
    User().WeaponInven()[SWORD]->SetCount(50);
    Open(WeaponMythicGetDustsPanel::Opening{SWORD}, tab);
    // The check mark may still be there from an earlier visit. Clicking only while it is hidden
    // keeps a grade that is already chosen.
    if (tab == "tabByGrade" && NodePath("Grade1/iconCheck").Shown().empty()) Click("Grade1");
    Click("buttonGetDusts");
}

// The stocks are set, not added to, so each try starts from the same 10'000 whatever the last one
// spent.
void FillTheForge(Player& player) {
    player.Hero(HERO)->magicDust = 10'000;
    player.SetBalance(ASSET::RED_KARMA, 10'000);
}

// Sends the request without the guild screens and without a callback. The row's arrange calls
// Forget first, so that the same player can found a guild in each round.
void FoundGuild() {
    const auto request = Make<App::Net::GuildOpen::Req>();
    request->name = "Wicks";
    request->joinType = static_cast<int>(GUILD_JOIN_TYPE::PUBLIC);
    Global::Data::Guild().OpenReq(request, nullptr);
}

void UnlockPetSlot() {
    const Ref<PetList> list = Instantiate("UI/Pet/PetList", Panel().UIRoot())->Get<PetList>();
    list->Init(HERO);
    Click("buttonUnlock");
    // Taken away right after the click. The list hangs directly under the UI root and belongs to
    // no panel that Rest could close, and a second one would offer another buttonUnlock to the
    // next Click.
    list->GetNode()->Destroy();
}

// The new name has to differ from the present one. After a Load the client is called Flicker and
// asks for Ember; the second time in the round it is called Ember and asks for Wick.
void Rename() {
    Panel().ShowPanel(NICK_NAME_PANEL);
    Loop::Run(0.6);
    NodePath("NickNamePanel/input")
        .Shown()
        .at(0)
        ->Get<TextInput>()
        ->SetValue(User().Nick() == "Ember" ? "Wick" : "Ember");
    Click("NickNamePanel/buttonChange");
}

// Looks before it steps, so nothing runs if the condition holds already. After 120 * 60 = 7200
// frames it gives up without failing: a lost answer may lead the game elsewhere, and the test's
// own StepUntil is what reports a deed that was not done. Callers must cope with a wait that ended
// in vain.
void Await(const std::function<bool()>& happens) {
    for (int frames = 0; frames < 120 * 60 && !happens(); ++frames) Loop::Step();
}

// On the day of that phase of the guilds' season, as a member of a guild that has rung no bell and shared no pot.
void JoinGuild(Player& player, GUILD_SEASON_STATE phase) {
    // The clock only moves forward, here by six hours a step, so a phase that lasts at least that
    // long is not jumped over. If the phase has been reached already, no time passes.
    while (Practice::CurrentSeason()->state != static_cast<int>(phase))
        Time::PassRealTime(LocalTime::secondsPerDay / 4);
    Practice::Guilds& guilds = Practice::Guilds::In(player);
    // Whatever guild an earlier round left is given up before a new one is founded, so bell, pot
    // and treasury start afresh.
    guilds.Forget(player);
    Practice::GuildHall& hall = guilds.Found("Wicks");
    const int ore = static_cast<int>(ASSET::GUILD_CANDY1);
    // The season is read after the clock has stopped moving, so the ore is booked for the one that
    // is now in the wanted phase.
    hall.Admit(player.Id(), GUILD_MEM_GRD::MASTER).AddCandy(Practice::CurrentSeason()->idx, ore, 1'000'000);
    player.account->guild->gid = player.account->guild->mimic = hall.gid;
}

// The pot was taken, so a goal for the next season may be set.
void TakeThePot(Player& player) {
    JoinGuild(player, GUILD_SEASON_STATE::REWARD);
    // Has to follow JoinGuild, which founds the hall that this membership belongs to and may have
    // moved the clock into another season.
    Practice::Membership(player).self.rewardedSeason = Practice::CurrentSeason()->idx;
    player.account->oreChallenge = nullptr;
}

void FillTheTreasury(Player& player) {
    // Joins first, since the hall and the member that are taken apart next come from there.
    JoinGuild(player, GUILD_SEASON_STATE::COLLECT);
    const auto [hall, self] = Practice::Membership(player);
    self.candy.Clear();  // it is no part of the account
    hall.golds = 100'000;
}

// Serves the GuildWare and WeaponGift rows. The hub opens only after the guild has been entered,
// so the tab is clicked once GUILD_PANEL is open and has had time to settle, and the tab gets the
// same time before the caller clicks on it.
void OpenHubAt(const char* tab) {
    EnterGuild();
    Await([] { return Panel().IsOpen(GUILD_PANEL); });
    Loop::Run(1);
    Click(tab);
    Loop::Run(1);
}

// A member of a guild, out on two errands for two hours.
void SendOut(Player& player) {
    Practice::Guilds& guilds = Practice::Guilds::In(player);
    if (!guilds.Of(player.Id())) guilds.ById(1).Admit(player.Id(), GUILD_MEM_GRD::NORMAL);
    player.account->guild->gid = player.account->guild->mimic = 1;
    // Cleared first, so that repeated arrangements leave two errands and not four or six.
    player.account->soloMissions.clear();
    for (const int index : {7, 8}) {
        const auto mission = player.account->soloMissions.emplace_back(Make<App::Net::SoloMission>());
        Json::DecodeInto(R"({"state": 2, "missionTableIndex": 1001, "maximumCharacterParticipation": 1,
            "worldPointIndex": 1, "charBonusTableIndex": 1, "missionInfo": {"characters": [1001],
            "performancePerMin": 100, "rewardList": [{"type": 1, "count": 30}]}})",
                         *mission);
        // The text is the same for both errands, so what tells them apart, and the time that
        // depends on the clock, is filled in after decoding.
        mission->index = index;
        mission->missionInfo->begin = Practice::Now() - 7200;
    }
}

// Gold and karma are paid at once and reported when the player has been quiet for a while.
void BuyLevel() {
    const Ref<App::UI::Unit> hero = Global::UI::Data().Unit()[HERO];
    // Aims one level above the base level, from 7 to 8 for example. The goal is given to
    // LevelUpCheck, which must come first, as LevelUp itself takes no number.
    hero->LevelUpCheck(HERO, hero->Base()->Level() + 1);
    hero->LevelUp();
    Loop::Run(3);
}

void BuySkillLevel() {
    App::UI::Skill(Table::GenData().Active.Find(HERO)->at(1), 0).SkillUp();
    // As in BuyLevel, the report goes out only after a quiet while, which this run provides.
    Loop::Run(3);
}

// The category decides where the letter turns up: the Gift row sends 15 and touches giftBtn, the
// Letter row sends 5 and opens the mailbox. As a template argument it leaves a function that fits
// Deed::arrange.
template <int category>
void SendDiamonds(Player& player) {
    const auto mail = Make<App::Net::InBox>();
    mail->category = category;
    mail->items.push_back(Make<App::Net::RewardItem>(static_cast<int>(REWARD_TYPE::DIAMOND), 10, 0));
    player.notes.Page<Practice::Mailbox>().Deliver(mail);
}

// Waits for REWARD_PANEL, the screen that holds the mail and coupon buttons. The Letter row passes
// the button that claims, the Coupon row a tab, and goes on from there.
void OpenMail(const std::string& button) {
    OpenMailBox();
    Await([] { return Panel().IsOpen(REWARD_PANEL); });
    Loop::Run(0.6);
    Click(button);
}

// Both marks are cleared, so the day's present can be taken and exchanged again although the
// calendar day is the same.
void NewPresents(Player& player) {
    const auto& today = player.notes.Page<Practice::Attendance>().today;
    today->isReward = today->reset = 0;
}

void OpenEvents(const std::string& button) {
    Panel().ShowPanel(EVENT_PANEL);
    // The button alone is not enough: it may be shown while the small connecting panel still lies
    // open, and then the click waits too.
    Await([&] { return !NodePath(button).Shown().empty() && !Panel().IsOpen(SMALL_CONNECTING_PANEL); });
    Loop::Run(0.6);
    Click(button);
}

void DealCoin(Player& player) {
    player.account->luckyCoin = Make<App::Net::LuckyCoin>();
    player.account->luckyCoin->coins = {1, 0, 0};
}

// Used alone by the Toss row and as the first half of the LuckyCoin row, where the toss gets
// through and the answer to the choice after it is lost.
void TossAgain() {
    Panel().ShowPanel(MainLuckyCoinPanel::Opening{.isToss = true});
    Loop::Run(2);
    Click("MainLuckyCoinPanel/buttonRetry");
}

void MakeTired(Player& player) {
    player.account->maxLv = 200;
    player.account->reborn->stagePerMin = player.account->reborn->karmaPerMin = 3;
}

void FallAsleep() {
    Open(GOODNIGHT_SHOP_PANEL, {}, "GoodnightShopPanel/buttonConfirm");
}

// Two screens have to be left, one after the other. Rest calls this as well, because the Bed row
// falls asleep and does not wake by itself.
void Wake() {
    Loop::Run(0.6);
    Click("GoodnightPanel/buttonConfirm");
    Loop::Run(0.6);
    Click("GoodnightOutPanel/buttonNormal");
}

void FinishStage() {
    // The stage is noted once, when the wait begins, and compared with the present one in each
    // frame. Nothing is clicked: the party has to win by itself, so the rows must arrange a stage
    // that it can beat.
    Await([stage = User().Stage()] { return User().Stage() > stage; });
}

void DanceForDiamonds() {
    // Holds on to the mode that is current at the start, so both waits below watch the same fight.
    const Ref<App::Game::GameMode> mode = Global::Manager::Battle().Now();
    Global::Manager::Random().Helper().Open.Init(1, 1, 1);
    Global::Info().IgnoreFever = 0;
    mode->Helper()->CheckGainBonus();
    Await([&] { return mode->State() == STAGE_STATE::DANCE; });
    Await([&] {
        // The touch is part of the condition, which Await asks once a frame: the helper is touched
        // in each frame until the mode has left DANCE.
        mode->Helper()->OnClickEvent(false);
        return mode->State() != STAGE_STATE::DANCE;
    });
}

void ReachStages(Player& player) {
    player.account->maxLv = 320;
    player.account->stage = 5;
    player.account->reborn->count = 2;
}

// The party fights on a planet, with boxes ahead.
template <int stage>
void LandOnPlanet(Player& player) {
    const auto planet = Make<App::Net::Account::Map>();
    Json::DecodeInto(R"({"mapID": 2, "state": 1, "reborn": {"count": 2}, "rage": {"count": 1}, "slots": [1001]})",
                     *planet);
    // The planet is built anew but does not fall back. With LandOnPlanet<5> a planet that stood at
    // stage 9 stays there, and one at 3 is raised to 5. This matters for the second arrangement of
    // a round, when the client has played on and is not loaded again.
    if (!player.account->maps.empty()) planet->stage = player.account->maps[0]->stage;
    planet->stage = std::max(planet->stage, stage);
    planet->nowMax = planet->stage - 1;
    planet->maxLv = 200;
    // Forty stages from the present one get a reward: 9 to 48 for a planet at stage 9. So the
    // party finds some ahead even after several stages.
    for (int box = planet->stage; box < planet->stage + 40; ++box) {
        planet->stageReward.Add(box, Make<App::Net::StageReward>());
        planet->stageReward[box]->_b = 101;
    }
    // Replaces whatever maps there were, so this planet is the only one and can be found with
    // front().
    player.account->maps = {planet};
    // FinishStage only waits, so the hero must be strong enough to win alone.
    player.Hero(HERO)->level.SetValue(1000);
}

void ReturnFromThePlanet() {
    if (!User().IsPlayingMap()) {  // the last one has ended there
        // The arrangement has put a new planet on the server's account, but the second time no
        // Load follows it. The reload fetches it, and the return is asked for only when the client
        // plays there again.
        GameManager::Inst()->Reload();
        Await([] { return !GameManager::Inst()->IsReloading() && User().IsPlayingMap() && Panel().IsStageScene(); });
        Loop::Run(1);
    }
    User().GameRebornReqForPlanet("500", true, nullptr, 0);
}

// The last planet is known well enough to be cleared at once.
void KnowTheLastPlanet(Player& player) {
    LandOnPlanet<40>(player);
    // The planet that LandOnPlanet has just built is changed in place; it is the only one on the
    // account.
    const auto planet = player.account->maps.front();
    planet->mapID = 4;
    planet->state = MAP_STATE_TYPE::STOP;
    planet->reborn->count = 3;
    player.Tickets(CONTENT_PRICE_TYPE::MAP)->_c = 1;
}

void ClearAtOnce() {
    // Reloads on each call, since the second arrangement of a round would otherwise be unknown to
    // the client. The game is left in the Map scene, from where Rest sends the hero back to the
    // story.
    GameManager::Inst()->Reload();
    Await([] { return !GameManager::Inst()->IsReloading() && Panel().IsStageScene(); });
    Panel().LoadScene("Map", true);
    Loop::Run(2);
    Open(MapCleanUpPanel::Opening{{HERO}}, "MapCleanUpPanel/buttonGo");
}

// The hero of the Jump row, and the key of the active skill that carries the party over stages.
constexpr int JUMPER = 1004, JUMP = 4;

void BringTheJumper(Player& player) {
    // Granted only if missing, because the arrangement is repeated on the same account.
    if (!player.account->characters.Contains(JUMPER)) player.Grant(REWARD_TYPE::CHARACTER, 1, JUMPER);
    player.Hero(JUMPER)->active[JUMP]->level = 100;  // never fails
    player.account->slots = {HERO, JUMPER};
    player.account->maxLv = 200;
}

void JumpOverStages() {
    // Set on the client's hero before the stage scene is loaded, so the fight that begins there
    // already has it.
    User().FindPC(JUMPER)->SetParam(R"({"_g":999})");
    Panel().LoadStageScene(false);
    FinishStage();
}

// No frame runs between the loss of focus and its return: the clock jumps by that many seconds at
// once, and the client meets the whole gap when it comes back.
void BeAway(double seconds) {
    Loop::SetFocus(false);
    Time::PassRealTime(seconds);
    Loop::SetFocus(true);
}

void DoubleTheTimeAway() {
    BeAway(1200);
    Await([] { return Panel().IsOpen(OFFLINE_REWARD_PANEL); });
    Loop::Run(4);
    Await([] {  // it waits for a fight
        // Touched once a frame, since a single touch may come before the fight has begun. The
        // panel is looked at again after the click, so the wait ends in the frame in which it
        // closes. If the panel has never opened, the wait ends at once.
        if (Panel().IsOpen(OFFLINE_REWARD_PANEL)) Click("buttonBonus");
        return !Panel().IsOpen(OFFLINE_REWARD_PANEL);
    });
}

// The key of the fight. FightInTheTower opens it at the server, and the reports of BeatTheBoss and
// ContinueTheFight must carry the same one.
constexpr char TOWER_FIGHT[] = "tower fight";

void FightInTheTower(Player& player) {
    Practice::Tower& tower = Practice::Tower::Of(player);
    const auto capsule = Make<App::Net::KingdomReward>();
    capsule->weaponIdx = SWORD;
    tower.place->rewards = {capsule};
    // Set back to 0 each time, because ContinueTheFight asks with idx 1 whenever it is called.
    tower.continues = 0;
    // This replaces the list, so the tower fight is the only open one, even if an earlier round
    // has already closed it.
    player.notes.Page<Practice::Fights>().open = {{GAME_MODE::CAPSULEKINGDOM, TOWER_FIGHT, tower.place->idx}};
    player.Tickets(CONTENT_PRICE_TYPE::DUNGEON)->_c = 5;
}

// Reports the win without fighting. The report has only the key to go by, so FightInTheTower must
// have opened that fight before.
void BeatTheBoss() {
    const auto report = Make<App::Net::KingdomClear::Req>();
    report->gameKey = TOWER_FIGHT;
    App::Data::ReportWin(
        report, [](const auto&) {}, App::Net::SILENTLY);
}

void ContinueTheFight() {
    const auto request = Make<App::Net::KingdomRetry::Req>();
    request->gameKey = TOWER_FIGHT;
    request->idx = 1;
    // The answer is taken over here, as no tower screen is open to do it.
    Ask<App::Net::KingdomRetry>(request, [](const auto& ack) { App::Data::Take(ack); });
}

void HoldTenWaves(Player& player) {
    const auto run = Make<App::Net::MineData>();
    Json::DecodeInto(R"({"idx": 10, "gold": "0", "playList": [{"idx": 1001}], "holdList": [{"idx": 0}],
                         "slotList": [{"idx": -100}, {"idx": 8}, {"idx": -100}]})",  // a capsule with a life
                     *run);
    // Replaces the whole page, so fields not named here, such as paidWave, fall back to their
    // defaults. Whoever needs another value sets it afterwards, as HaveMineFever does.
    player.notes.Page<Practice::MineNotes>() = {.run = run, .lives = 3};
    player.account->mineTicket->_c = player.account->mineRevivalTicket->_c = 2;
}

// Goes on with the run, does that, and leaves.
void InTheMine(void (*act)(App::Game::MineDefence&)) {
    // The run was arranged at the server behind the client's back. It is fetched first, and the
    // scene is loaded only from within the answer, when the client has taken the run over.
    Ask<App::Net::MineWaveGet>(Make<App::Net::MineWaveGet::Req>(), [](const App::Net::MineWaveGet::Ack& ack) {
        App::Data::Take(ack);
        Panel().LoadScene("MineDefence", false);
    });
    Await([] { return Panel().IsOpen(MINE_DEFENCE_MAIN_PANEL); });
    const auto mine = Global::Manager::Battle().Now().As<App::Game::MineDefence>();
    // The main panel opens before the fight does, and the deeds need units that are in battle.
    Await([&] { return mine->State() == STAGE_STATE::BATTLE; });
    act(*mine);
    Panel().LoadStageScene(false);
}

// The same run at wave 1 instead of wave 10, for the row that has to last through a wave.
void HoldAWave(Player& player) {
    HoldTenWaves(player);
    player.notes.Page<Practice::MineNotes>().run->idx = 1;
}

// Nobody falls before the wave is over.
void OutlastAWave(App::Game::MineDefence& mine) {
    // Refills both sides once a frame, so neither can win, until there are fewer lives than at the
    // start: with 3 then, it ends at 2. Losing that life is what sends the request of the MineLife
    // row.
    Await([&, lives = mine.Life()] {
        for (const UNIT_GROUP side : {UNIT_GROUP::PLAYER, UNIT_GROUP::ENEMY})
            for (const auto& unit : mine.UnitsOf(side)) unit->SetHP(unit->MaxHP().ToNet());
        return mine.Life() < lives;
    });
}

// With mine fever a run that was paid may be paid once more.
void HaveMineFever(Player& player) {
    HoldTenWaves(player);
    // The same number as the idx of the run from HoldTenWaves, so the run counts as paid. It must
    // be set after that call, which replaces the page.
    player.notes.Page<Practice::MineNotes>().paidWave = 10;
    const auto fever = Make<App::Net::IAP>(App::Data::MINE_FEVER);
    fever->_s = 3;
    fever->_d = Global::Utils().ToLocalTime().AddDays(30);
    player.account->iapHistory.Add(App::Data::MINE_FEVER, fever);
}

void RankInTheMine(Player& player) {
    player.account->mineRankingReward = nullptr;
    // The player is the only one in yesterday's list, and the reward on the account was taken off
    // before, so there is a rank to be rewarded anew.
    player.world.Page<Practice::Standings>().yesterday = {{.uid = player.Id(), .nick = "Wick", .mineWave = 10}};
}

// No button is touched: the panel is opened with the reward from the answer, and that alone makes
// the client ask for it.
void EnterTheMinesLobby() {
    Ask<App::Net::MineWaveGet>(Make<App::Net::MineWaveGet::Req>(), [](const App::Net::MineWaveGet::Ack& ack) {
        App::Data::Take(ack);
        Panel().ShowPanel(MineDefensePanel::Opening{ack.rankingReward});
    });
}

// Starts from an empty page of notes, so no run is under way, with a ranking reward dated one day
// before the present clock. RunInto builds on this and takes the reward off again.
void LeaveTheCaves(Player& player) {
    player.notes.Page<Practice::CaveNotes>() = {};
    player.account->caveTicket->_c = 2;
    player.account->caveRankingReward = Make<App::Net::RankingReward>();
    player.account->caveRankingReward->rankingDate = Global::Utils().ToLocalTime().AddDays(-1).ToString("yyyy-MM-dd");
    player.account->caveRankingReward->rewardBoxId = 101;
    player.account->caveRankingReward->count = 1;
}

// A run that is taken up right before that event.
template <int event>
void RunInto(Player& player) {
    LeaveTheCaves(player);
    player.account->caveRankingReward = nullptr;
    auto& notes = player.notes.Page<Practice::CaveNotes>();
    notes.isRunning = true;
    notes.info->data = Make<App::Net::CaveData>();
    Json::DecodeInto(R"({"seed": 5, "seedIndex": 1, "trackId": 1, "distance": 57, "pcList": [{"idx": 1001, "hp": 1}]})",
                     *notes.info->data);
    // Set after decoding, as the text is the same for each event: 610 for CaveCoins, 712 for
    // CaveStall and 2010 for CaveReward.
    notes.info->data->eventId = event;
}

// Waits at the caves' entrance, or in a run, for that button.
void InTheCaves(const char* scene, const std::string& button) {
    // The values are captured by copy, because with an empty button this function returns before
    // the answer comes and its arguments would be gone by then.
    Ask<App::Net::CaveGetData>(Make<App::Net::CaveGetData::Req>(), [=](const App::Net::CaveGetData::Ack& ack) {
        App::Data::Take(ack);
        // Without a scene the setup panel opens at the entrance, with the banned hero and the
        // ranking reward from the answer; with one the run itself is taken up.
        if (scene)
            Panel().LoadScene(scene, false);
        else
            Panel().ShowPanel(CaveSettingPanel::Opening{ack.caveBanCharacter, ack.rankingReward});
    });
    // For the CaveRank row, where opening the panel with a reward already sends the request.
    if (button.empty()) return;
    Await([&] { return !NodePath(button).Shown().empty(); });
    Loop::Run(0.6);
    Click(button);
}

// As the master of a guild that has just opened its first raid.
void OpenRaid(Player& player) {
    Practice::Guilds& guilds = Practice::Guilds::In(player);
    guilds.Forget(player);
    Practice::GuildHall& hall = guilds.Found("Wicks");
    const Practice::GuildMember master = hall.Admit(player.Id(), GUILD_MEM_GRD::MASTER);
    player.account->guild->gid = player.account->guild->mimic = hall.gid;
    Practice::GuildRaids::Of(player, hall).Open(player, hall, master, 1);
    // The day's fights are struck off, so the same boss can be met again in the next round.
    Practice::Raids::OfToday(player).fights.Clear();
    player.Grant(REWARD_TYPE::SHOP_BUFF, 1, 12);  // or the seconds of a fight have run out before they are seen
}

// Goes past the raid's own screens: it asks for the fight itself and fills in what the scene reads
// from User. Then the first enemy is made to fall, and the end of the fight sends the request of
// the RaidFight row.
void BeatRaidBoss() {
    using App::Net::RaidBossBegin;
    const auto request = Make<RaidBossBegin::Req>();
    Json::DecodeInto(R"({"idx": 1, "bossId": 2302, "team": {"join": [1001]}})", *request);
    Ask<RaidBossBegin>(request, [team = request->team](const RaidBossBegin::Ack& ack) {
        User().RaidInfo = Make<App::Net::RaidBossInfo::Ack>();
        User().RaidBegin = Make<RaidBossBegin::Ack>(ack);
        // The same 11 must be the index and the key under which the team is added.
        User().RaidIndex = 11;
        User().RaidJoins().Add(11, team);
        Panel().LoadScene("Raid", false);
    });
    Await([] { return Panel().IsOpen(RAID_MAIN_PANEL); });
    const Ref<App::Game::GameMode> raid = Global::Manager::Battle().Now();
    Loop::Run(1.5);
    raid->UnitsOf(UNIT_GROUP::ENEMY).front()->ForceDie(false);
    // A lost answer may bring the player back to the stage without a result, so either ending is
    // accepted and the button is clicked only if the panel is there.
    Await([] { return Panel().IsOpen(RAID_RESULT_PANEL) || Panel().IsStageScene(); });
    if (Panel().IsOpen(RAID_RESULT_PANEL)) Click("RaidResultPanel/buttonClose");
}

// Where a run through the first dungeon may stand.
constexpr char AT_THE_FORK[] = R"({"_t": 1, "_s": 101, "_c": [101], "_j": [1001], "_rr": {"1": 1001}})",
               AT_THE_LAST_STAGE[] = R"({"_t": 1, "_s": 114, "_r": 1, "_c": [101], "_j": [1001], "_rr": {"1": 1001}})",
               AFTER_A_CHAIN[] = R"({"_t": 4, "_s": 114, "_r": 1, "_c": [114], "_j": [1001], "continueCnt": 2,
                                     "continueRwd": {"box": {"101": 2}, "arms": [1001, 1002], "count": 1}})";

// Builds a new object on each call. Server and client each get their own, so a change on one side
// cannot show on the other without a request.
Ref<App::Net::Dungeon> DungeonRun(const char* place) {
    const auto run = Make<App::Net::Dungeon>(1);
    Json::DecodeInto(place, *run);
    return run;
}

// The place is a template argument, which cannot be a string literal; that is why the texts are
// arrays with names of their own.
template <const char* place>
void StandInADungeon(Player& player) {
    player.account->dungeons.Add(1, DungeonRun(place));
}

// Goes on from there, and touches that button.
template <const char* place>
void InTheDungeon(const std::string& button) {
    // The client is put at the same place as the server, since the second arrangement of a round
    // is not loaded.
    User().Dungeons().Add(1, DungeonRun(place));
    Global::UI::Data().Dungeon().SetDungeon(1, 1);
    Panel().LoadScene("Dungeon", false);
    Await([&] { return !NodePath(button).Shown().empty(); });
    Loop::Run(0.6);
    Click(button);
}

void WinTheDungeon() {
    InTheDungeon<AT_THE_LAST_STAGE>("DgMainPanel/DgCharItem");
    const auto& mode = Global::Manager::Battle().Now();
    Await([&] { return mode->State() == STAGE_STATE::BATTLE; });
    // Goes through a copy of the list, as units that fall may be taken out of the original while
    // the loop runs.
    for (const auto& unit : App::Game::UnitList(mode->UnitsOf(UNIT_GROUP::ENEMY))) unit->ForceDie(false);
}

void PayForADungeon() {
    // The row clears the dungeons at the server. The client has to forget the one it paid for
    // before, or it would stand in a run that the server no longer knows.
    User().Dungeons().Clear();
    Global::UI::Data().Dungeon().SetDungeon(1, 1);
    Panel().LoadScene("DungeonJoin", false);
    Await([] { return !NodePath("DgJoinPanel/buttonStart").Shown().empty(); });
    Click("DgJoinPanel/buttonStart");
}

void EnterLeague(Player& player) {
    player.account->pvp->league = 6;
    player.account->pvp->team = {HERO};
    player.Tickets(CONTENT_PRICE_TYPE::PVP)->_c = 10;
    player.Grant(REWARD_TYPE::SHOP_BUFF, 1, 12);  // as in a raid
}

// Serves two rows, one losing the answer to the start and the other the answer to the end. So both
// waits for a panel also end when the game has gone back to the stage.
void WinADuel() {
    User().PvPGetNext(nullptr);
    Await([] { return User().pvpNext != nullptr; });
    Panel().LoadScene("PvP", false);
    const Ref<App::Game::GameMode>& duel = Global::Manager::Battle().Now();
    const auto fights = [&] { return Panel().IsOpen(PVP_MAIN_PANEL) && duel->State() == STAGE_STATE::BATTLE; };
    Await([&] { return fights() || Panel().IsStageScene(); });
    if (!fights()) return;  // nobody knows whether it has begun
    duel->UnitsOf(UNIT_GROUP::ENEMY).front()->ForceDie(false);
    Await([] { return Panel().IsOpen(PVP_RESULT_PANEL) || Panel().IsStageScene(); });
    if (Panel().IsOpen(PVP_RESULT_PANEL)) Click("PvPResultPanel/buttonClose");
}

// The first field becomes part of the test's name, so it must be unique and consist of letters,
// digits or underscores. Helpers in the arrange column change the server alone; where the client
// must know of it for the second try, the act column sees to it.
const Deed DEEDS[] = {
    {"Box", "_open_box", [](Player& player) { player.GrantBox(101, 2); }, [] { Inventory().OpenBoxes(101, 1); }},
    {"SealedBox", "_change_box",
     [](Player& player) {
         player.GrantBox(431, 2);
         player.SetBalance(ASSET::MISSION_BOX_TICKET, 100);
     },
     [] { Inventory().ChangeBox(1, 1); }},
    {"Effect", "_shop_buy_goods", AsItIs, [] { Global::UI::Data().BuffShop().BuyGoodsByAsset(3, nullptr); }},
    {"EffectForAVideo", "_shop_buy_goods", AsItIs, [] { Global::UI::Data().BuffShop().BuyGoodByAD(11, nullptr); }},
    {"Present", "_open_ad_free_box", [](Player& player) { player.account->adFreeBoxes.Clear(); },
     [] {
         Panel().GoToShop(SHOP_PANEL_TYPE::ADS);
         Await([] { return !NodePath("ShopAdItem/buttonWatch").Shown().empty(); });
         Click("ShopAdItem/buttonWatch");
     }},
    {"WeaponBox", "_shop_buy_box", AsItIs, [] { App::UI::UIApiList::ShopBuyBox(1001, [](const auto&) {}); }},
    {"MapTicket", "_map_buy_ticket", ForgetPurchases<&Account::mapTicket>, BuyTicket<REWARD_TYPE::MAP_TICKET>},
    {"DungeonKey", "_dungeon_buy_ticket", ForgetPurchases<&Account::dungeonTicket>,
     BuyTicket<REWARD_TYPE::DUNGEON_TICKET>},
    {"MineTicket", "_buy_ticket", ForgetPurchases<&Account::mineTicket>, BuyTicket<REWARD_TYPE::MINE_TICKET>},
    {"MineOnceMore", "__mine_reward_by_ticket", HaveMineFever,
     [] {
         InTheMine([](auto&) {
             const auto seal = Make<App::Net::RewardItem>(static_cast<int>(REWARD_TYPE::RED_TRANSSEAL), 1, 0);
             // The result screen is opened by hand, with the 10 that HaveMineFever notes as the
             // paid wave.
             Open(App::UI::MineResultOpening{10, {seal}}, "buttonOneMore");
             Loop::Run(0.6);
             Click("ConfirmPanel/buttonYes");
         });
     }},
    {"MineRank", "__mine_ranking_reward", RankInTheMine, EnterTheMinesLobby},
    {"MissionTicket", "_buy_solo_mission_reset_ticket", ForgetPurchases<&Account::missionResetTicket>,
     BuyTicket<REWARD_TYPE::MISSION_RESET_TICKET>},
    {"Errand", "_solo_mission_end", SendOut,
     [] { Open(MissionInProgressPanel::Opening{User().Missions().at(0)->index}, "buttonReturn"); }},
    {"NewErrands", "_solo_mission_renewal",
     [](Player& player) {
         SendOut(player);
         player.account->missionResetTicket->AddTicket(1);
     },
     [] { Open(MISSION_RESET_PANEL, {}, "MissionListResetPopupPanel/buttonResetMisisons"); }},
    {"WeaponLevel", "_weapon_level_up", [](Player& player) { player.Weapon(SWORD)->_c = 50; },
     [] { Global::UI::Data().Weapon()[SWORD]->levelUp(SWORD, nullptr, false); }},
    {"WeaponDraw", "_weapon_trans_get",
     [](Player& player) {
         // Unlike in DealSword no items are set, since this row asks for the draw itself.
         player.account->transcendence = Make<App::Net::Transcendence>();
         player.account->transcendence->reset = 1;
         player.account->transcendence->date = Practice::Now();
     },
     [] { User().WeaponTransGet(1, 0, nullptr); }},
    {"OtherWeapons", "_weapon_trans_refresh", DealSword, [] { User().WeaponTransRefresh(nullptr); }},
    {"Transcendence", "_weapon_trans_buy", DealSword, [] { User().WeaponTransBuy(SWORD, nullptr); }},
    {"Forge", "_myth_weapon_obtain", FillTheForge,
     [] { Open(WeaponMythicPanel::Opening{HERO}, "WeaponCraftPanel/buttonGetOne"); }},
    {"Dust", "_magic_dust_obtain", SpareSwords, [] { SalvageSwords("tabNormal"); }},
    {"DustOfGrades", "_magic_dust_obtain_all", SpareSwords, [] { SalvageSwords("tabByGrade"); }},
    {"HotDeal", "_hot_deal_buy", [](Player& player) { player.account->hotDeal->Set(1, SWORD, 9, 1'000'000); },
     [] { Global::UI::Data().HotDeal().BuyGoods(SWORD, nullptr); }},
    {"PetSlot", "_pet_slot_unlock", [](Player& player) { player.Hero(HERO)->petSlotUnlockCount = 0; }, UnlockPetSlot},
    {"Guild", "_guild_open", [](Player& player) { Practice::Guilds::In(player).Forget(player); }, FoundGuild},
    {"GoldenBell", "_guild_golden_bell", [](Player& player) { JoinGuild(player, GUILD_SEASON_STATE::CALCULATING); },
     [] { Global::Data::Guild().GoldenBell(1, static_cast<int>(ASSET::DIAMOND), nullptr); }},
    {"GuildPot", "_guild_mimic_reward", [](Player& player) { JoinGuild(player, GUILD_SEASON_STATE::REWARD); },
     [] { Global::Data::Guild().MimicReward(nullptr); }},
    {"OreGoal", "_ore_challenge_set", TakeThePot,
     [] {
         Open(GUILD_ORE_CHALLENGE_PANEL, {}, "GuildOreChallengeListItem");
         Click("GuildOreChallengePanel/buttonChallenge");
     }},
    {"GuildWare", "_guild_shop_buy", FillTheTreasury,
     [] {
         OpenHubAt("GOTabGuildMasterShop");
         Click("MasterShopItem/buttonBuy");
         Loop::Run(0.6);
         Click("BuyItemInfoPanel/buttonBuy");
     }},
    {"WeaponGift", "_guild_arm_donation",
     [](Player& player) {
         FillTheTreasury(player);
         // Topped up only below 10. Setting 50 again before the second try would change the stock
         // behind the client's back, and the comparison at the end of the round would find two
         // numbers.
         if (player.Weapon(SWORD)->_c < 10) SpareSwords(player);
         player.account->guild->donation->count = 0;
     },
     [] {
         OpenHubAt("GOTabGuildDonations");
         Click("guildDonationGrp/1001");
         Loop::Run(0.6);
         NodePath("sliderDonation").Shown().at(0)->Get<Slider>()->SetValue(0.1f);
         Click("buttonDonation");
     }},
    {"Level", "_asset_apply_gold", [](Player& player) { player.SetBalance(ASSET::GOLD, 1'000'000); }, BuyLevel},
    {"SkillLevel", "_pc_skill_level_up", [](Player& player) { player.Hero(HERO)->grade.SetValue(8); }, BuySkillLevel},
    {"Grade", "_pc_grade_up", AsItIs, [] { Open(GradeUpPanel::Opening{HERO}, "GradeUpPanel/buttonUpgrade"); }},
    {"KarmaBack", "_karma_init",
     [](Player& player) {
         player.Grant(REWARD_TYPE::CHARACTER, 1, HERO_AT_HOME);
         player.Hero(HERO_AT_HOME)->grade.SetValue(8);
         player.account->slots = {HERO};
     },
     [] {
         User().DelPartyUnit(HERO_AT_HOME);  // whoever is new comes along
         Open(ReturnKarmaPanel::Opening{HERO_AT_HOME}, "ReturnKarmaPanel/buttonReset");
     }},
    {"Costume", "_costume_buy",
     [](Player& player) {
         // The rounds use two costumes in turn. The first try buys 100101, and the next
         // arrangement leaves it alone, so the second try buys 100102. The following round finds
         // 100102 and clears both, and 100101 can be bought again.
         if (player.account->costumeMap.Contains(100102)) player.account->costumeMap.Clear();
     },
     [] {
         // Decides by what the client owns, so the purchase of the first try must have reached it,
         // even though its answer was lost.
         const int costume = User().CostumeMap().Contains(100101) ? 100102 : 100101;
         Open(CostumeInfoPanel::Opening{costume}, "CostumeInfoPanel/btnBuy");
     }},
    {"Achievement", "_achieve_reward",
     [](Player& player) {
         const auto progress = Make<App::Net::Achievement>();
         progress->idx = 101;
         progress->value = 1'000'000;
         player.account->achieves.Add(101, progress);
     },
     [] { Global::UI::Data().Achievement().GetAchiReward(101, nullptr); }},
    {"Nickname", "_nick_update", [](Player& player) { player.account->nick = "Flicker"; }, Rename},
    {"Lesson", "_tutorial_set", AsItIs, [] { Open(ACCOUNT_INFO_PANEL, {}, "TutorialItem/GOBtnGrp"); }},
    {"Quest", "_daily_quest_reward",
     [](Player& player) {
         // Each quest of the day is made ready, so it does not matter which one's button is found
         // first.
         for (const auto& [id, quest] : player.account->dailyQuest) {
             quest->value1 = 1'000'000;
             quest->state = 1;
         }
     },
     [] { Open(DAILY_QUEST_PANEL, {}, "QuestItem/buttonReceive"); }},
    {"Presents", "_attend_join", NewPresents, [] { OpenEvents("OneDayEventGrp/buttonGet"); }},
    {"OtherPresents", "_attend_reset", NewPresents, [] { OpenEvents("buttonResetAble"); }},
    {"Welcome", "_get_reward_for_account_state",
     [](Player& player) {
         // NewPresents clears both marks, and then isReward is set again: the present of the day
         // counts as taken, and only the gift is left to be fetched.
         NewPresents(player);
         player.notes.Page<Practice::Attendance>().today->isReward = 1;
         player.notes.Page<Practice::Attendance>().hasTakenGift = false;
     },
     [] { OpenEvents("btnGetGift"); }},
    {"Share", "_facebook_post", [](Player& player) { player.account->fbPost->_c = 0; },
     [] { Open(App::UI::ShareOpening{.partyLevel = 3}, "GOFacebackShare"); }},
    {"StartDash", "_start_dash_set",
     [](Player& player) {
         // The best stage is set high and the steps already fetched are cleared, so there is
         // something to fetch in each round.
         player.notes.Page<Practice::Road::Notes>().bestAtReturn.Set(STORY_MAP, 1000);
         player.account->startDash.Clear();
     },
     [] {
         Panel().ShowPanel(STARTDASH_PANEL);
         Loop::Run(0.6);
         Panel().As<StartDashPanel>(STARTDASH_PANEL)->Fetch(STORY_MAP);
     }},
    {"Toss", "_use_lucky_coin", DealCoin, TossAgain},
    {"LuckyCoin", "_confirm_lucky_coin", DealCoin,
     [] {
         TossAgain();
         Loop::Run(2);
         Click("MainLuckyCoinPanel/buttonChoose");
     }},
    {"Gift", "_inbox_accept", SendDiamonds<15>,
     [] {
         Loop::Run(6);  // until a heartbeat has told of it
         Click("giftBtn");
     }},
    {"Letter", "_inbox_accept", SendDiamonds<5>, [] { OpenMail("buttonClaimAll"); }},
    {"Coupon", "_coupon_use", [](Player& player) { player.world.Page<Practice::Coupons>().coupons[0].takers.clear(); },
     [] {
         // The code stays the same in each try, which works because the row's arrange empties the
         // first coupon's list of takers.
         OpenMail("tabCoupon");
         NodePath("couponInput").Shown().at(0)->Get<TextInput>()->SetValue("LANTERN");
         Click("buttonCoupon");
     }},
    {"Capsules", "_kingdom_reset", FightInTheTower, [] { Open(CK_PANEL, {}, "CKPanel/buttonReset"); }},
    {"TowerWon", "_kingdom_clear", FightInTheTower, BeatTheBoss},
    {"TowerContinued", "_kingdom_retry", FightInTheTower, ContinueTheFight},
    {"Bed", "_sleep_begin", MakeTired, FallAsleep},
    {"Waking", "_sleep_end", MakeTired,
     [] {
         FallAsleep();
         // The screen has to be there before anyone can wake, so the answer to falling asleep must
         // have come.
         Await([] { return Panel().IsOpen(GOODNIGHT_PANEL); });
         Wake();
     }},
    {"MineReward", "__mine_reward", HoldTenWaves, [] { InTheMine([](auto& mine) { mine.ForceResult(); }); }},
    {"MineCapsule", "__mine_obtain_item", HoldTenWaves,
     [] { InTheMine([](auto& mine) { mine.ReqBuySlot(0, true, nullptr); }); }},
    {"MineLamp", "__mine_use_item", HoldTenWaves,
     [] { InTheMine([](auto& mine) { mine.UseAdsCapsule(1, nullptr); }); }},
    {"MineLife", "__mine_use_life", HoldAWave, [] { InTheMine(&OutlastAWave); }},
    {"MineRevival", "__mine_character_revival", HoldTenWaves,
     [] {
         InTheMine([](auto& mine) {
             // Side and place are the same in both calls: the unit that falls is the one to be
             // revived.
             mine.GetBattleUnit(true, 0)->unit->ForceDie(false);
             mine.ReviveCharacter(true, 0);
         });
     }},
    {"CaveStart", "_cave_init", LeaveTheCaves,
     [] {
         InTheCaves(nullptr, "CaveSettingPanel/1001");
         Click("CaveSettingPanel/buttonStart");
     }},
    {"CaveBooster", "_cave_buy_booster", LeaveTheCaves,
     [] {
         InTheCaves(nullptr, "BoosterSlot/Picture");
         Loop::Run(0.6);
         Click("MineDefenseSlotItemBuyPanel/buttonDia");
     }},
    {"CaveRank", "_cave_ranking_reward", LeaveTheCaves, [] { InTheCaves(nullptr, ""); }},
    {"CaveCoins", "_cave_redraw_luckycoin", RunInto<610>,
     [] { InTheCaves("Cave", "CaveGoodsPanel/buttonRetryByDiamond"); }},
    {"CaveStall", "_cave_buy_goods", RunInto<712>, [] { InTheCaves("Cave", "CaveGoodsPanel/Pivot/button"); }},
    {"CaveReward", "_cave_get_rewards", RunInto<2010>,
     [] {
         InTheCaves("Cave", "CaveMainPanel/buttonReturn");
         Loop::Run(0.6);
         Click("ConfirmPanel/buttonYes");
     }},
    {"RaidFight", "_raid_boss_end", OpenRaid, BeatRaidBoss},
    {"Dungeon", "_dungeon_level_up",
     [](Player& player) {
         player.account->dungeons.Clear();
         player.Tickets(CONTENT_PRICE_TYPE::DUNGEON)->_c = 5;
     },
     PayForADungeon},
    {"DungeonWon", "_dungeon_clear", StandInADungeon<AT_THE_LAST_STAGE>, WinTheDungeon},
    {"DungeonWays", "_dungeon_reset", StandInADungeon<AT_THE_FORK>,
     [] { InTheDungeon<AT_THE_FORK>("DgForkResetItem/GOResetBtn"); }},
    {"DungeonWeapons", "_dungeon_reset_reward", StandInADungeon<AFTER_A_CHAIN>,
     [] { InTheDungeon<AFTER_A_CHAIN>("DgClearChainPanel/GOResetBtn"); }},
    {"DungeonChain", "_dungeon_reward_get", StandInADungeon<AFTER_A_CHAIN>,
     [] { InTheDungeon<AFTER_A_CHAIN>("DgClearChainPanel/GOQuitBtnGrp"); }},
    {"Duel", "_pvp_game_end", EnterLeague, WinADuel},
    {"DuelBegun", "_pvp_game_start", EnterLeague, WinADuel},
    {"DuelTickets", "_pvp_buy_ticket", EnterLeague,
     [] { Open(PVP_TICKET_BUY_PANEL, {}, "PvPTicketBuyPanel/buttonBuyTen"); }},
    {"Return", "_game_reborn",
     [](Player& player) {
         player.account->stage = player.account->maxLv = 250;
         player.account->nowMax = 249;
     },
     [] { User().GameRebornReq("500", true, nullptr, 0); }},
    {"Stage", "_scenario_end",
     [](Player& player) {
         // Counted from where the account stands now: at stage 2 the stages 2 to 10 get a reward,
         // and later rounds move along with the player.
         for (int stage = player.account->stage; stage < player.account->stage + 9; ++stage) {
             player.account->stageReward.Add(stage, Make<App::Net::StageReward>());
             player.account->stageReward[stage]->_b = 101;
         }
     },
     FinishStage},
    {"Dance", "_helper_dance_reward", AsItIs, DanceForDiamonds},
    {"TimeAway", "_scenario_begin", ReachStages, [] { BeAway(1200); }},
    {"DoubledTimeAway", "_off_double_reward", ReachStages, DoubleTheTimeAway},
    {"PlanetStage", "_map_end", LandOnPlanet<5>, FinishStage},
    {"PlanetDance", "_map_helper_dance_reward", LandOnPlanet<5>, DanceForDiamonds},
    {"PlanetReturn", "_map_game_reborn", LandOnPlanet<40>, ReturnFromThePlanet},
    {"PlanetAtOnce", "_map_game_reborn_immediately", KnowTheLastPlanet, ClearAtOnce},
    {"PlanetTimeAway", "_map_begin", LandOnPlanet<5>, [] { BeAway(1200); }},
    {"PlanetDoubledTimeAway", "_map_off_double_reward", LandOnPlanet<5>, DoubleTheTimeAway},
    {"Jump", "_pc_skill_use", BringTheJumper, JumpOverStages},
    {"Journey", "_map_in", AsItIs, [] { MapEntry::Send(STORY_MAP, {HERO}, false); }},
    {"GoldFever", "_iap_end_process", AsItIs, BuyGoldFever},
    {"GoldFeverUnverified", "_iap_verify_receipt", AsItIs, BuyGoldFever, "_iap_end_process"},
};

// What the account holds; not the gold, which the battle goes on to earn, nor the guild's ore, which is asked for
// apart.
std::vector<std::string> Holdings() {
    // Each holding becomes one line of text, so that a failed comparison names the very weapon or
    // ticket that differs.
    std::vector<std::string> lines;
    const auto add = [&](std::string_view what, const auto&... values) {
        std::string line(what);
        ((line += " " + Text::Of(values)), ...);
        lines.push_back(line);
    };
    constexpr ASSET APART[] = {ASSET::GOLD, ASSET::FREE_DIAMOND, ASSET::GUILD_CANDY1, ASSET::GUILD_CANDY2,
                               ASSET::GUILD_CANDY3};
    // Balances of 0 are left out, so an asset that one side lists as 0 and the other does not list
    // makes no difference. Boxes are treated alike.
    for (const auto& [asset, balance] : User().Assets())
        if (std::ranges::count(APART, asset) == 0 && balance->Value() != 0) add(EnumName(asset), balance->Value());
    for (const auto& [box, count] : User().BoxInven())
        if (count > 0) add("box", box, count);
    for (const auto& [id, weapon] : User().WeaponInven())
        add("weapon", id, weapon->Level(), weapon->Grade(), weapon->Count());
    for (const auto& [id, hero] : User().CharacterInven()) {
        add("hero", id, hero->level.ToInt(), hero->grade.ToInt(), hero->costume, hero->petSlotUnlockCount,
            hero->magicDust);
        for (const auto& [skill, owned] : hero->active) add("skill", id, skill, owned->level);
    }
    for (const auto& [id, item] : User().Shops()) add("effect", id, item->Level());
    // Only levels that were reached count; the progress towards them is left out, as it may move
    // on with the battle.
    for (const auto& [id, achievement] : User().Achievements())
        if (achievement->level > 0) add("achievement", id, achievement->level);
    for (const auto& [id, purchase] : User().IAPHistory()) add("purchase", id, purchase->State(), purchase->Buy());
    add("tickets", User().MapTicket()->Count(), User().DungeonTicket()->Count(), User().MissionResetTicket()->Count());
    add("mine", User().MineTicket()->Count(), User().MineRevivalTicket()->Count());
    add("cave", User().CaveTicket()->Count());
    add("duels", User().PvPTicket()->Count(), User().PvP()->points);
    add("returns", User().ScenarioReborn()->count);
    // The order in which the maps are walked must not matter when two lists are compared.
    std::ranges::sort(lines);
    return lines;
}

// Runs one row of DEEDS per test. The constructor starts the game once, and the three losses then
// follow one another on the same server and account. Load brings the server's account to the
// client, Rest takes the game back to a quiet fight, and Granted tells from the server's journal
// whether a deed was done.
class LostAnswers : public OfflineServerTest, public testing::WithParamInterface<Deed> {
protected:
    LostAnswers() {
        server.Edit([](Player& player) {
            player.account->maxLv = 100;
            player.account->stage = 2;
            player.account->partyLv = 20;
            // A million of each, so that repeated purchases are not refused for want of means.
            for (const ASSET asset : {ASSET::DIAMOND, ASSET::STONE, ASSET::KARMA, ASSET::PVP_COIN})
                player.SetBalance(asset, 1'000'000);
        });
        stepsConnection = false;
        Scenes::Load("Logo");
        // A fatal assertion cannot be used in a constructor, so a failure here is noted and the
        // setup goes on.
        EXPECT_TRUE(StepUntil([] { return !NodePath("goStart").Shown().empty(); }));
        Click("goStart");
        Rest();
    }

    // Nobody waits for the server, the player has read and closed whatever opened, and the battle goes on.
    void Rest() {
        const auto isAnswered = [] {
            return ApiTrans::Inst().IsReady() && ApiTrans::Inst().IsIdle() && !GameManager::Inst()->IsReloading();
        };
        // Asks for three quiet rounds in a row, as a late answer may still open something. Setting
        // quiet to -1 lets the loop's increment start it again at 0; rounds keeps counting, so a
        // screen that cannot be closed fails the test at 40. The assertion leaves only this
        // method, not the test.
        for (int quiet = 0, rounds = 0; quiet < 3; ++quiet, ++rounds) {
            ASSERT_LT(rounds, 40) << "covered by " << testing::PrintToString(OpenScreens());
            ASSERT_TRUE(StepUntil(isAnswered, 60)) << "somebody waits for ever";
            Loop::Run(0.7);
            if (OpenScreens().empty() && Panel().IsStageScene()) continue;
            quiet = -1;
            if (Panel().SceneName() == "Map")
                MapEntry::Send(STORY_MAP, {HERO}, false);
            else if (Panel().IsOpen(GOODNIGHT_PANEL) && !Panel().IsOpen(POPUP_PANEL))
                Wake();
            else if (!Agree())
                Panel().BackBtnCtrl();
        }
        // What a stage was worth shows when it is over.
        const App::Game::GameMode& mode = *Global::Manager::Battle().Now();
        const auto fights = [&] { return mode.State() == STAGE_STATE::BATTLE && !mode.IsEnd() && !mode.IsPause(); };
        ASSERT_TRUE(StepUntil(fights, 60));
    }
    // Says yes where the game asks whether the player means it, and leaves where the back key does not.
    static bool Agree() {
        // Clicks at most one button per call and tells whether it did, so that callers look again
        // in the next round or frame, when another question may have come up.
        for (const char* yes : {"ConfirmPanel/buttonYes", "DgQuitPanel/GOQuitBtnGrp", "DgClearPanel/GOQuitBtnGrp",
                                "DgClearChainPanel/GOQuitBtnGrp"}) {
            if (NodePath(yes).Shown().empty()) continue;
            Click(yes);
            return true;
        }
        return false;
    }
    // The main panel, the menu, the system popup and the guild chat do not count as covering the
    // screen.
    static std::vector<std::string> OpenScreens() {
        std::vector<std::string> names;
        for (const UI_PANEL id : Panel().OpenIds())
            if (id != MAIN_PANEL && id != OPEN_MENU_PANEL && id != SYSTEM_POPUP_PANEL && id != GUILD_CHATING_PANEL)
                names.push_back(EnumName(id));
        return names;
    }
    void Load() {
        GameManager::Inst()->Reload();
        Rest();
    }
    size_t Granted(const char* api) const {
        // Counts successes as the server's journal has them, whatever the client has learnt of
        // them.
        return std::ranges::count(server.journal.Answered(api), "success", &Practice::Journal::Entry::result);
    }
};

// A round has three parts: the deed with its answer lost, the same deed undisturbed, and a reload
// that shows whether the client's picture was the server's. Each loss starts with a new
// arrangement and a Load.
TEST_P(LostAnswers, LeaveClientAndServerAgreedAndEveryButtonWorking) {
    const Deed& deed = GetParam();
    for (const Loss loss : {Loss::FOUR_TIMES, Loss::LINE_CUT, Loss::AWAY}) {
        SCOPED_TRACE(Text::Of(loss));
        server.Edit(deed.arrange);
        Load();
        // The journal goes on through the rounds, so what counts is a rise above this number and
        // not the number itself.
        const size_t before = Granted(deed.api);
        server.mischief.Plan(deed.api, loss == Loss::LINE_CUT ? Trick::CUT : Trick::DROP,
                             loss == Loss::FOUR_TIMES ? 4 : 1);
        deed.act();
        // Waits for the request that is tampered with, while the second try waits for the goal.
        // Agree is asked in each frame, because a question may stand between the tap and the
        // request. The limit is wider here, as the client may have to repeat itself.
        EXPECT_TRUE(StepUntil([&] { return !Agree() && Granted(deed.api) > before; }, 100)) << "nothing was sent";
        if (loss == Loss::AWAY) BeAway(310);
        Rest();
        server.mischief.Clear();

        const size_t done = Granted(deed.goal);
        // No Load follows, on purpose for this check: the button must work in the same client that
        // has just lived through the loss.
        server.Edit(deed.arrange);
        deed.act();
        EXPECT_TRUE(StepUntil([&] { return !Agree() && Granted(deed.goal) > done; }, 30)) << "the button works no more";
        Rest();

        // Taken before the reload, which replaces what the client believes with what the server
        // has.
        const auto shown = Holdings();
        GameManager::Inst()->Reload();
        // Waits for the reload alone. With a Rest in between, the battle would go on and could
        // change the holdings before they are compared.
        ASSERT_TRUE(StepUntil([] { return !GameManager::Inst()->IsReloading(); }, 60));
        EXPECT_EQ(shown, Holdings()) << "what the client showed, and what the server has";
    }
}

// Each row runs as a test of its own under its name, so a failing deed can be run alone.
INSTANTIATE_TEST_SUITE_P(Deeds, LostAnswers, testing::ValuesIn(DEEDS),
                         [](const auto& info) { return std::string(info.param.name); });

}  // namespace
