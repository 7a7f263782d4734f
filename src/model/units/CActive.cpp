/*
 * Ties a unit's skill record to its table row and to a pooled hit, which Init fills and CleanUp
 * returns. Init must come first, as Idx and Level read the record.
 */
#include "model/units/CActive.h"

#include "model/units/GiveBack.h"
#include "tables/Tables.h"

namespace App::Data {
namespace {

TBL::Data::CActive RowOf(int charIdx, int seqNo) {
    if (const auto* rows = Table::GenData().Active.Find(charIdx))
        for (const auto row : *rows)
            if (row.SeqNo() == seqNo) return row;
    throw GameError(Text::Format("idx:{0}, skill:{1}. ex:__not_existed_skill", charIdx, seqNo));
}

}  // namespace

void CActive::Init(int charIdx, Ref<Net::Skill> record) {
    iBase = std::move(record);
    Desc = RowOf(charIdx, iBase->idx);
    ParamIdx = 0;
    // A second Init without CleanUp refills the hit already held instead of drawing another.
    if (!apply) apply = Global::Pool::ApplySkill().GetObject();
    apply->Init(Desc, this);
}

void CActive::CleanUp() {
    GiveBack(apply);
    iBase = nullptr;
    LoopCnt = mythSkillIdx = 0;
    Distance = 0;
    Tag = nullptr;
}

void CActive::SetLevel(int level) {
    if (iBase) iBase->level = level;
}

}  // namespace App::Data
