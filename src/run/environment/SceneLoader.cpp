#include "run/environment/SceneLoader.h"
#include "common/events/EventDispatch.h"
#include "engine/assets/SceneLoading.h"
#include "run/environment/SceneIdentifiers.h"
#include "shell/device/FeatureSupport.h"

REGISTER_TYPE(SceneLoader);

namespace {

using namespace SceneIdentifiers;
using WaterType = SceneLoader::WaterType;

constexpr std::string_view waterScenes[] = {WATER_HIGHEND, WATER, WATER_SIMPLE}; // the index is a WaterType
constexpr std::string_view optionalScenes[] = {SCENERY, SKYDOME, MENU_2D_BACKGROUND};

// Does nothing if the scene was not installed, because the game can be played without it.
SceneOperation LoadScenery(std::string_view scene) { return SceneExists(scene) ? LoadScene(scene) : SceneOperation(); }

// Returns the best type of water that the device supports. All devices support `lowEnd`.
WaterType RichestWater() {
    for (const WaterType type : {WaterType::highEnd, WaterType::medEnd})
        if (const auto scene = waterScenes[int(type)]; SceneLoader::ShouldSceneBeLoaded(scene) && SceneExists(scene))
            return type;
    return WaterType::lowEnd;
}

}

bool SceneLoader::ShouldSceneBeLoaded(std::string_view scene) {
    return FeatureSupport::IsSupported(GetFeatureID(scene));
}

void SceneLoader::OnStart() {
    EventDispatch::RegisterInterest("ResetGameState", this, &SceneLoader::Event_ResetGameState);
    EventDispatch::RegisterInterest("OnWaterTypeChanged", this, &SceneLoader::Event_OnWaterTypeChanged);
    s_instance = this;
}

void SceneLoader::Event_ResetGameState(AppMode mode) {
    if (mode == AppMode::Menu && !m_loadingScene && !m_scenesLoaded) StartRoutine(LoadScenes());
}

Routine SceneLoader::LoadScenes() {
    m_loadingScene = true;
    m_waterSceneLoaded = RichestWater();
    co_await LoadScenery(waterScenes[int(m_waterSceneLoaded)]);
    for (const std::string_view scene : optionalScenes)
        if (ShouldSceneBeLoaded(scene)) co_await LoadScenery(scene);
    LogInfo("Boot: the scenery is in");
    m_scenesLoaded = true;
    m_loadingScene = false;
}

Routine SceneLoader::SwitchWater(WaterType type) {
    for (const Ref<Object> element : Scene::FindAllByTag("Water_Scene_Element")) {
        if (const Ref<WaterConfiguration> water = element->Find<WaterConfiguration>()) {
            water->StopRoutines();
            EventDispatch::UnregisterAllInterest(water.Get());
        }
        element->Destroy();
    }
    co_await LoadScenery(waterScenes[int(type)]);
    m_waterSceneLoaded = type;
    EventDispatch::GenerateEvent("ResetTrackState");
}
