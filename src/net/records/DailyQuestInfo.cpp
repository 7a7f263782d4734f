/*
 * Lists the JSON fields of one daily quest's state and progress.
 */
#include "net/records/DailyQuestInfo.h"

namespace App::Net {

FIELDS_OF(DailyQuestInfo, state, value1, value2);

}  // namespace App::Net
