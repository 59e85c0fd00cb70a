#pragma once
#include "core/Engine.h"
#include "engine/text/Strings.h"

struct KVXPromoTexture {
    // File name in the cache. The same URL gives the same name in every run of the program.
    std::string LocalFileName() const { return fmt::format("{:X}", StableHash(URL)); }

    std::string URL;
    Vector2 Resolution;
};

struct KVXPromoAd {
    std::string Name;
    KVXPromoTexture IconTexture, FullScreenTexture;
    std::string StoreURL;
};

struct KVXPromoIconConfig {
    std::string FirstAd;
};

// The adverts for this version of the game, with pictures for this device's screen size and a text in the player's
// language.
struct KVXPromoMetaData {
    bool IsSystemEnabled = false;
    std::optional<std::string> PressToPlayString;
    KVXPromoIconConfig launchButtonMeta;
    std::vector<KVXPromoAd> allAds;
};
