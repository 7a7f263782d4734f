#pragma once

#include <memory>
#include <string>
#include <unordered_map>

#include "core/enums/TABLE_LOAD.h"
#include "engine/scene/Routine.h"
#include "tables/Tables.h"
#include "tables/lookups/Quest.h"

namespace Table {

// The design-data store: fetches the table set that the settings name, keeps it in a cache on the device, and holds
// its maps. It also turns rows into prices. To read rows only, "tables/Tables.h" is enough.
class Manager {
public:
    static Manager& Inst();

    Manager();
    ~Manager();

    // The whole load. It does nothing before its first step and always ends in END or FAIL.
    Routine Init();
    // Takes a set that is already decoded (ReadTableSet) and goes straight to END. Throws when it is not whole.
    void Use(const TBL::Version& version);

    App::Enum::TABLE_LOAD State() const { return state; }
    bool CouldSave() const { return couldSave; }  // false: a load has failed because the device would not keep it
    // Both throw NullError before END.
    const TBL::Reader& Reader() const;
    const GenerateData& GenData() const;

    // The unverified FlatBuffers bytes of the table file at a path.
    static std::string ReadTBL(const std::string& path);
    static std::string MD5Hash(std::string_view text);
    // Deletes the files of a cache folder that the set does not name. Failures are ignored.
    static void removeUnusedTbl(const std::string& folder, const TBL::Version& version);

    // What the next step from `level` costs; -1 when there is none. Unknown skills and levels throw.
    BigInteger GetActiveUpCost(int idx, int level) const;
    BigInteger GetPassiveUpCost(int idx, int level) const;
    int GetPassiveUpTransSeal(int idx, int level) const;
    BigInteger GetStandbyUpCost(int idx, int level) const;

    // The price and the seals of a grade; -1 when there is no such grade.
    BigInteger GetGradeCost(int grade) const;
    int GetOverGradeCost(int grade) const;

    // The series of the table QuestRef; an unknown level throws. The records are kept and stay where they are.
    const Ganerate::Quest::Item& GetQuestRef(int lvl);
    const BigInteger& GetNeedCharLvlUpCost(int lvl) { return GetQuestRef(lvl).lvlUpCost; }
    const BigInteger& GetNeedHelperLvlUpCost(int lvl) { return GetQuestRef(lvl).questCost; }
    BigInteger GetQuestReward(int lvl) const;
    double GetQuestCoolTime(int lvl) const;

    TBL::Data::CCharacter GetCharacterInfo(int idx) const;
    TBL::Data::CHelper GetHelperInfo(int idx) const;
    TBL::Data::CActive GetSkillInfo(int idx) const;

private:
    App::Enum::TABLE_LOAD state = App::Enum::TABLE_LOAD::INIT;
    bool couldSave = true;
    std::unique_ptr<const TBL::Reader> reader;
    std::unique_ptr<const GenerateData> genData;
    std::unordered_map<int, Ganerate::Quest::Item> questRef;
};

}  // namespace Table
