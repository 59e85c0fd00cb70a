#pragma once
#include "common/AppModes.h"
#include "core/systems/SystemRef.h"
#include "engine/graphics/assets/Sprite.h"
#include "run/environment/SceneIdentifiers.h"

namespace Quovell::Advertisement {
class AdConfiguration;
}

class LoadingScreenFlow;

// The first half of the start-up: registers the systems, shows a loading screen and loads the game's scenes. GameBoot
// is the second half. Later, AppFlow updates the systems in every frame.
class AppFlow : public Component, public ISystem {
public:
    static constexpr float ResolutionScale = 0.75f;
    static constexpr std::string_view GameScenes[] = {SceneIdentifiers::GLOBAL, SceneIdentifiers::GAME,
                                                      SceneIdentifiers::GUI};

    void TryToLoginAgain();

protected:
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

    // Hides the start-up's loading screen. The game's own loading screen is already visible when this event is sent.
    void Event_ResetGameState(AppMode);

    // Opens the login page of the publisher's SDK.
    Routine StartSDK();
    void LoginSuccess();
    void LoginError();
    void LoginoutSuccess();
    Routine LoginoutSyncCloudSave();

    Ref<LoadingScreenFlow> m_screenFlow;
    Ref<Object> m_bootUiRoot, m_loginAgain;
    Ref<Object> m_qelboEventSystem; // receives the touches on the login screen; optional
    Ref<Quovell::Advertisement::AdConfiguration> m_adConfiguration;
    Ref<Sprite> m_windowIcon;

    std::vector<SystemRef<>> m_systems;
    State m_state{};
    bool m_systemsInitialised = false;
    bool m_loginComplete = false, m_isFirst = true, m_isRepeat = false;

    DESCRIBE(AppFlow, Component, m_screenFlow, m_bootUiRoot, m_loginAgain, m_qelboEventSystem, m_adConfiguration,
             m_windowIcon, TryToLoginAgain)
};
