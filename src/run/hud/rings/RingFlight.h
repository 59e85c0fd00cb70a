#pragma once
#include "core/Engine.h"

class AnimatedCounter;

// Lets rings fly from one element of the HUD to the icon of a paused counter, which counts up as they land.
Routine FlyRings(int amount, Ref<Object> source, Ref<Object> icon, Ref<AnimatedCounter> counter);
