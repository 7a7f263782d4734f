/*
 * Plays the opening of a box and then offers to buy another one. Init keeps the box and its shop
 * row, and SetData builds the goods, prepares the rows and starts one routine: the greeting of a
 * hero, the jar or the box. The greeting leads on to the box, or closes the panel if there is
 * nothing else. While charIdx is above 0 a hero is being greeted, and the close and back buttons
 * confirm that greeting instead. The count in revealed decides which rows may be seen. A purchase
 * runs through SetData again in the same panel.
 */
#include "screens/rewards/boxes/BoxOpenPanel.h"

#include "core/enums/BATTLE_PET.h"
#include "core/enums/REWARD_TYPE.h"
#include "core/enums/WARE.h"
#include "core/enums/WEAPON_GRADE.h"
#include "core/settings/GameOption.h"
#include "engine/audio/Sound.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/Animator.h"
#include "engine/motion/figure/Figure.h"
#include "engine/motion/tween/TweenKinds.h"
#include "model/user/User.h"
#include "screens/common/BoxPicture.h"
#include "screens/common/BoxPurchase.h"
#include "screens/heroes/UnitFigure.h"
#include "screens/rewards/boxes/CheeringParty.h"
#include "screens/rewards/boxes/OpenBoxGoodsItem.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "tables/rows/CAni.h"
#include "tables/rows/CArms.h"
#include "ui/helpers/Icons.h"
#include "ui/helpers/Lists.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/EventScreens.h"
#include "ui/views/UIApiList.h"
#include "ui/widgets/AssetLabel.h"
#include "ui/widgets/ZYUIWrapContent.h"

DESCRIBE(BoxOpenPanel) {
    FIELD(characterGroup, characterContainer, characterWelcome, character, buttonConfirmCharacter);
    FIELD(buttonOpen, buttonClose, buttonDisabled, buttonLimit, buttonOpenCostGroup, assetInfoGroup);
    FIELD(goodsContainer, wrap, boxTween, closedBox, openedBox, boxShadow, iconAsset, iconCost, labelAsset, labelCost);
    FIELD(shining, normalShining, aniShining, itemGroupPositionTween, itemGroupScaleTween, jar, party);
    // May be missing from a layout, so each use checks it first.
    OPTIONAL_FIELD(coinTween);
    CLICK(buttonClose, ClickCloseBtn);
    CLICK(buttonConfirmCharacter, OnClickButtonConfirmCharacter);
    CLICK(buttonOpen, BuyBox);
}

namespace {

using App::Enum::ASSET;
using App::Enum::BATTLE_PET;
using App::Enum::REWARD_TYPE;
using Global::Data::User;

constexpr float SPRING = 8;          // strength
constexpr int ROWS_IN_VIEW = 6;      // so many stand in the middle, more scroll from the first on
constexpr float HERO_STAYS = 5;      // seconds, unless the player is quicker
constexpr float JAR_DREAMS = 3;      // seconds before it wakes
constexpr float JAR_LAUGHS = 1.25f;  // and until the prizes fly

constexpr Vec3 OVER_BOX{0, -135, 0}, WITHOUT_BOX{0, -255, 0};
constexpr float SCALE_WITHOUT_BOX = 1.3f;

bool ShinesSpecially(int box) {
    constexpr int FIRST = 4000015, LAST = 4000018;
    return box >= FIRST && box <= LAST;
}

// Starts a tween anew; the answer is how long it takes.
Wait Played(const Ref<Tween>& tween) {
    // Restarted at once, whether or not the caller waits. A delay of 0.2 and a duration of 0.5
    // make a wait of 0.7 seconds.
    tween->Restart();
    return Wait::Seconds(tween->delay + tween->duration);
}

void PlaySoundOf(const Ref<Node>& node) {
    GameOption::PlayEffect(node->Get<Sound>()->Clip());
}

// A battle pet comes in its first full dress.
void DressPet(Figure& pet, int idx) {
    std::vector<std::string> skins;
    // The parts are prefixed with the pet's id, so 12 gives 12_head_1, 12_face_2 and so on.
    for (const char* part : {"head_1", "face_2", "body_3", "tool_4"})
        skins.push_back(Text::Format("{0}_{1}", idx, part));
    pet.SetSkins(std::move(skins));
}

}  // namespace

