/*
 * Describes a component without fields; it adds no behaviour.
 */
#include "ui/widgets/ZYUIChantContent.h"

DESCRIBE(ZYUIChantContent) {}
