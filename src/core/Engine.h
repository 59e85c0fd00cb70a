#pragma once
#include "engine/Engine.h"

// The one place where the game takes the engine's names for its own.
using namespace engine;
