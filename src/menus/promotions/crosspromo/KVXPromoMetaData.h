#pragma once
#include "core/Engine.h"
#include "engine/text/Strings.h"

struct KVXPromoTexture {
    // Its name in the cache: the same for the same address, in every run.
    std::string LocalFileName() const { return fmt::format("{:X}", StableHash(URL)); }

    std::string URL;
    Vector2 Resolution;
};

// One advertised game.
struct KVXPromoAd {
    std::string Name;
    KVXPromoTexture IconTexture, FullScreenTexture;
    std::string StoreURL;
};

struct KVXPromoIconConfig {
    std::string FirstAd;
};

// What the service advertises to this version of the game, on this screen and in this language.
struct KVXPromoMetaData {
    bool IsSystemEnabled = false;
    std::optional<std::string> PressToPlayString;
    KVXPromoIconConfig launchButtonMeta;
    std::vector<KVXPromoAd> allAds;
};