void BoxOpenPanel::OnCreate() {
    // Added here and not in SetData, which runs again for each box bought, so that the handler is
    // not added over and over.
    jar->onComplete.Add(On(this, &BoxOpenPanel::OnCompleteJarSkeletonAnimation));
}

void BoxOpenPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    const auto opening = data.Get<Opening>(0);
    boxIdx = opening.box;
    shopItem = opening.soldAs;
    if (coinTween) coinTween->Play("UI_Cost_bar_Default");
    SetData(opening.rewards);
}

// The purchase of another one may have been done, though its answer got lost.
void BoxOpenPanel::Reload() {
    // While the goods are still coming out this group is hidden, and RevealGoods sets the buttons
    // itself at its end.
    if (buttonOpenCostGroup->IsActive()) SetReBuyBtn();
}

// A new hero is greeted first, and the box stays open.
bool BoxOpenPanel::ActionAndroidBackButton() {
    // False leaves the key to its usual handling, true means that it has been used up.
    if (charIdx <= 0) return false;
    OnClickButtonConfirmCharacter();
    return true;
}

void BoxOpenPanel::ClickCloseBtn(const Ref<Node>& go) {
    if (charIdx > 0) return OnClickButtonConfirmCharacter();
    TSBasePanel::ClickCloseBtn(go);
    if (auto* steps = Global::UI::Panel().As<App::UI::IStartDashPanel>(UI_PANEL::STARTDASH_PANEL))
        steps->SetNextFocus();
}

void BoxOpenPanel::SetData(const App::Net::RewardList& rewards) {
    // The order matters: Reset sets revealed to 0 before rows are filled, and the goods list must
    // stand before SetRows counts it. The list also sets charIdx, which chooses the routine below.
    Reset();
    SetAsset();
    SetRewardGoodsList(rewards);
    SetRows();
    SetBox();
    party->Gather(charIdx);
    if (charIdx > 0)
        Play(ActionGetCharacter());
    else
        Play(boxIdx == JAR ? ActionJarMotions() : ActionBoxMotion());
}

void BoxOpenPanel::Reset() {
    // Stopped first, so that a running routine cannot switch on again what is hidden below.
    scene.Stop();
    revealed = 0;
    for (const Ref<Node>& node :
         {shining, normalShining, boxShadow, closedBox->GetNode(), openedBox->GetNode(), buttonOpen, buttonDisabled,
          buttonOpenCostGroup, buttonLimit, characterGroup, buttonConfirmCharacter})
        node->SetActive(false);
    // Rows are kept from one opening to the next, so what the last box left in them is cleared.
    for (const Ref<Node>& row : wrap->GetNode()->ChildrenView()) row->Get<OpenBoxGoodsItem>()->ClearData();
}

// Goods of one kind lie together, and all come in an order of their own. Heroes do not lie among them.
void BoxOpenPanel::SetRewardGoodsList(const App::Net::RewardList& rewards) {
    nowList.clear();
    charIdx = 0;
    for (const auto& reward : rewards) {
        const bool isHero = reward->type == static_cast<int>(REWARD_TYPE::CHARACTER);
        // Noted before the count is tested, so a hero with a count of 0 is greeted as well. Of
        // several heroes the last one is greeted.
        if (isHero) charIdx = reward->value;
        if (reward->count < 1) continue;
        if (isHero) {
            Global::UI::Panel().PCUpdate(reward->value, App::Data::User::KindCharacter);
            continue;
        }
        // Two entries of the same kind and value with counts 2 and 3 become one card with 5.
        const auto same = std::ranges::find_if(
            nowList, [&](const BoxGoods& goods) { return goods.type == reward->type && goods.value == reward->value; });
        if (same == nowList.end())
            nowList.push_back({.type = reward->type, .value = reward->value, .count = reward->count});
        else
            same->count = ToInt(static_cast<double>(same->count) + reward->count);
    }
    // Shuffled before the marking, so that the mark falls on the card that comes out first. The
    // places are numbered last, because rows are found by them.
    Util::ShuffleList(nowList);
    MarkFirstOnes();
    for (int i = 0; i < std::ssize(nowList); ++i) nowList[i].idx = i;
}

