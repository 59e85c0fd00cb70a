#include "run/environment/WaterConfiguration.h"
#include "common/events/EventDispatch.h"
#include "engine/graphics/renderers/Renderer.h"
#include "engine/graphics/renderers/Water.h"
#include "run/environment/BlendProgress.h"
#include "run/environment/BuildScenery.h"
#include "run/environment/DayNightController.h"
#include "run/environment/PlatformLighting.h"
#include "run/environment/SceneIdentifiers.h"
#include "run/track/zones/ZoneInfo.h"
#include "shell/device/FeatureSupport.h"

REGISTER_TYPE(WaterConfiguration);

namespace {

constexpr PropertyId fromTexture("_ReflectiveColorSimple"), toTexture("_ReflectiveColorSimpleTo");
constexpr PropertyId textureBlend("_ReflectiveColorBlendState");
constexpr PropertyId refractionColour("_RefrColor"), reflectionBrightness("_ReflBrightness");
constexpr PropertyId horizonColour("_HorizonColor"), underWaterLight("_UnderWaterLight");

bool SceneryHasReported() { return BuildScenery::Instance() && BuildScenery::Instance()->HasReportedToWater(); }

}

void WaterConfiguration::OnCreate() {
    EventDispatch::RegisterInterest("ProcessWaterScenery", this, &WaterConfiguration::Event_ProcessWaterScenery);
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &WaterConfiguration::Event_OnNewGameStarted);
    EventDispatch::RegisterInterest("ResetTrackState", this, &WaterConfiguration::Event_ResetTrackState);
}

Routine WaterConfiguration::Initialise() {
    using Priority = EventDispatch::Priority;
    co_await PlatformLighting::WaitOnInstance();
    co_await PlatformLighting::Instance()->WaitForInit();

    m_source = GetObject().Get<WaterConfigurationSource>();
    EventDispatch::RegisterInterest("RequestNewTrackMidGame", this, &WaterConfiguration::Event_RequestNewTrackMidGame,
                                    Priority::Highest);
    EventDispatch::RegisterInterest("OnDayNightCycleUpdated", this, &WaterConfiguration::SwitchTo, Priority::Lowest);
    FindSurfaces("WaterTop", false);
    FindSurfaces("WaterBottom", true);
    if (SceneryHasReported()) Event_ProcessWaterScenery();
    if (const TrackDatabase::ZoneInfo* zone = m_zone.Record()) m_target = LookOf(*zone, TimeOfDay::day);
    SwitchTo(DayNightController::GetCurrent());
}

void WaterConfiguration::FindSurfaces(std::string_view tag, bool areUndersides) {
    const bool forceLowWater = FeatureSupport::IsSupported("ForceLowWater");
    for (const Ref<Object>& object : Scene::FindAllByTag(tag)) {
        const Ref<Renderer> renderer = object->Find<Renderer>();
        if (!renderer || std::ranges::count(m_waterZoneNames, object->Name()) == 0) continue;
        m_surfaces.push_back({object, renderer->OwnMaterial(), areUndersides});
        if (const Ref<Water> water = object->Find<Water>(); water && forceLowWater) water->SetMode(Water::Mode::Simple);
    }
}

void WaterConfiguration::Event_ProcessWaterScenery() {
    if (const Ref<BuildScenery> scenery = BuildScenery::Instance()) m_underWaterMaterials = scenery->GetMaterials();
}

void WaterConfiguration::Event_OnNewGameStarted() {
    m_zone.Reset();
    SwitchTo(DayNightController::GetCurrent());
}

WaterConfiguration::Look WaterConfiguration::LookOf(const TrackDatabase::ZoneInfo& zone, TimeOfDay time) const {
    Look look{m_source->LookAt(time), zone.HazeAt(time).value_or(zone.simpleHorizonColour)};
    if (std::size_t(time) < zone.waterColours.size()) look.simpleColor = zone.waterColours[int(time)];
    return look;
}

std::string_view WaterConfiguration::SurfaceName(int waterType) const {
    return std::size_t(waterType) < m_waterZoneNames.size() ? m_waterZoneNames[waterType] : std::string_view();
}

void WaterConfiguration::SwitchTo(TimeOfDay time) {
    const TrackDatabase::ZoneInfo* zone = m_zone.Record();
    if (!m_source || !zone) return;
    const Look from = std::exchange(m_target, LookOf(*zone, time));

    std::erase_if(m_surfaces, [](const Surface& surface) { return !surface.object; });
    for (const Surface& surface : m_surfaces) {
        surface.object->SetActive(zone->hasWater && surface.object->Name() == SurfaceName(zone->waterType));
        surface.material->SetTexture(fromTexture, from.simpleColor);
        surface.material->SetTexture(toTexture, m_target.simpleColor);
    }
    const Ref<DayNightController> controller = DayNightController::Instance();
    StopRoutine(m_blendCoroutine);
    m_blendCoroutine = StartRoutine(Blend(from, controller ? controller->TimeForBlendingWater() : 0));
}

Routine WaterConfiguration::Blend(Look from, float blendTime) {
    if (FeatureSupport::IsSupported(SceneIdentifiers::GetFeatureID(SceneIdentifiers::SCENERY)))
        co_await Until(&SceneryHasReported);
    for (float elapsed = 0; elapsed < blendTime; elapsed += Clock::FrameTime()) {
        Apply(from, BlendProgress(elapsed, blendTime));
        co_await NextFrame();
    }
    Apply(from, 1);
}

void WaterConfiguration::Apply(const Look& from, float share) const {
    const float refraction = Lerp(from.refractiveLightness, m_target.refractiveLightness, share);
    for (const auto& [object, material, isUnderside] : m_surfaces) {
        if (!material) continue;
        const float grey = isUnderside ? 1 - m_source->RefrAtenuationUnderWater() : refraction;
        material->SetColour(refractionColour, {grey, grey, grey});
        material->SetFloat(reflectionBrightness, Lerp(from.reflectiveLightness, m_target.reflectiveLightness, share));
        material->SetColour(horizonColour, Lerp(from.horizon, m_target.horizon, share));
        material->SetFloat(textureBlend, share);
    }
    const float light = Clamp01(Lerp(from.emisiveUnderWaterLightness, m_target.emisiveUnderWaterLightness, share));
    ShaderValues::Global().SetFloat(underWaterLight, light);
    for (const Ref<Material>& material : m_underWaterMaterials)
        if (material) material->SetFloat(underWaterLight, light);
}
