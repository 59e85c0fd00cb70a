#pragma once
#include "core/Engine.h"
#include "core/systems/ISystem.h"
#include "progress/liveevents/Event.h"

namespace engine {
class AssetBundle;
class Texture;
}

// Downloads the picture that a live event sets for the loading screens. Remembers the picture, so that the next start
// of the game can show it at once.
class SplashScreenHandler : public PlainSystem {
public:
    SplashScreenHandler();

    // Returns null if the loading screens should show their default picture.
    Ref<Texture> ActiveSplashScreen() const { return m_activeSplashScreen; }

    // Downloads the picture in this external bundle, and shows it on the next loading screens.
    void SetupLoadingScreenEffect(const std::string& bundleName);
    // The next loading screens show their default picture again.
    void OnLoadingScreenEffectEnded();

private:
    void Initialise();
    void Shutdown();
    void Event_EventAction(const Event& event, Event::EventActions action);
    Routine SetupFromExternalAssetBundle(std::string bundleName, std::string hash);
    Routine UnloadActiveAssetBundle();

    Ref<Texture> m_activeSplashScreen;
    Ref<AssetBundle> m_loadedAssetBundle;
    bool m_initialised = false;
    bool m_splashScreenSetupInProgress = false, m_assetBundleUnloadInProgress = false;
};