// What came out hangs on the wall already, and levels have used up copies of what hung there before.
void BoxOpenPanel::MarkFirstOnes() {
    const auto gradeOf = [](int weapon) {
        const auto arms = Table::Reader().Arms.Find(weapon);
        return arms ? arms.Grade() : 0;
    };
    std::set<int> known;
    for (const auto& [id, weapon] : User().WeaponInven()) {
        const auto found = std::ranges::find_if(nowList, [&](const BoxGoods& goods) {
            return goods.type == static_cast<int>(REWARD_TYPE::ARMS) && goods.value == weapon->Idx();
        });
        // The inventory already includes the new copies. With 3 held and 3 from this box, 0 are
        // left and the weapon does not count as known at level 1; with 2 from this box, 1 is left
        // and it does. A level above 1 proves earlier ownership even with 0 left.
        const int copies = weapon->Count() - (found == nowList.end() ? 0 : found->count);
        if (found == nowList.end() || copies > 0 || weapon->Level() > 1) known.insert(gradeOf(weapon->Idx()));
    }
    for (BoxGoods& goods : nowList) {
        const int grade = goods.type == static_cast<int>(REWARD_TYPE::ARMS) ? gradeOf(goods.value) : 0;
        // The insertion succeeds once per grade, so of two new weapons of one grade the first in
        // the list is marked. Lower grades fail the test before it and are not inserted.
        goods.isFirst =
            App::Enum::PlainGrade(grade) >= App::Enum::WEAPON_GRADE::Legendary && known.insert(grade).second;
    }
}

// Each of the goods has a row, so that none comes back in the place of another while they jump out.
void BoxOpenPanel::SetRows() {
    // Rows are added until there are enough and none are removed here: with 4 present and 7 goods,
    // 3 are made.
    const Template pattern = Template::Find("UI/Shop/OpenBoxGoodsItem");
    while (wrap->GetNode()->ChildCount() < std::ssize(nowList)) pattern.Instantiate(wrap->GetNode());
    // The handler and the range are set before the rows are laid out, since the handler is what
    // gives a row its goods.
    wrap->onInitializeItem = On(this, &BoxOpenPanel::OnInitializeItem);
    wrap->SetMinMaxIndex(static_cast<int>(nowList.size()));
    wrap->ResetClipping(true);
    wrap->SortBasedOnScrollMovement();
    MakeRoom(0);
}

// No card is cut off: a handful stands still in the middle, and more move on by whole cards once the stage is full.
void BoxOpenPanel::MakeRoom(int newest) {
    const int count = static_cast<int>(nowList.size());
    // Four goods are moved in by (6 - 4) / 2 = 1 cell. With ten, the cards 0 to 5 move nothing,
    // and card 7 shifts the row by 5 - 7 = -2 cells.
    const float cells = count < ROWS_IN_VIEW ? static_cast<float>(ROWS_IN_VIEW - count) / 2
                                             : static_cast<float>(std::min(ROWS_IN_VIEW - 1 - newest, 0));
    wrap->mRiviPos = wrap->cellWidth * (cells + 0.5f - wrap->mSpaceIdex);
    wrap->SetFocusToCenter(0, SPRING);
}

void BoxOpenPanel::OnInitializeItem(const Ref<Node>& row, int, int index) {
    if (index < std::ssize(nowList)) row->Get<OpenBoxGoodsItem>()->Init(nowList[index], IsBox());
    // A row stays hidden until its turn, even when the list is laid out again in the meantime.
    // Rows beyond the goods stay hidden too, as revealed does not exceed their number.
    row->SetActive(index < revealed);
}

bool BoxOpenPanel::IsBox() const {
    // The jar counts as a box without asking the table; any other id does if it has a DisplayType.
    return boxIdx == JAR || !Table::GenData().ArmsBoxDesc[boxIdx].DisplayType().empty();
}

void BoxOpenPanel::SetBox() {
    goodsContainer->SetLocalPosition(IsBox() ? OVER_BOX : WITHOUT_BOX);
    goodsContainer->SetLocalScale(Vec3::One() * (IsBox() ? 1 : SCALE_WITHOUT_BOX));
    jar->GetNode()->SetActive(boxIdx == JAR);
    if (boxIdx == JAR) jar->Play(0, "idle", true);

    const TBL::Data::CArmsBoxDesc box = Table::GenData().ArmsBoxDesc[boxIdx];
    // The steps above apply to the jar and to ids without a row too; the two box pictures need the
    // row.
    if (!box) return;
    const char* atlas = BoxPicture::AtlasOf(boxIdx, BoxPicture::THINGS);
    closedBox->SetSprite(atlas, box.IconSprite());
    openedBox->SetSprite(atlas, box.OpenIconSprite());
    for (const Ref<Sprite>& picture : {closedBox, openedBox}) picture->MakePixelPerfect();
}

