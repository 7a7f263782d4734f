/*
 * Shows one kind of box that the player holds, opens the whole stock of it on a touch and scrolls
 * the contents through a window of four lines. A touch sends a request; the reply queues the lines
 * and starts the opening routine, which ends by picking the next box to show. OnFrame empties the
 * queue at its own pace, apart from that routine. isSender holds off further touches until the
 * routine ends, the request is refused or the panel is enabled again.
 */
#include "screens/main/BattleBoxInfoPanel.h"

#include "core/enums/REWARD_TYPE.h"
#include "core/log/AppLogger.h"
#include "core/scene/Resource.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/TweenKinds.h"
#include "model/user/Takings.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "tables/rows/CArms.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/helpers/RewardNames.h"
#include "ui/widgets/ZYUIPartclePlay.h"

DESCRIBE(BattleBoxInfoPanel) {
    FIELD(LBInfoWindow, GOBoxIconGrp, SPBoxIcon, LBCount, GOBgEffectGrp, GOEffectGrp);
    CLICK(GOBoxIconGrp, BoxItemClick);
}

namespace {

using enum App::Enum::REWARD_TYPE;
using App::Net::OpenBox;
using App::Net::RewardItem;
using Global::Data::User;

constexpr float STEP_SECONDS = 0.3f;
constexpr int STEPS_OF_A_LINE = 4;
constexpr size_t LINES = 4;
constexpr const char* EFFECTS = "Effects/UI/";

// By grade, from 1 on.
constexpr const char* GRADE_TAGS[] = {"", "[00FF0CFF]", "[00DFFFFF]", "[FF7FF6FF]", "[FF361FFF]", "[FFA96AFF]"};

constexpr std::pair<App::Enum::REWARD_TYPE, const char*> PET_THINGS[] = {{PET_FOOD_COMMON, "Pet_Food"},
                                                                         {CHANGE_DRUG, "Change_Drug_Name"},
                                                                         {PET_EGG, "Pet_Egg_Bronze"},
                                                                         {PET_EGG_SILVER, "Pet_Egg_Silver"},
                                                                         {PET_EGG_GOLD, "Pet_Egg_Gold"}};

// Grades 1 to 6 have a tag, at index grade - 1, and a name text: grade 2 takes [00FF0CFF] and
// UI_ArmGradeName_002. With another grade both stay empty, and the weapon's own name still shows.
std::string WeaponLine(const TBL::Data::CArms& weapon) {
    const int grade = weapon.Grade();
    const bool isKnown = grade >= 1 && grade <= std::ssize(GRADE_TAGS);
    const std::string name = isKnown ? Util::UIText(Text::Format("UI_ArmGradeName_{0:000}", grade)) : "";
    return Text::Format("{0}[{1}] {2}", isKnown ? GRADE_TAGS[grade - 1] : "", name, weapon.Name());
}

std::string NameOf(const RewardItem& reward) {
    const auto type = static_cast<App::Enum::REWARD_TYPE>(reward.type);
    if (type == ARMS) return WeaponLine(Table::Reader().Arms[reward.value]);
    for (const auto& [kind, key] : PET_THINGS)
        if (kind == type) return Util::UIText(key);
    return Util::GetRewardNameUIText(type, reward.value);
}

// The last box, in the order of display, of those that the player holds; 0 for none.
int BestBox() {
    int best = 0, sequence = 1;
    for (const auto& [key, count] : User().BoxInven()) {
        const int box = static_cast<int>(key);
        const auto row = Table::GenData().ArmsBoxDesc[box];
        if (!row) AppLogger::Error("Table.ArmsBoxDesc. idx:{0}", box);
        // The row is tested before it is read, so a box without one is logged and passed over. As
        // the sequence starts at 1, a row below 1 cannot win. An equal sequence replaces the
        // earlier choice: of 2, 5 and 5 the last one wins.
        if (count < 1 || !row || row.DisplaySequence() < sequence) continue;
        best = box;
        sequence = row.DisplaySequence();
    }
    return best;
}

}  // namespace

BattleBoxInfoPanel::BattleBoxInfoPanel() = default;
BattleBoxInfoPanel::~BattleBoxInfoPanel() = default;

void BattleBoxInfoPanel::Init(UI_PANEL id, const Args& arguments) {
    BasePanel::Init(id, arguments);
    SetBoxIcon();
}

void BattleBoxInfoPanel::SetBoxIcon() {
    nowBoxIdx = BestBox();
    GOBoxIconGrp->SetActive(nowBoxIdx > 0);
    if (nowBoxIdx == 0) return;
    const auto box = Table::GenData().ArmsBoxDesc[nowBoxIdx];
    SPBoxIcon->SetSpriteName(box.SmallIconSprite());
    LBCount->SetText(Text::Format("x {0}", User().BoxInven()[nowBoxIdx]));
    SetBgEffect(box.DisplayType());
}

