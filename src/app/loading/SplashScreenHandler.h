#pragma once
#include "core/Engine.h"
#include "core/systems/ISystem.h"
#include "progress/liveevents/Event.h"

namespace engine {
class AssetBundle;
class Texture;
}

// Fetches the picture that a live event gives the loading screens, and remembers it, so that the next start shows it
// before the server has answered. It changes no picture while a loading screen shows. The application registers it.
class SplashScreenHandler : public PlainSystem {
public:
    SplashScreenHandler();

    // None where the packaged picture serves.
    Ref<Texture> ActiveSplashScreen() const { return m_activeSplashScreen; }

    // What the live events ask for: the external bundle of a picture, or the packaged picture again.
    void SetupLoadingScreenEffect(const std::string& bundleName);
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