void BoxOpenPanel::SetAsset() {
    // Without a shop row the panel shows the player's diamonds.
    const ASSET money = shopItem ? static_cast<ASSET>(shopItem.SellType()) : ASSET::DIAMOND;
    iconAsset->SetSpriteName(money == ASSET::PVP_COIN ? "icon_pcoin02" : Util::GetAssetTypeIconName(money));
    labelAsset->brief = money == ASSET::RED_KARMA || money == ASSET::BLUE_KARMA;
    labelAsset->SetAsset(money);
}

// Ends what was played before.
void BoxOpenPanel::Play(Routine next) {
    // One routine at a time may drive the nodes, so the old one ends before the next starts.
    scene.Stop();
    scene = Start(std::move(next));
}

Routine BoxOpenPanel::ActionGetCharacter() {
    buttonClose->SetActive(false);
    assetInfoGroup->SetActive(false);
    characterGroup->SetActive(true);
    buttonConfirmCharacter->SetActive(true);
    // Put back to its start while the hero comes in; it is played once the hero has arrived.
    characterWelcome->ResetToBeginning();

    const TBL::Data::CAni moves = Table::Reader().Ani[charIdx];
    character->Show(charIdx);
    const Ref<Figure>& figure = character->Body();
    if (charIdx >= BATTLE_PET::CHAR_INDEX_01 && charIdx <= BATTLE_PET::CHAR_INDEX_03) DressPet(*figure, charIdx);
    // The hero runs in a loop for as long as the container moves, then shows a skill once and
    // falls back to idling.
    figure->SetAnimation(moves.Run(), true);
    co_await Played(characterContainer);

    characterWelcome->Restart();
    figure->Play(0, moves.Skills(0), false);
    figure->Queue(0, moves.Idle(), true);
    party->Cheer();
    const Routine stay = ConfirmGetCharacter();
    co_await stay;
}

Routine BoxOpenPanel::ConfirmGetCharacter() {
    // Waited for within the scene, so a confirmation by hand that goes on to the box stops this
    // wait too.
    co_await Wait::Seconds(HERO_STAYS);
    OnClickButtonConfirmCharacter();
}

void BoxOpenPanel::OnClickButtonConfirmCharacter() {
    // Both the button and the timer lead here; whichever comes second finds charIdx at 0 and does
    // nothing.
    if (charIdx <= 0) return;
    charIdx = 0;
    buttonConfirmCharacter->SetActive(false);
    // With only a hero won there is nothing to open. Because charIdx is already 0, ClickCloseBtn
    // really closes the panel instead of coming back here.
    if (nowList.empty()) return ClickCloseBtn(nullptr);
    characterGroup->SetActive(false);
    Play(ActionBoxMotion());
}

Routine BoxOpenPanel::ActionBoxMotion() {
    buttonClose->SetActive(true);
    assetInfoGroup->SetActive(true);
    // The jar has no closed and open picture, and goods without a box have none either; for both
    // just the sound is played.
    if (IsBox() && boxIdx != JAR) {
        boxShadow->SetActive(true);
        closedBox->GetNode()->SetActive(true);
        // Each wait lasts as long as its tween, so the box arrives, sounds and turns before it is
        // swapped for the open one.
        co_await Played(closedBox->GetNode()->Get<MoveTween>());
        PlaySoundOf(closedBox->GetNode());
        co_await Played(closedBox->GetNode()->Get<TurnTween>());

        closedBox->GetNode()->SetActive(false);
        openedBox->GetNode()->SetActive(true);
        (ShinesSpecially(boxIdx) ? shining : normalShining)->SetActive(true);
        if (ShinesSpecially(boxIdx)) aniShining->Play("UI_shining_01");
        PlaySoundOf(GetNode());
        co_await Played(openedBox->GetNode()->Get<FadeTween>());
        boxTween->Restart();
    } else {
        PlaySoundOf(GetNode());
    }
    const Routine goods = RevealGoods();
    co_await goods;
}

