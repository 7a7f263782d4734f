/*
 * Shows one character either as a result, with an amount that counts up, or as a seat in a party
 * list. The two Init methods switch the same nodes on and off, so a reused item changes form
 * without leftovers. A result stands at zero until PlayAnimation starts the count, which OnFrame
 * then carries to the full amount.
 */
#include "screens/ranks/ResultRankItem.h"

#include "engine/base/Time.h"
#include "engine/draw/Label.h"
#include "engine/widgets/Progress.h"
#include "screens/party/HeroFaces.h"
#include "tables/Tables.h"
#include "tables/rows/CCharacter.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"

DESCRIBE_RECORD(ResultRankItem::CharacterWideImage) {
    FIELD(go, charImage, charImageBackground, labelName);
}

DESCRIBE(ResultRankItem) {
    FIELD(characterObj, characterWideImage, gradeInfoGroup, mvpMark, charImage, charImageBackground, labelLevel,
          labelName, labelAmount, sliderProgress, isBrief);
    OPTIONAL_FIELD(emptyObj);
}

namespace {

constexpr float COUNT_SECONDS = 2;

std::string NameOf(int charIdx) {
    const auto row = Table::Reader().Character.Find(charIdx);
    // An index without a row in the table is an error, so callers must sort out free seats first.
    return row ? row.Name() : throw GameError(Text::Format("idx:{0}. not_existed_character_data", charIdx));
}

void ShowFace(Sprite& face, Sprite& ground, int charIdx) {
    const std::string icon = HeroFaces::IconOf(charIdx);
    HeroFaces::ShowLarge(face, icon);
    HeroFaces::ShowGround(ground, icon);
}

}  // namespace

void ResultRankItem::Init(int charIdx, int rank, const BigInteger& amount, const BigInteger& total) {
    if (emptyObj) emptyObj->SetActive(false);
    characterWideImage.go->SetActive(false);
    characterObj->SetActive(true);
    gradeInfoGroup->SetActive(true);
    // The first place alone is not enough: in a party where nobody did anything, no one gets the
    // mark.
    mvpMark->SetActive(rank == 1 && !amount.IsZero());
    ShowFace(*charImage, *charImageBackground, charIdx);
    labelLevel->SetText(Text::Of(Global::UI::Data().Unit()[charIdx]->Grade()));
    labelName->SetText(NameOf(charIdx));

    // Rounded down like the steps of the count, so that the last step shows a whole number too.
    charAmount = amount.Floor();
    totalAmount = total;
    isCounting = false;
    UpdateValue(0);
}

void ResultRankItem::Init(int charIdx, std::optional<int> charLevel) {
    mvpMark->SetActive(false);
    characterObj->SetActive(false);
    if (emptyObj) emptyObj->SetActive(charIdx == 0);
    characterWideImage.go->SetActive(charIdx != 0);
    gradeInfoGroup->SetActive(charIdx != 0 && charLevel);
    isCounting = false;
    // A free seat has no character, and the lookups below would fail for it.
    if (charIdx == 0) return;

    ShowFace(*characterWideImage.charImage, *characterWideImage.charImageBackground, charIdx);
    characterWideImage.labelName->SetText(NameOf(charIdx));
    labelLevel->SetText(Text::Of(charLevel.value_or(0)));
}

void ResultRankItem::PlayAnimation() {
    countedSeconds = 0;
    isCounting = true;
}

void ResultRankItem::OnFrame() {
    if (!isCounting) return;
    countedSeconds += Time::Delta();
    isCounting = countedSeconds < COUNT_SECONDS;
    // Half a second into the two, an amount of 1000 shows 250. The last frame writes the stored
    // amount itself, so neither a long frame nor rounding can miss the end.
    UpdateValue(isCounting ? (charAmount * BigInteger(countedSeconds / COUNT_SECONDS)).Floor() : charAmount);
}

void ResultRankItem::UpdateValue(const BigInteger& value) {
    labelAmount->SetText(isBrief ? value.ToDisplay(false, true) : value.ToString("n0"));
    // A total of zero would divide by zero, so the bar stays empty then.
    sliderProgress->SetValue(totalAmount.IsZero() ? 0 : static_cast<float>(value.ToDouble() / totalAmount.ToDouble()));
}
