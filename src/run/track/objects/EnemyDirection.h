#pragma once
#include "engine/base/Enumeration.h"

// The direction in which an enemy starts to move, as seen by the player.
ENUMERATION(EnemyDirection, TowardsPlayer, ToPlayersRight, ToPlayersLeft, AwayFromPlayer, Stationary)
