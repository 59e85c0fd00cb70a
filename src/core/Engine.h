#pragma once
#include "engine/Engine.h"

// Makes the engine's names available in the whole game. Don't do this in any other header.
using namespace engine;
