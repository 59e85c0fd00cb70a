#pragma once

#include <string>

#include "core/Engine.h"

struct KVXPromoAd {
    std::string Name, StoreURL;
};

// What the cross-promotion asks and tells the game. Whatever carries it is also Tracked.
class IKVXPromoHandler {
public:
    virtual ~IKVXPromoHandler() = default;
    virtual bool CanShowLaunchButton() = 0;
    virtual void OnShowLaunchButton(const KVXPromoAd& ad, int impression) = 0;
    virtual bool OnFullScreenViewRequestedFromLaunchButton(const KVXPromoAd& ad) = 0;
    virtual void OnShowFullScreenView(const KVXPromoAd& ad) = 0;
    virtual void OpenStorePage(const KVXPromoAd& ad) = 0;
    virtual void OnCloseFullScreenView() = 0;
};

// Shows the publisher's other games.
// Stand-in: it fetches no adverts, so its button never appears.
class KVXPromo {
public:
    struct Configuration {
        Ref<IKVXPromoHandler> AppHandler;
        std::string PersistentDataPath, LanguageId, AppVersion, RouterPropertyName;
        bool DevelopmentMode = false, DebugOutput = false;
    };

    static bool IsSupported() { return true; }
    static void Initialise(const Configuration&) {}
};
