#pragma once

#include "engine/base/Event.h"

// Fetches the mails and opens the mail box.
void OpenMailBox();
// Fetches the mails anew. Of a failure nobody hears, and then the old ones stay.
void RefreshMails(Action done);
