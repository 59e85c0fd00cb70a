#pragma once
#include "common/time/TimeOfDay.h"
#include "core/systems/MonoSingleton.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/RenderSettings.h"
#include "run/environment/ShownZone.h"

// Blends the lights, the ambient colour and the fog to the zone's values for the time of day. Lives in the game scene.
class PlatformLighting : public MonoSingleton<PlatformLighting> {
public:
    // Changes the lighting to that of the current zone and time of day. Call this at the start of a run, while the
    // loading screen hides the change.
    static void UpdateColorsWithTimeOfDay();

    Routine WaitForInit() {
        co_await Until([this] { return m_lightingInited; });
    }
    bool BlendingLighting() const { return bool(m_blend); }
    Colour GetCurrentSunColor() const { return m_current.colours[0]; }
    Colour GetNextSunColor() const { return m_target.colours[0]; }

protected:
    void OnCreate() override;

private:
    static constexpr std::size_t numberOfLightSources = 3;
    static constexpr float LinearFogInactive = 1000;

    struct FogSettings {
        bool hasFog = false;
        Colour colour;
        float density = 0, start = LinearFogInactive, end = LinearFogInactive;
    };
    struct Lighting {
        void MoveTowards(const Lighting& target, float share);

        std::array<Colour, numberOfLightSources> colours;
        std::array<float, numberOfLightSources> intensities{};
        Colour ambient;
        FogSettings fog;
    };

    void Event_OnDayNightCycleUpdated(TimeOfDay time);
    void Event_OnTransitionFinished();
    void Event_RequestNewTrackMidGame(ShownZone::Request request) { m_zone.HeadFor(request); }
    void Event_ResetTrackState();

    Routine Initialise();
    void StartBlend(bool atOnce);
    Lighting LightingOf(const TrackDatabase::ZoneInfo& zone) const;
    float BlendTime() const;
    const Curve& BlendCurve() const;
    Routine Blend(float blendTime);
    void Apply() const;

    std::vector<Ref<Light>> m_refToLightSources; // the first one is the sun
    std::vector<Ref<Light>> m_lightsToDisable;   // switched off on low-end devices
    FogMode m_fogType = FogMode::Exponential;
    Curve m_lightingBlendCurveDay, m_lightingBlendCurveSunset, m_lightingBlendCurveNight, m_lightingBlendCurveSunrise;

    TimeOfDay m_currentTimeOfDay = TimeOfDay::day;
    ShownZone m_zone;
    Lighting m_current, m_target;
    Ref<Running> m_blend;
    bool m_lightingInited = false, m_instantBlendNext = false;

    DESCRIBE(PlatformLighting, MonoSingleton<PlatformLighting>, m_refToLightSources, m_lightsToDisable, m_fogType,
             m_lightingBlendCurveDay, m_lightingBlendCurveSunset, m_lightingBlendCurveNight,
             m_lightingBlendCurveSunrise)
};
