#pragma once
#include "online/liveevents/EventEffect.h"

// Gives the game another splash picture.
// Stand-in: the name of its bundle is set by hand.
struct EventEffectLoadingScreen : EventEffect {
    const std::string& SplashAssetBundle() const { return splashAssetBundle; }

    std::string splashAssetBundle;
};
