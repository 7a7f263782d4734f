/*
 * Fills a fixed set of entries with texts, opens and closes the container that holds them, and
 * reports each choice to one handler. Init connects the buttons and stores the handler, so it
 * comes before the first click. A click on an entry is turned from its button into a place in
 * `items`, which then becomes the selected text, the mark and the reported number.
 */
#include "ui/widgets/DropDownMenu.h"

#include "engine/draw/Label.h"
#include "engine/motion/tween/Tween.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Touch.h"

DESCRIBE_RECORD(DropDownMenu::Item) {
    FIELD(selected, button, label);
}

DESCRIBE(DropDownMenu) {
    FIELD(items, listContainer, buttonOpen, labelSelected, selected, isOpen);
}

const std::string& DropDownMenu::Item::MenuText() const {
    return label->GetText();
}

void DropDownMenu::Init(const std::vector<std::string>& texts, Handler<int> onChoice) {
    for (size_t place = 0; place < items.size(); ++place) {
        items[place].label->SetText(texts.at(place));
        items[place].button->onClick.Add(On(this, &DropDownMenu::ClickItem));
    }
    ShowMarks();
    callback = std::move(onChoice);
    Open(isOpen);
    buttonOpen->onClick.Add(On(this, &DropDownMenu::OnClickButtonOpen));
}

void DropDownMenu::Open(bool open) {
    isOpen = open;
    const std::vector<Ref<Tween>> openTweens = listContainer->GetAll<Tween>();
    // While closing with tweens, the container stays active, as it would otherwise vanish before
    // they have played; their end hides it.
    if (open || openTweens.empty()) listContainer->SetActive(open);
    for (const Ref<Tween>& tween : openTweens) {
        // Drops the hiding left from an earlier close, which would hide a list that was opened
        // again meanwhile.
        tween->onFinished.Clear();
        if (!open) tween->onFinished.Add(this, [this] { listContainer->SetActive(false); });
        tween->Play(open);
    }
}

void DropDownMenu::OnClickButtonOpen() {
    Touch::Rest();  // the second click of a double click would close it
    Open(!isOpen);
}

void DropDownMenu::ClickItem(const Ref<Node>& clicked) {
    const auto item = std::ranges::find(items, clicked->Get<Button>(), &Item::button);
    OnClickButtonItem(static_cast<int>(item - items.begin()));
}

void DropDownMenu::OnClickButtonItem(int choice) {
    labelSelected->SetText(items.at(choice).MenuText());
    selected = choice;
    ShowMarks();
    // The handler may destroy this menu, and OnDestroy empties `callback`; the copy outlives that.
    const Handler<int> tell = callback;
    tell(choice);
}

void DropDownMenu::ShowMarks() {
    for (int place = 0; place < std::ssize(items); ++place) items[place].selected->SetActive(place == selected);
}
