/*
 * Lists the JSON members of a batch and of its replies.
 */
#include "net/protocol/QueueProcess.h"

namespace App::Net {

FIELDS_OF(QueueProcess::Req, pList);
FIELDS_OF(QueueProcess::Ack, pAck);

}  // namespace App::Net
