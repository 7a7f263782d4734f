/*
 * Shows a unit in whichever of the three picture fields are bound, and beside it the words on how
 * that unit can be had. SetLabel can also be called alone, to change the text and leave the
 * pictures.
 */
#include "screens/heroes/CharConditionGroup.h"

#include "engine/draw/Label.h"
#include "screens/heroes/UnitFigure.h"
#include "screens/party/HeroFaces.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"

DESCRIBE(CharConditionGroup) {
    FIELD(labelCondition);
    OPTIONAL_FIELD(characterImage, characterFigure, characterSmallImage);
}

void CharConditionGroup::SetData(int idx, std::string_view format) {
    const std::string icon = HeroFaces::IconOf(idx);
    if (characterImage) HeroFaces::ShowLarge(*characterImage, icon);
    if (characterFigure) characterFigure->Show(idx);
    if (characterSmallImage) HeroFaces::ShowCommon(*characterSmallImage, icon);
    SetLabel(idx, format);
}

void CharConditionGroup::SetLabel(int idx, std::string_view format) {
    const App::UI::Unit::Description& desc = Global::UI::Data().Unit()[idx]->Desc();
    // An empty format takes the text from HowToJoin; any other gets the plain UI_SaleCondition in
    // place of {0}.
    labelCondition->SetText(format.empty() ? desc.HowToJoin() : Text::Format(format, desc.UI_SaleCondition));
}
