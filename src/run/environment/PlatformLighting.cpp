#include "run/environment/PlatformLighting.h"
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "run/environment/BlendProgress.h"
#include "run/environment/DayNightController.h"
#include "run/lanes/Spline.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/track/zones/ZoneInfo.h"
#include "shell/device/FeatureSupport.h"

REGISTER_TYPE(PlatformLighting);

namespace {

constexpr float blendShareOfLane = 0.25f;

// True during a run, and in the scene of the TrackFlight, where AppModes isn't available.
bool HasRunFog() { return AppModes::InGame() || AppModes::ResettingForGame() || !AppModes::IsAvailable(); }

}

void PlatformLighting::UpdateColorsWithTimeOfDay() {
    if (NotNull()) Instance()->StartBlend(AppModes::ResettingForGame());
}

void PlatformLighting::OnCreate() {
    using Self = PlatformLighting;
    constexpr auto first = EventDispatch::Priority::Highest;
    MonoSingleton::OnCreate();
    EventDispatch::RegisterInterest("OnDayNightCycleUpdated", this, &Self::Event_OnDayNightCycleUpdated, first);
    EventDispatch::RegisterInterest("RequestNewTrackMidGame", this, &Self::Event_RequestNewTrackMidGame, first);
    EventDispatch::RegisterInterest("ResetTrackState", this, &Self::Event_ResetTrackState);
    EventDispatch::RegisterInterest("OnTransitionFinished", this, &Self::Event_OnTransitionFinished);
    StartRoutine(Initialise());
}

Routine PlatformLighting::Initialise() {
    if (FeatureSupport::IsLowEndDevice())
        for (const Ref<Light>& light : m_lightsToDisable) light->GetObject().SetActive(false);

    co_await Until([this] { return m_zone.Record(); });
    Shared<RenderSettings>().fogMode = m_fogType;
    StartBlend(true);
    m_lightingInited = true;
}

void PlatformLighting::Event_OnDayNightCycleUpdated(TimeOfDay time) {
    m_currentTimeOfDay = time;
    StartBlend(AppModes::ResettingForGame() && !AppModes::InGame());
}

void PlatformLighting::Event_ResetTrackState() {
    m_zone.Reset();
    m_instantBlendNext = true;
}

// Changes the lighting when the player has returned from a run to the menu.
void PlatformLighting::Event_OnTransitionFinished() {
    if (AppModes::InMenu()) StartBlend(false);
}

void PlatformLighting::StartBlend(bool atOnce) {
    const TrackDatabase::ZoneInfo* zone = m_zone.Record();
    if (!zone) return;
    m_target = LightingOf(*zone);
    atOnce |= std::exchange(m_instantBlendNext, false);
    StopRoutine(m_blend);
    m_blend = StartRoutine(Blend(atOnce ? 0 : BlendTime()));
}

PlatformLighting::Lighting PlatformLighting::LightingOf(const TrackDatabase::ZoneInfo& zone) const {
    Lighting lighting;
    for (std::size_t light = 0; light < numberOfLightSources; ++light) {
        const std::size_t entry = numberOfLightSources * int(m_currentTimeOfDay) + light;
        if (entry < zone.colours.size()) lighting.colours[light] = zone.colours[entry];
        if (entry < zone.intensities.size()) lighting.intensities[light] = zone.intensities[entry];
    }
    lighting.ambient = FeatureSupport::IsLowEndDevice() ? zone.lowSpecAmbient : zone.highSpecAmbient;
    lighting.fog = HasRunFog() ? FogSettings{zone.hasFog, zone.fogColour, zone.fogDensity, zone.fogStart, zone.fogEnd}
                               : FogSettings{zone.builderHasFog, zone.builderFogColour, zone.builderFogDensity,
                                             zone.builderFogStart, zone.builderFogEnd};
    lighting.fog.colour = zone.HazeAt(m_currentTimeOfDay).value_or(lighting.fog.colour);
    return lighting;
}

float PlatformLighting::BlendTime() const {
    const Ref<ZoltSplineTracker> runner = Zolt::Tracker();
    const Ref<Spline> lane = runner && AppModes::InGame() && m_zone.IsStartZone() ? runner->CurrentSpline() : nullptr;
    if (lane && Zolt::Handling()->StartSpeed() > 0)
        return lane->Length() / Zolt::Handling()->StartSpeed() * blendShareOfLane;
    const Ref<DayNightController> controller = DayNightController::Instance();
    return controller ? controller->TimeForBlendingLighting() : 0;
}

const Curve& PlatformLighting::BlendCurve() const {
    switch (m_currentTimeOfDay) {
    case TimeOfDay::sunset: return m_lightingBlendCurveSunset;
    case TimeOfDay::night: return m_lightingBlendCurveNight;
    case TimeOfDay::sunrise: return m_lightingBlendCurveSunrise;
    default: return m_lightingBlendCurveDay;
    }
}

// In each frame, moves the lighting towards m_target by a part of the remaining difference. The blend curve sets the
// size of this part.
Routine PlatformLighting::Blend(float blendTime) {
    m_current.fog.hasFog |= m_target.fog.hasFog;
    for (float elapsed = 0; elapsed < blendTime; elapsed += Clock::FrameTime()) {
        m_current.MoveTowards(m_target, BlendProgress(elapsed, blendTime, BlendCurve()));
        Apply();
        co_await NextFrame();
    }
    m_current = m_target;
    Apply();
}

void PlatformLighting::Lighting::MoveTowards(const Lighting& target, float share) {
    for (std::size_t light = 0; light < numberOfLightSources; ++light) {
        colours[light] = Lerp(colours[light], target.colours[light], share);
        intensities[light] = Lerp(intensities[light], target.intensities[light], share);
    }
    ambient = Lerp(ambient, target.ambient, share);
    fog.colour = Lerp(fog.colour, target.fog.colour, share);
    fog.density = Lerp(fog.density, target.fog.density, share);
    fog.start = Lerp(fog.start, target.fog.start, share);
    fog.end = Lerp(fog.end, target.fog.end, share);
}

void PlatformLighting::Apply() const {
    for (std::size_t light = 0; light < std::min(numberOfLightSources, m_refToLightSources.size()); ++light) {
        m_refToLightSources[light]->SetColour(m_current.colours[light]);
        m_refToLightSources[light]->SetIntensity(m_current.intensities[light]);
    }
    RenderSettings& settings = Shared<RenderSettings>();
    settings.ambient = m_current.ambient;
    settings.fog = m_current.fog.hasFog;
    settings.fogColour = m_current.fog.colour;
    settings.fogDensity = m_current.fog.density;
    settings.fogStart = m_current.fog.start;
    settings.fogEnd = m_current.fog.end;
}
