/*
 * Registers TrustedServerTimeModification as a type, and does nothing else here.
 */
#include "common/time/TrustedServerTimeModification.h"

REGISTER_TYPE(TrustedServerTimeModification);
