#pragma once
#include "common/AppModes.h"
#include "core/systems/HasInstance.h"
#include "run/environment/WaterConfiguration.h"

// Loads the scenes around the track at the first reset into the menu: of water, scenery, sky and the menu's background,
// the richest that the device supports. It sits beside the GameState, which waits for it.
class SceneLoader : public Component, public HasInstance<SceneLoader> {
public:
    using WaterType = WaterConfiguration::WaterType;

    static bool ShouldSceneBeLoaded(std::string_view scene);
    static WaterType GetCurrentWaterType() { return s_instance ? s_instance->m_waterSceneLoaded : WaterType::lowEnd; }
    Routine LoadScenes(); // for flights, which have no reset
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
