#pragma once
#include "common/AppModes.h"
#include "core/systems/SystemRef.h"
#include "engine/graphics/assets/Sprite.h"
#include "run/environment/SceneIdentifiers.h"

namespace Quovell::Advertisement {
class AdConfiguration;
}

class LoadingScreenFlow;

// The first half of the boot: registers the long-lived systems, waits for language, bundles and the publisher's login,
// loads the game's scenes behind the boot's loading screen, and asks for the first reset, which opens the main menu.
// The second half is the GameBoot, which begins as soon as the scenes are in. AppFlow then drives the systems in every
// frame, and shuts them down at the end. Lives in the boot scene, and is a system itself.
class AppFlow : public Component, public ISystem {
public:
    static constexpr float ResolutionScale = 0.75f;
    static constexpr std::string_view GameScenes[] = {SceneIdentifiers::GLOBAL, SceneIdentifiers::GAME,
                                                      SceneIdentifiers::GUI};

    void TryToLoginAgain();

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnQuit() override;

private:
    FLAG_ENUMERATION(State, AssetsLoaded = 1, OnLastIdent = 2)

    Routine Boot();
    void PrepareDevice();
    Routine PrepareContent();
    Routine LoadEssentialGroup(std::string group);
    void CheckInstallation() const;
    void RegisterProcessManagerSystems();
    void RegisterAdvertisementSystems();
    void Adopt(std::unique_ptr<ISystem> system);
    template <class... Systems> void Adopt() { (Adopt(std::make_unique<Systems>()), ...); }
    void ShutdownProcessManagerSystems();
    void StartLoadingScreen();
    void OnIdentTransitionInFinished(int index, int lastIndex);
    Routine LoadGameScenes();
    Routine HideLoadingScreen();
    void StartGameTransition(State reached);

    void Event_ResetGameState(AppMode); // heard only once

    // The publisher's login
    Routine StartSDK();
    void ShowLogin();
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

    std::vector<SystemRef<>> m_systems;
    State m_state{};
    bool m_systemsInitialised = false;
    bool m_loginComplete = false, m_isFirst = true, m_isRepeat = false;
    Ref<Running> m_loginPatience;

    DESCRIBE(AppFlow, Component, m_screenFlow, m_bootUiRoot, m_loginAgain, m_qelboEventSystem, m_adConfiguration,
             m_windowIcon, m_essentialBundles, TryToLoginAgain)
};
