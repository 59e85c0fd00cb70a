#pragma once
#include "core/Engine.h"

// Waits until the advert system has started. After that, calls `onAdvert` with true when a full-screen advert appears,
// and with false when it closes. Stops when `owner` is destroyed.
Routine WatchFullScreenAdverts(Ref<Component> owner, Callback<void(bool)> onAdvert);
