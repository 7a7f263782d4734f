/*
 * Describes MobileBlur with an empty body; the blurring is inherited from Blur.
 */
#include "ui/helpers/MobileBlur.h"

DESCRIBE(MobileBlur) {}
