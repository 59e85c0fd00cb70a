#pragma once
#include "engine/base/Enumeration.h"

// From where the runner is seen. Boss phases choose.
ENUMERATION(GameCameraType, Behind, Side, Front)