Routine BoxOpenPanel::RevealGoods() {
    if (nowList.empty()) co_return;
    party->Cheer();
    const int count = static_cast<int>(nowList.size());
    while (revealed < count) {
        const Ref<OpenBoxGoodsItem> row = RowOf(revealed);
        // The row's old index goes in as the newest card, but revealed has already grown when
        // MakeRoom runs. If the rows are laid out again there, the new one counts as visible.
        MakeRoom(revealed++);
        // Waiting for each card brings them out one by one.
        co_await row->Reveal();
    }
    if (count > ROWS_IN_VIEW) wrap->ResetClipping(true);
    party->Dance();
    // Offered after the last card, so that a new purchase does not cut the reveal short.
    SetReBuyBtn();
}

// Rows can lie in another order than the goods, so the index is compared. Callers use the result
// unchecked and rely on SetRows having made a row for each of the goods.
Ref<OpenBoxGoodsItem> BoxOpenPanel::RowOf(int index) const {
    for (const Ref<Node>& row : wrap->GetNode()->ChildrenView())
        if (const auto goods = row->Get<OpenBoxGoodsItem>(); goods->Idx() == index) return goods;
    return nullptr;
}

Routine BoxOpenPanel::ActionJarMotions() {
    buttonClose->SetActive(true);
    assetInfoGroup->SetActive(false);
    boxShadow->SetActive(true);
    const int count = static_cast<int>(nowList.size());
    wrap->ResetClipping(true);
    MakeRoom(0);
    co_await Wait::Seconds(JAR_DREAMS);

    jar->Play(0, "item", false);
    PlaySoundOf(GetNode());
    // The prizes start 3 + 1.25 = 4.25 seconds after the routine did.
    co_await Wait::Seconds(JAR_LAUGHS);

    party->Cheer();
    // Nothing is awaited here, so all cards come out together, unlike in RevealGoods.
    for (int i = 0; i < count; ++i) RowOf(i)->Reveal();
    revealed = count;
    itemGroupScaleTween->Restart();
    co_await Played(itemGroupPositionTween);
    if (count > ROWS_IN_VIEW) wrap->ResetClipping(true);
    party->Dance();
}

// It sleeps and has hiccups by turns; once its prize is out, it plays with it.
void BoxOpenPanel::OnCompleteJarSkeletonAnimation() {
    const std::string_view ended = jar->AnimationName();
    if (ended == "idle") PlaySoundOf(jar->GetNode());
    // The idles are played as loops, and the end of a round brings on the other one. The end of
    // item_loop matches no case, so it simply goes on.
    if (ended == "idle" || ended == "idle2")
        jar->Play(0, ended == "idle" ? "idle2" : "idle", true);
    else if (ended == "item")
        jar->Play(0, "item_loop", true);
}

void BoxOpenPanel::SetReBuyBtn() {
    // Without a shop row, or when a hero was sold, the buttons stay hidden and there is no second
    // purchase.
    if (!shopItem || shopItem.Type() == App::Enum::WARE::HERO) return;
    const auto money = static_cast<ASSET>(shopItem.SellType());
    const int price = BoxPurchase::PriceOf(shopItem);
    const bool isAtLimit = BoxPurchase::IsSoldOut(shopItem);
    const bool isTooDear = User().Assets()[money]->Value() < BigInteger(price);

    labelCost->SetText(Text::Of(price, "n0"));
    iconCost->SetSpriteName(Util::GetAssetTypeIconName(money));
    buttonOpenCostGroup->SetActive(true);
    // Exactly one of the three shows, and the limit goes before the price. At a price of 100,
    // holding 99 shows the disabled button and holding 100 the open one.
    buttonLimit->SetActive(isAtLimit);
    buttonDisabled->SetActive(!isAtLimit && isTooDear);
    buttonOpen->SetActive(!isAtLimit && !isTooDear);
}

void BoxOpenPanel::BuyBox() {
    // The shop row is copied into the callback, because the panel may be gone when the answer
    // comes.
    App::UI::UIApiList::ShopBuyBox(shopItem.Index(), [self = Lease(this), row = shopItem](const auto& reply) {
        if (!reply) return;
        // The rewards need a living panel, but the other screens are refreshed without one. A
        // missing reply changes nothing.
        if (self && !reply->rewardList.empty()) self->ShowBought(reply->rewardList);
        BoxPurchase::RefreshScreens(row);
    });
}

void BoxOpenPanel::ShowBought(const App::Net::RewardList& rewards) {
    // The box and its shop row stay as they were, so the same opening plays again with the new
    // rewards.
    SetData(rewards);
    if (coinTween) coinTween->Play("UI_Cost_bar");
}
