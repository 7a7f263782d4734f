#pragma once

#include "core/enums/GAME_MODE.h"
#include "core/numbers/BigInteger.h"
#include "engine/base/OrderedMap.h"
#include "engine/scene/Node.h"

class ResultRankItem;

// Who did how much in a finished run, the best first, as far as there are slots: damage against a boss, monsters sent
// home or the way through a cave. The result screens hand over what their mode has counted.
class DamageRankContainer : public Component {
    COMPONENT(DamageRankContainer, Component)

    void SetData(App::Enum::GAME_MODE mode, const OrderedMap<int, BigInteger>& amounts);  // by character
    void Release();
    // Counts that place up from nothing; the screen's animation calls for one after the other.
    void PlayAnimation(int place);

    const BigInteger& TotalDamage() const { return total; }

private:
    std::vector<Ref<Node>> itemSlots;
    std::vector<Ref<ResultRankItem>> rankItems;
    BigInteger total;
};
