#pragma once
#include "app/modes/GameState.h"
#include "core/systems/ISystem.h"
#include "engine/graphics/assets/Sprite.h"

namespace Quovell::Advertisement {
class AdConfiguration;
}

class LoadingScreenFlow;
class VriskEmailRegistrationPlugin;

// Starts the application: registers the long-lived systems, waits for language, bundles and the publisher's login,
// loads the game's scenes behind the boot's loading screen and asks for the first reset. From then on it drives the
// systems in every frame, and shuts them down at the end. Lives in the boot scene, and is a system itself.
class AppFlow : public Component, public ISystem {
public:
    static constexpr float ResolutionScale = 0.75f;
    static constexpr float s_projectFixedDeltaTime = 0.02f; // at a time scale of 1

    AppFlow();
    ~AppFlow() override;

    static bool IsQuitting() { return Shared<Quitting>().hasBegun; }
    static void QuitApplication() { World::RequestQuit(); }
    // For who lacks what no run can do without. False if every bundle that came with the game has loaded so far.
    static bool GiveUpIfPackageIsDamaged();
    static Ref<VriskEmailRegistrationPlugin> EmailRegistrationPlugin();

    // They are called while all systems still work.
    void RegisterForApplicationQuit(Callback<void()> callback) { m_onApplicationQuit.Add(callback); }
    void UnregisterForApplicationQuit(Callback<void()> callback) { m_onApplicationQuit.Remove(callback); }

    void TryToLoginAgain();

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnQuit() override;

private:
    FLAG_ENUMERATION(State, AssetsLoaded = 1, OnLastIdent = 2, Loaded = 4)
    struct Quitting {
        bool hasBegun = false;
    };

    Routine Boot();
    void PrepareDevice();
    Routine PrepareContent();
    Routine LoadEssentialGroup(std::string group);
    void CheckInstallation() const;
    void RegisterProcessManagerSystems();
    void RegisterAdvertisementSystems();
    void ShutdownProcessManagerSystems();
    void StartLoadingScreen();
    void OnIdentTransitionInFinished(int index, int lastIndex);
    Routine LoadGameScenes();
    Routine HideLoadingScreen();
    void StartGameTransition(State reached);

    // Heard only until the first reset
    void Event_ResetGameState(GameState::Mode);
    void Event_ResetTrackState();
    template <class Request> void Event_RequestNewTrackMidGame(const Request&) { Event_ResetTrackState(); }
    void Event_OnTrackGenerationComplete();

    // The publisher's login
    Routine StartSDK();
    void LoginSuccess();
    void LoginError();
    void LoginoutSuccess();
    Routine LoginoutSyncCloudSave();

    // Authored
    Ref<LoadingScreenFlow> m_screenFlow;
    Ref<Object> m_bootUiRoot, m_loginAgain;
    Ref<Object> m_qelboEventSystem; // takes the touches of the login screen; may be left out
    Ref<Quovell::Advertisement::AdConfiguration> m_adConfiguration;
    Ref<Sprite> m_windowIcon;
    std::vector<std::string> m_essentialBundles; // no run can start without them

    State m_state{};
    bool m_systemsInitialised = false;
    bool m_loginComplete = false, m_isFirst = true, m_isRepeat = false;
    std::unique_ptr<VriskEmailRegistrationPlugin> m_emailRegistrationPlugin;
    Listeners<> m_onApplicationQuit;

    DESCRIBE(AppFlow, Component, m_screenFlow, m_bootUiRoot, m_loginAgain, m_qelboEventSystem, m_adConfiguration,
             m_windowIcon, m_essentialBundles, TryToLoginAgain)
};
