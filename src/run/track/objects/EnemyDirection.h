#pragma once
#include "engine/base/Enumeration.h"

// Where an enemy heads when it is placed.
ENUMERATION(EnemyDirection, TowardsPlayer, ToPlayersRight, ToPlayersLeft, AwayFromPlayer, Stationary)
