#include "run/environment/DayNightSkydomeMaterialSwitch.h"
#include "common/events/EventDispatch.h"
#include "core/logging/QVOutput.h"
#include "run/environment/BlendProgress.h"
#include "run/environment/DayNightController.h"
#include "run/track/zones/ZoneInfo.h"

REGISTER_TYPE(DayNightSkydomeMaterialSwitch);

namespace {

constexpr PropertyId nextTextureProperty("_Texture2"), blendProperty("_Blend");
constexpr int afterAllThatIsSolid = 999;

}

void DayNightSkydomeMaterialSwitch::OnCreate() {
    using Self = DayNightSkydomeMaterialSwitch;
    MonoSingleton::OnCreate();
    EventDispatch::RegisterInterest("RequestNewTrackMidGame", this, &Self::Event_RequestNewTrackMidGame,
                                    EventDispatch::Priority::Highest);
    EventDispatch::RegisterInterest("OnDayNightCycleUpdated", this, &Self::SwitchTo);
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &Self::Event_OnNewGameStarted);
    EventDispatch::RegisterInterest("ResetTrackState", this, &Self::Event_ResetTrackState);
    if (m_meshRendererRef) m_meshRendererRef->SetSortingOrder(afterAllThatIsSolid);
}

void DayNightSkydomeMaterialSwitch::OnStart() { SwitchTo(DayNightController::GetCurrent()); }

void DayNightSkydomeMaterialSwitch::OnDestroy() {
    if (m_fadingCopy) m_fadingCopy->Destroy();
    if (m_shownCopy) m_shownCopy->Destroy();
    MonoSingleton::OnDestroy();
}

void DayNightSkydomeMaterialSwitch::Event_ResetTrackState() {
    m_zone.Reset();
    m_instantBlendNext = true;
}

void DayNightSkydomeMaterialSwitch::Event_OnNewGameStarted() {
    m_zone.Reset();
    SwitchTo(DayNightController::GetCurrent());
}

void DayNightSkydomeMaterialSwitch::SwitchTo(TimeOfDay time) {
    const Ref<Texture> texture = FindTexture(time);
    if (!texture || !m_meshRendererRef) return;

    const Ref<Texture> faded = std::exchange(m_fadingCopy, m_shownCopy);
    if (!m_shownCopy || m_shownCopy->Name() != texture->Name()) m_shownCopy = Asset::Copy(*texture);
    if (faded && faded != m_fadingCopy) faded->Destroy();

    Material& material = m_meshRendererRef->OwnMaterial();
    material.SetTexture(mainTextureProperty, m_fadingCopy ? m_fadingCopy : m_shownCopy);
    material.SetTexture(nextTextureProperty, m_shownCopy);
    const Ref<DayNightController> controller = DayNightController::Instance();
    const bool atOnce = std::exchange(m_instantBlendNext, false) || !controller;
    StopRoutines();
    StartRoutine(Blend(atOnce ? 0 : controller->TimeForBlendingSkydome()));
}

Ref<Texture> DayNightSkydomeMaterialSwitch::FindTexture(TimeOfDay time) const {
    const TrackDatabase::ZoneInfo* zone = m_zone.Record();
    if (!zone) {
        if (TrackGenerator::Instance())
            QVOutput::LogError("Trying to get skybox for invalid zone index: {0}", m_zone.Index());
        else QVOutput::LogError("Trying to get skybox when the track generator isn't initialised.");
        return {};
    }
    return SkyOf(zone->skyDomeType, time);
}

Ref<Texture> DayNightSkydomeMaterialSwitch::SkyOf(int skyDomeType, TimeOfDay time) const {
    const std::array byTime{&m_texDay, &m_texSunset, &m_texNight, &m_texSunrise};
    if (std::size_t(time) >= byTime.size()) return {};
    const std::vector<Ref<Texture>>& textures = *byTime[int(time)];
    return std::size_t(skyDomeType) < textures.size() ? textures[skyDomeType] : nullptr;
}

Routine DayNightSkydomeMaterialSwitch::Blend(float blendTime) {
    for (float elapsed = 0;; elapsed += Clock::FrameTime()) {
        m_meshRendererRef->OwnMaterial().SetFloat(blendProperty, BlendProgress(elapsed, blendTime, m_blendCurve));
        if (elapsed >= blendTime) co_return;
        co_await NextFrame();
    }
}
