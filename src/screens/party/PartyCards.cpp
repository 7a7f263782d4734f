/*
 * Fills an editor's tray with pooled cards, one per frame, so that a long list does not hold up a
 * single frame.
 */
#include "screens/party/PartyCards.h"

#include "core/enums/BATTLE_PET.h"
#include "core/pools/SimplePool.h"
#include "engine/base/Text.h"
#include "engine/content/Template.h"
#include "engine/draw/DrawPanel.h"
#include "engine/motion/tween/Tween.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/ScrollView.h"
#include "screens/party/CharacterPartyListItem.h"
#include "tables/Tables.h"
#include "tables/rows/CCharacter.h"

void PartyCards::Deal(Component& editor, const Tray& tray, SetUp setUp) {
    // The old routine must stop first, or it would go on adding cards to the list emptied below.
    making.Stop();
    for (const auto& card : std::exchange(cards, {}))
        if (card) Core::SimplePool::Despawn(card->GetNode());
    // Held at their start while the cards are made; MakeAll restarts them at the end.
    for (const Ref<Tween>& tween : tray.group->GetAll<Tween>()) {
        tween->SetEnabled(false);
        tween->ResetToBeginning();
    }
    making = editor.Start(MakeAll(tray, std::move(setUp)));
}

// The tray and `setUp` are taken by value because the routine runs on after Deal has returned.
Routine PartyCards::MakeAll(Tray tray, SetUp setUp) {
    const Ref<Node> parent = tray.grid->GetNode();
    for (const int hero : Table::Reader().Character.Keys()) {
        if (Table::Reader().Character[hero].UnitType() == App::Enum::BATTLE_PET::UNIT_TYPE) continue;
        const Ref<Node> node = Core::SimplePool::Spawn(Template::Find(CharacterPartyListItem::TEMPLATE), parent);
        node->SetName(Text::Of(hero));
        const auto card = cards.emplace_back(node->Get<CharacterPartyListItem>());
        card->ClearDelegates();
        setUp(*card, hero, *parent->GetAbove<DrawPanel>());
        co_await Wait::Frame();
    }
    // The layout waits for the last card, so the grid is arranged once.
    tray.grid->Reposition();
    tray.view->ResetPosition();
    for (const Ref<Tween>& tween : tray.group->GetAll<Tween>()) tween->Restart();
}
