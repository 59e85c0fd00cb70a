#pragma once
#include "run/track/objects/SpringTV.h"

// Where a spring sends the runner.
struct SpringLaunch {
    SpringTV::Type type = SpringTV::Type::ZoneChange;
    int destination = 0; // a zone index
    SpringTV::CreateFlags createFlags = SpringTV::CreateFlags::None;
};
