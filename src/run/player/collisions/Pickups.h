#pragma once
#include "core/Engine.h"

// Gives the touched object to the runner if it can be picked up. Returns false otherwise.
bool TryPickUp(Object& touched);
