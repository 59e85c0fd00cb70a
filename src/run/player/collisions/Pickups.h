#pragma once
#include "core/Engine.h"

// Gives the runner what he has touched, if it is anything that can be picked up.
bool TryPickUp(Object& touched);
