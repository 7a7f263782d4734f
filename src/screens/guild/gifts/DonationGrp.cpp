/*
 * Runs the guild page where a character's weapons are listed for donation and the day's points are
 * shown against their limit. The state that matters is nowCharIdx: it decides which weapons are
 * listed and which face is marked, so Init settles it before filling either. A tapped weapon opens
 * the popup, and while that is open the second bar can show a preview on top of today's points.
 * SetData, ResetWeaponList and the closing popup each set that preview back to nothing.
 */
#include "screens/guild/gifts/DonationGrp.h"

#include "core/settings/GameOption.h"
#include "engine/audio/Audio.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/user/User.h"
#include "screens/guild/GuildPanel.h"
#include "screens/guild/gifts/DonationDetailGrp.h"
#include "screens/guild/gifts/GuildDonationGroup.h"
#include "screens/party/CharacterThumbnailItem.h"
#include "screens/weapons/list/WeaponList.h"
#include "tables/Tables.h"
#include "tables/rows/CGuildGold.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/widgets/Rows.h"
#include "ui/widgets/ZYUIPartclePlay.h"

DESCRIBE(DonationGrp) {
    FIELD(characterThumbnailGrid, topBar, maskBtn, GOEffectGrp, GOBar01, GOBar02, LBDonationNum, labelMore, weaponList);
    FIELD(donationDetailGrp, grades, nothingToGive);
    METHOD(PlayEffect);
}
DESCRIBE_RECORD(DonationGrp::GiftGrade) {
    FIELD(points, gold, stones);
}

using App::Enum::UI_PANEL;

void DonationGrp::Init() {
    // Zero means that no character has been picked yet; a later Init keeps the choice already
    // made.
    if (nowCharIdx == 0) nowCharIdx = Table::ConstInt("Init_Character_ID");
    App::UI::Data::SaveDonationNotifyDate();
    SetData();
    SetGradePoint();
    SetCharacterThumbnails();
}

void DonationGrp::SetData() {
    SetWeaponList();
    SetDonationInfo();
    SetDonationProgress2(0);
}

void DonationGrp::SetWeaponList() {
    weaponList->Init(nowCharIdx, On(this, &Self::OnClickWeaponListItem));
    nothingToGive->SetActive(weaponList->IsEmpty());
}

// The day's limit counts as 1: with a limit of 120, 30 points give 0.25.
static float ShareOfDay(int points) {
    return static_cast<float>(points) / Table::Const("WeaponDonation");
}

void DonationGrp::SetDonationInfo() {
    constexpr Color OPEN = Color::Bytes(5, 191, 255), FULL = Color::Bytes(118, 50, 218);
    const int today = Global::Data::User().GetTodayArmsDonationCount();
    GOBar01->SetFill(ShareOfDay(today));
    GOBar01->tint = ShareOfDay(today) < 1 ? OPEN : FULL;
    LBDonationNum->SetText(Text::Format("{0} {1}/{2}{3}", Util::UIText("UI_GUILD_166"), today,
                                        Table::ConstInt("WeaponDonation"), Util::UIText("UI_GUILD_167")));
}

// The second bar also starts from zero, so it needs today's points plus the chosen ones: with a
// limit of 100, 30 given and 20 chosen, it fills to 0.5 while the first bar stays at 0.3.
void DonationGrp::SetDonationProgress2(int addPoint) {
    GOBar02->SetFill(addPoint > 0 ? ShareOfDay(Global::Data::User().GetTodayArmsDonationCount() + addPoint) : 0);
    labelMore->SetText(addPoint > 0 ? Text::Format("+{0}", addPoint) : "");
}

void DonationGrp::SetGradePoint() {
    constexpr int FIRST_GRADE = 6;  // of the rows of GuildGold
    for (int i = 0; i < std::ssize(grades); ++i) {
        const auto row = Table::Reader().GuildGold.Find(FIRST_GRADE + i);
        // grades[0] takes row 6, grades[1] row 7 and so on; a missing row leaves its labels as
        // they were.
        if (!row) continue;
        grades[i].points->SetText(BigInteger(row.GuildGoldValue()).ToDisplay());
        grades[i].gold->SetText(BigInteger(row.GuildGoldValue()).ToDisplay());
        grades[i].stones->SetText(BigInteger(row.StoneValue()).ToDisplay());
    }
}

void DonationGrp::SetCharacterThumbnails() {
    const std::vector<int> units = CharacterThumbnailItem::Everybody();
    characterThumbnailItems =
        Rows<CharacterThumbnailItem>(characterThumbnailGrid, Template::Find("UI/Guild/Giver"), units.size());
    for (size_t i = 0; i < units.size(); ++i) {
        characterThumbnailItems[i]->Init(units[i], On(this, &Self::OnClickCharListItem));
        characterThumbnailItems[i]->SetSelected(units[i] == nowCharIdx);
    }
}

void DonationGrp::OnClickCharListItem(int charIdx) {
    if (charIdx == nowCharIdx) return;
    // SetWeaponList reads nowCharIdx, so this has to change first. The popup opened from the
    // former character's list is closed before the new list appears.
    nowCharIdx = charIdx;
    ResetWeaponList();
    SetWeaponList();
    for (const auto& face : characterThumbnailItems) face->SetSelected(face->Idx() == charIdx);
}

void DonationGrp::OnClickWeaponListItem(int weaponIdx) {
    Global::UI::Panel().ShowPanel(GuildDonationGroup::Opening{Ref(this), weaponIdx});
}

void DonationGrp::ResetWeaponList() {
    Global::UI::Panel().End(UI_PANEL::GUILD_DONATION_PANEL);
    // Cleared here too, so that the bar is right even when no popup was open.
    SetDonationProgress2(0);
}

// The guild's bar lies before the open popup, but behind messages.
void DonationGrp::TopBarSortOrder(bool isVal) {
    constexpr int BEHIND = 1, BEFORE = 30;
    topBar->depth = isVal ? BEFORE : BEHIND;
    // The mask keeps one step above the bar, at 31 or at 2.
    maskBtn->depth = topBar->depth + 1;
}

void DonationGrp::OnGiven() {
    SetData();
    Hub().SetAsset();
    Hub().SetDonationNotify();
    // The method is called by its name, so PlayEffect has to stay registered with METHOD above.
    CallLater("PlayEffect", 0.5f);
}

void DonationGrp::PlayEffect() {
    if (!effect) effect = Make<ZYUIPartclePlay>(GOEffectGrp, "Effects/UI/eff_Donation");
    effect->Play();
    GameOption::PlayEffect(Audio::Clip("Sound/quest_done"));
}
