/*
 * Names an item's record fields; local and buf stay out.
 */
#include "tables/store/Version.h"

namespace TBL {

FIELDS_OF(VersionItem, version, md1, md2);

}  // namespace TBL
