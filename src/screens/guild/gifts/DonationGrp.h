#pragma once

#include "screens/guild/GuildPage.h"

class CharacterThumbnailItem;
class DonationDetailGrp;
class Label;
class Sprite;
class WeaponList;
class ZYUIPartclePlay;

// Weapons that the player has too many of: the guild gets gold for them, the player stones. Each day has its limit.
class DonationGrp : public GuildPage {
    COMPONENT(DonationGrp, GuildPage)

    void Init() override;
    void Refresh() override { SetDonationInfo(); }
    void Leave() override { ResetWeaponList(); }
    int NowIdx() const override { return nowCharIdx; }

    void OnClickWeaponListItem(int weaponIdx);  // opens the gift

    // For the gift that is being chosen.
    void SetDonationProgress2(int addPoint);  // so many points more, on the day's bar
    void TopBarSortOrder(bool isVal);         // the bar stands in front of the popup
    void ResetWeaponList();
    void OnGiven();

private:
    struct GiftGrade {
        RECORD(GiftGrade)
        Ref<Label> points, gold, stones;
    };

    void SetData();
    void SetDonationInfo();
    void SetGradePoint();
    void SetCharacterThumbnails();
    void SetWeaponList();
    void OnClickCharListItem(int charIdx);
    void PlayEffect();

    Ref<Node> characterThumbnailGrid, topBar, maskBtn, GOEffectGrp, nothingToGive;
    Ref<Sprite> GOBar01, GOBar02;  // given today; and with what is being chosen
    Ref<Label> LBDonationNum, labelMore;
    Ref<WeaponList> weaponList;
    Ref<DonationDetailGrp> donationDetailGrp;
    std::vector<GiftGrade> grades;

    int nowCharIdx = 0;
    std::vector<Ref<CharacterThumbnailItem>> characterThumbnailItems;
    Ref<ZYUIPartclePlay> effect;
};
