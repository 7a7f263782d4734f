#pragma once

#include "core/numbers/BigInteger.h"
#include "engine/scene/Node.h"

class Label;
class Progress;
class Sprite;

// A character of a finished run: what they did counts up, with a bar for their share of the whole party's. In the lists
// of parties it shows them with their name alone.
class ResultRankItem : public Component {
    COMPONENT(ResultRankItem, Component)

    void Init(int charIdx, int rank, const BigInteger& amount, const BigInteger& total);
    // In a list of parties; 0 is a free seat. Without a level none is shown.
    void Init(int charIdx, std::optional<int> charLevel);

    void PlayAnimation();

private:
    struct CharacterWideImage {
        RECORD(CharacterWideImage)
        Ref<Node> go;
        Ref<Sprite> charImage, charImageBackground;
        Ref<Label> labelName;
    };

    void OnFrame() override;
    void OnDisable() override { isCounting = false; }
    void UpdateValue(const BigInteger& value);

    Ref<Node> characterObj, emptyObj, gradeInfoGroup, mvpMark;
    CharacterWideImage characterWideImage;
    Ref<Sprite> charImage, charImageBackground;
    Ref<Label> labelLevel, labelName, labelAmount;
    Ref<Progress> sliderProgress;
    bool isBrief = false;  // large amounts in their short form

    BigInteger charAmount, totalAmount;
    float countedSeconds = 0;
    bool isCounting = false;
};
