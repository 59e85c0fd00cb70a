#include "devtools/log/NativeLogReceiver.h"

REGISTER_TYPE(NativeLogReceiver);
