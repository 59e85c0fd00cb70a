#pragma once
#include <string>

// Stand-in: the name of the picture's bundle, without the event that it belongs to.
struct EventEffectLoadingScreen {
    const std::string& SplashAssetBundle() const { return splashAssetBundle; }

    std::string splashAssetBundle;
};
