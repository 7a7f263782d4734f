/*
 * Describes MultiResolutionUIRoot with an empty body; the scaling is inherited from UIRoot.
 */
#include "ui/helpers/MultiResolutionUIRoot.h"

DESCRIBE(MultiResolutionUIRoot) {}
