#include "net/operations/Mail.h"

#include "practice/Handler.h"
#include "practice/account/Mailbox.h"

namespace Practice {

HANDLE(InBoxList) {
    ack.iList = player.notes.Page<Mailbox>().mails;
}

}  // namespace Practice
