/*
 * Wraps a message into rows and adds their width to the previous row's total, so rows must be
 * filled in list order.
 */
#include "ui/views/ZYUIChatRow.h"

void ZYUIChatRow::SetData(const Ref<Message>& message, const ZYUIChatRow* prevRow) {
    SetMsg(message->msg);
    item = message;
    // Counts the rows that SetMsg has just made: two give 2 * 24 + 36 = 84.
    width = CurrentRowWidth();
    totalWdith = (prevRow ? prevRow->totalWdith : 0) + width;
}

void ZYUIChatRow::SetMsg(const std::string& text) {
    constexpr App::UI::LetterWeights WEIGHTS{19, 14};
    rows = WEIGHTS.Wrap(text, 41);
}
