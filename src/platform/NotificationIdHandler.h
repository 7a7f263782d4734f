#pragma once

#include <vector>

// The ids of the scheduled notices, kept on the device so that all of them can be cancelled later.
namespace NotificationIdHandler {

inline constexpr char PreferenceKey[] = "NotificationHelper.Scheduled";

std::vector<int> GetScheduledNotificaions();  // skips what is damaged
void SetScheduledNotificaions(const std::vector<int>& list);
void AddScheduledNotificaion(int id);
void RemoveScheduledNotificaion(int id);
void RemoveAllScheduledNotificaions();
int GetNotificationId();  // one that is not in the list

}  // namespace NotificationIdHandler
