#pragma once

#include "engine/base/Event.h"

// Fetches the mails and opens the mail box.
void OpenMailBox();
// Fetches the mails anew. When that fails the old ones stay, and it is done all the same.
void RefreshMails(Action done);
