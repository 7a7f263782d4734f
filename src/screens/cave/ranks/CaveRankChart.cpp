/*
 * Fills one line of the rewards chart from a table row: the places as text, the frame icon, and
 * the box with its amount, where a row without a known box shows no box icon and x0.
 */
#include "screens/cave/ranks/CaveRankChart.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmsBoxDesc.h"

DESCRIBE(CaveRankChart) {
    FIELD(frame, box, ranks, amount);
}

namespace {

void ShowIcon(const Ref<Sprite>& sprite, const std::string& icon) {
    sprite->GetNode()->SetActive(!icon.empty());
    if (!icon.empty()) sprite->SetSpriteName(icon);
}

}  // namespace

void CaveRankChart::Init(TBL::Data::CCaveRank row) {
    const auto desc = Table::GenData().ArmsBoxDesc[row.RewardBoxID()];
    ranks->SetText(row.ShowText());
    amount->SetText(Text::Format("x{0:n0}", desc ? row.RewardRate() : 0));
    // A "0" in the table means no frame, so it becomes an empty name, which ShowIcon hides.
    ShowIcon(frame, row.FrameIcon() == "0" ? "" : row.FrameIcon());
    ShowIcon(box, desc ? desc.SmallIconSprite() : "");
}
