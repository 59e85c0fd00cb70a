#pragma once
#include "core/Engine.h"

// Waits for the advert system. From then on, and while the owner lives, tells whenever an advert that covers the game
// comes (true) or goes (false). Banners don't count.
Routine WatchFullScreenAdverts(Ref<Component> owner, Callback<void(bool)> onAdvert);
