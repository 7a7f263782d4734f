/*
 * Lists the members of a notice, the notice reply and the maintenance record for HAS_FIELDS.
 */
#include "net/operations/Notices.h"

namespace App::Net {

FIELDS_OF(Notice, seq, type, reason, startTime, endTime, showType, use, cycleTime, market, version, KRText, englishText,
          simplefiedText, traditionalText, japanText);
FIELDS_OF(NoticeListGet::Ack, notice);
FIELDS_OF(Maintenance, flag, langs, adid);

}  // namespace App::Net