// Hides the effects made so far before showing the wanted one, so that two never overlap; an empty
// name leaves them hidden. An effect is loaded at first need and kept under its name. If loading
// fails the slot stays empty, and the next call tries again.
void BattleBoxInfoPanel::SetBgEffect(const std::string& name) {
    for (const auto& [other, effect] : bgEff)
        if (effect) effect->SetActive(false);
    if (name.empty()) return;
    Lease<Node>& effect = bgEff[name];
    if (!effect) {
        const Ref<Node> made = Global::Manager::Resource().LoadUiResource(EFFECTS + name, true);
        if (made) effect = Util::SetChild(GOBgEffectGrp, made);
    }
    if (effect) effect->SetActive(true);
}

void BattleBoxInfoPanel::BoxItemClick() {
    // With no box the test ends before the flag is touched. Otherwise the exchange sets it, and a
    // second touch finds it set and sends nothing.
    if (nowBoxIdx == 0 || std::exchange(isSender, true)) return;
    // The kind is copied because SetBoxIcon may change nowBoxIdx before the reply comes. TakeBoxes
    // runs even if the panel has gone by then; just the display depends on it.
    const auto take = [box = nowBoxIdx, self = Lease(this)](const OpenBox::Ack& ack) {
        const App::Net::RewardList found = App::Data::TakeBoxes(box, ack);
        if (self) self->onBoxOpenRecv(found);
    };
    const auto refused = [self = Lease(this)](const std::string&) {
        if (self) self->isSender = false;
    };
    Ask<OpenBox>(Make<OpenBox::Req>(nowBoxIdx, User().BoxInven()[nowBoxIdx]), take, refused);
}

void BattleBoxInfoPanel::onBoxOpenRecv(const App::Net::RewardList& found) {
    for (const Ref<RewardItem>& item : found)
        if (item->count > 0)
            msgs.push_back({Text::Format("[-]{0} x {1}", NameOf(*item), item->count), STEPS_OF_A_LINE});
    isBroadcost = true;
    Start(OpeningBox());
}

// Needs nowBoxIdx to be still the opened kind, both here and in OpenBoxEff, so SetBoxIcon comes
// last. With an open effect, the opened icon stands for 1.2 seconds, vanishes for 0.1 and returns,
// its pulse switched off meanwhile; SetBoxIcon then changes it at once.
Routine BattleBoxInfoPanel::OpeningBox() {
    const auto box = Table::GenData().ArmsBoxDesc[nowBoxIdx];
    OpenBoxEff();
    if (box.OpenEffect() != 0) {
        const Ref<Node> icon = SPBoxIcon->GetNode();
        const Ref<ScaleTween> pulse = icon->Get<ScaleTween>();
        SPBoxIcon->SetSpriteName(box.SmallOpenIconSprite());
        if (pulse) pulse->SetEnabled(false);
        co_await Wait::Seconds(1.2f);
        icon->SetActive(false);
        co_await Wait::Seconds(0.1f);
        icon->SetActive(true);
        if (pulse) pulse->SetEnabled(true);
    }
    SetBoxIcon();
    isSender = false;
}

void BattleBoxInfoPanel::OpenBoxEff() {
    SetBgEffect("");
    const std::string name = Table::GenData().ArmsBoxDesc[nowBoxIdx].OpenDisplayType();
    if (name.empty()) return;
    Ref<ZYUIPartclePlay>& burst = partclePaly[name];
    if (!burst) burst = Make<ZYUIPartclePlay>(GOEffectGrp, EFFECTS + name);
    burst->Play();
}

void BattleBoxInfoPanel::OnFrame() {
    if (!isBroadcost) return;
    broadcostTick += Time::Delta();
    if (broadcostTick < STEP_SECONDS) return;
    // Subtracting instead of zeroing keeps the remainder for the next step. A frame of 0.7 seconds
    // makes one step and leaves 0.4, enough for another in the next frame.
    broadcostTick -= STEP_SECONDS;
    totalCnt = std::min(totalCnt + 1, LINES);
    isBroadcost = BoradcostPanel();
    if (!isBroadcost) totalCnt = 0;
}

// The lines behind the window wait without ageing. False when none is left.
bool BattleBoxInfoPanel::BoradcostPanel() {
    // Lines that have used up their steps leave here, one step after they were last counted down.
    // Of lines A to E, step 1 shows A, step 4 shows A to D and brings A to 0, and step 5 drops A
    // and shows B to E.
    std::erase_if(msgs, [](const StrRow& row) { return row.steps == 0; });
    std::vector<std::string> shown;
    for (size_t i = 0; i < std::min(totalCnt, msgs.size()); ++i) {
        shown.push_back(msgs[i].str);
        --msgs[i].steps;
    }
    LBInfoWindow->SetText(Text::Join(shown, "\n"));
    return !shown.empty();
}
