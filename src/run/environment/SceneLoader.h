#pragma once
#include "common/AppModes.h"
#include "core/systems/HasInstance.h"
#include "run/environment/WaterConfiguration.h"

// Loads water, scenery, sky and the menu's background, in the best versions that the device supports. Starts when the
// game first enters the menu.
class SceneLoader : public Component, public HasInstance<SceneLoader> {
public:
    using WaterType = WaterConfiguration::WaterType;

    static bool ShouldSceneBeLoaded(std::string_view scene);
    static WaterType GetCurrentWaterType() { return s_instance ? s_instance->m_waterSceneLoaded : WaterType::lowEnd; }
    // Called automatically when the game enters the menu for the first time. Must be called by modes that have no menu,
    // such as the TrackFlight.
    Routine LoadScenes();
    bool ScenesLoaded() const { return m_scenesLoaded; }

protected:
    void OnStart() override;

private:
    Routine SwitchWater(WaterType type);

    void Event_ResetGameState(AppMode mode);
    void Event_OnWaterTypeChanged(WaterType type) { StartRoutine(SwitchWater(type)); }

    bool m_scenesLoaded = false, m_loadingScene = false;
    WaterType m_waterSceneLoaded = WaterType::lowEnd;

    DESCRIBE(SceneLoader, Component)
};
