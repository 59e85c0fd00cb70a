/*
 * Only registers the component, which has no behaviour of its own.
 */
#include "spare/common/time/TrustedServerTimeModification.h"

REGISTER_TYPE(TrustedServerTimeModification);
