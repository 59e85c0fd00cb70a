#include "run/player/looks/MotionMonitor.h"

REGISTER_TYPE(MotionMonitor);
