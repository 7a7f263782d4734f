#pragma once

// Fetches the mails and opens the mail box.
void OpenMailBox();
