/*
 * Keeps a list of ints in one Prefs string, joined with '|', so that {5, 12} is stored as 5|12.
 * Each change to a single id reads the whole list, edits that copy and writes it back with a save.
 */
#include "platform/NotificationIdHandler.h"

#include <algorithm>
#include <limits>

#include "engine/base/Dice.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/system/Prefs.h"

namespace NotificationIdHandler {

std::vector<int> GetScheduledNotificaions() {
    std::vector<int> list;
    for (const std::string& part : Text::Split(Prefs::GetString(PreferenceKey), '|'))
        if (const std::optional<int> id = TryParseInt(part)) list.push_back(*id);
    return list;
}

void SetScheduledNotificaions(const std::vector<int>& list) {
    std::vector<std::string> parts;
    for (const int id : list) parts.push_back(std::to_string(id));
    Prefs::SetString(PreferenceKey, Text::Join(parts, "|"));
    Prefs::Save();
}

void AddScheduledNotificaion(int id) {
    std::vector<int> list = GetScheduledNotificaions();
    list.push_back(id);
    SetScheduledNotificaions(list);
}

void RemoveScheduledNotificaion(int id) {
    std::vector<int> list = GetScheduledNotificaions();
    // Takes out every copy of the id, since AddScheduledNotificaion does not look for duplicates.
    std::erase(list, id);
    SetScheduledNotificaions(list);
}

void RemoveAllScheduledNotificaions() {
    SetScheduledNotificaions({});
}

// Draws until an id is not in the list. The id is not entered there, so the caller must add it
// before asking again to rule out getting it twice.
int GetNotificationId() {
    const std::vector<int> taken = GetScheduledNotificaions();
    for (;;) {
        const int id = Dice::Looks().Below(0, std::numeric_limits<int>::max());
        if (!std::ranges::count(taken, id)) return id;
    }
}

}  // namespace NotificationIdHandler
