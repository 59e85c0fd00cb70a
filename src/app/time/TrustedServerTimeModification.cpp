#include "app/time/TrustedServerTimeModification.h"

REGISTER_TYPE(TrustedServerTimeModification);
