#include "practice/outside/Dialog.h"

#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "engine/draw/UIRoot.h"
#include "engine/widgets/Button.h"
#include "tables/texts/UIText.h"

namespace Practice::Dialog {
namespace {

// The dialogs outlive scenes, so each has a root and a camera of its own.
Ref<Node> Open(const char* path) {
    const Ref<Node> root = UIRoot::Create();
    root->SetName("Outside");
    root->persistent = true;
    Instantiate(path, root);
    return root;
}

void Write(const Ref<Node>& below, const char* label, const std::string& text) {
    below->FindBelow(label)->Get<Label>()->SetText(text);
}

void CloseOnClick(const Ref<Node>& dialog, const Ref<Node>& button, Action then) {
    button->Get<Button>()->onClick.Add([open = Lease<Node>(dialog), then] {
        if (!open) return;
        then();
        Close(open);
    });
}

}  // namespace

Ref<Node> Ask(const std::string& title, const std::string& text, const std::vector<Choice>& choices) {
    const Ref<Node> dialog = Open("UI/Outside/OutsideDialog");
    Write(dialog, "Title", Util::UIText(title));
    SetText(dialog, Util::UIText(text));
    for (const Choice& choice : choices) {
        const bool isUsual = &choice == &choices.front();
        const Ref<Node> button =
            Instantiate(isUsual ? "UI/Outside/UsualChoice" : "UI/Outside/OtherChoice", dialog->FindBelow("Choices"));
        button->SetName(choice.name);
        Write(button, "Caption", Util::UIText(choice.label));
        CloseOnClick(dialog, button, choice.chosen);
    }
    return dialog;
}

Ref<Node> PlayVideo(Action closed) {
    const Ref<Node> dialog = Open("UI/Outside/OutsideVideo");
    CloseOnClick(dialog, dialog->FindBelow("Close"), std::move(closed));
    return dialog;
}

Ref<Node> Notify(const std::string& title, const std::string& text) {
    const Ref<Node> slip = Open("UI/Outside/OutsideNotice");
    Write(slip, "Title", title);
    SetText(slip, text);
    return slip;
}

void SetText(const Ref<Node>& dialog, const std::string& text) {
    Write(dialog, "Text", text);
}

void Close(const Lease<Node>& dialog) {
    if (dialog) dialog->Destroy();
}

}  // namespace Practice::Dialog
