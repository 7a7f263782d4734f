/*
 * Hands every caller the same TapRhythm, kept by the service locator.
 */
#include "core/Global.h"

Global::TapRhythm& Global::Taps() {
    return Service<TapRhythm>();
}
