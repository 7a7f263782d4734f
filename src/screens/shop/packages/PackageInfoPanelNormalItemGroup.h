#pragma once

#include "core/enums/REWARD_TYPE.h"
#include "core/enums/ShopItemType.h"
#include "engine/scene/Node.h"
#include "tables/rows/CArmsBox.h"
#include "tables/rows/CArmsBoxDesc.h"
#include "tables/rows/CBilling.h"

class Label;
class Sprite;
class TableLayout;

// A package in detail: its chest, or its hero or costume with a large picture, and beside it all else that is in it.
class PackageInfoPanelNormalItemGroup : public Component {
    COMPONENT(PackageInfoPanelNormalItemGroup, Component)
    using ShopItemType = App::Enum::ShopItemType;
    using CArmsBox = TBL::Data::CArmsBox;

    // The things that a package is bought for.
    struct MainItemGroup {
        RECORD(MainItemGroup)
        void SetActive(bool shown) const { go->SetActive(shown); }
        bool IsActive() const { return go->IsActive(); }
        // One row of a package of weapons, or the chest of any other.
        void SetData(const CArmsBox& row, ShopItemType kind) const;
        // The first weapon of a package that has only one row.
        void SetData(const TBL::Data::CBilling& billing) const;

        Ref<Node> go;
        Ref<Sprite> image, weaponIcon;
        Ref<Label> labelTitle, labelAmount;

    private:
        void DisplayWeaponImages(int weapon) const;
        void DisplayShopImages(App::Enum::REWARD_TYPE type) const;
        void ShowChest(const CArmsBox& row) const;
    };

    // A slot for one of the other things.
    struct ItemGroup {
        RECORD(ItemGroup)
        void SetActive(bool shown) const { go->SetActive(shown); }
        bool IsActive() const { return go->IsActive(); }
        void SetLineObj(bool shown) const;
        // `isTotal` shows how many there are in all.
        void SetData(const CArmsBox& row, bool isTotal) const;

        Ref<Node> go, lineObj;
        Ref<Sprite> image, iconHoly;
        Ref<Label> labelTitle, labelAmount;

    private:
        void ShowWeapon(int weapon) const;
    };

    struct CharacterItem {
        RECORD(CharacterItem)
        void SetActive(bool shown) const;
        bool IsActive() const { return go->IsActive(); }
        // A hero, or with CostumePack a costume.
        void SetData(ShopItemType kind, int id) const;

        Ref<Node> go;
        Ref<TableLayout> descTable;
        Ref<Sprite> image, shadowImage;
        Ref<Label> labelName, labelDesc;
    };

    // The EventID of the chest, whose own contents can be looked up; -1 without one.
    int Init(const TBL::Data::CBilling& billing, ShopItemType kind);
    // Hides what an opening may leave behind.
    void Reset();
    bool HasCharacter() const;

    const Ref<Sprite>& CharacterImage() const { return characterImage; }
    const CharacterItem& NormalPackageCharacterItem() const { return characterItem; }

private:
    void ShowWeapons(const TBL::Data::CBilling& billing);
    void TakeCharacter(std::vector<CArmsBox>& rows);
    int TakeChest(std::vector<CArmsBox>& rows);
    void ShowRest(const std::vector<CArmsBox>& rows);
    void Arrange();
    size_t ShownItems() const;

    Ref<TableLayout> mainTable, table1, table2;
    Ref<Node> lineGroup;
    std::vector<MainItemGroup> mainItem;
    CharacterItem characterItem;
    std::vector<ItemGroup> items;
    Ref<Sprite> characterImage;
};
