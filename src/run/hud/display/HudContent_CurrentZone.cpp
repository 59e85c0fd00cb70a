#include "run/hud/display/HudContent_CurrentZone.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/StringTable.h"
#include "progress/tutorial/TutorialProgress.h"
#include "run/bosses/BossPhases.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/zones/TrackDatabaseAccessor.h"

REGISTER_TYPE(HudContent_CurrentZone);

void HudContent_CurrentZone::OnStart() {
    using Self = HudContent_CurrentZone;
    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("OnTrackGenerationComplete", &Self::ShowNewZoneText);
    listen("OnHudVisible", &Self::Event_OnHudVisible);
    listen("OnBossBattlePhaseStart", &Self::Event_OnBossBattlePhaseStart);
    listen("ResetGameState", &Self::Event_ResetGameState);
    listen("OnSpringStart", &Self::Event_OnSpringStart);
    listen("OnSpringDescent", &Self::Event_OnSpringDescent);
    StringTable::StringsTableHandlers() += Bind<&Self::RefreshLocalisations>(this);
}

void HudContent_CurrentZone::ShowNewZoneText() {
    if (!m_hudVisible || m_isBoss || !TutorialProgress::IsTutorialFinished()) return;
    const int zone = TrackGenerator::Instance()->CurrentZoneIndex();
    if (zone == m_lastZone) return;
    m_lastZone = zone;
    RefreshLocalisations();
    StopRoutines();
    StartRoutine(ShowBanner());
}

void HudContent_CurrentZone::RefreshLocalisations() {
    if (m_lastZone >= 0) m_currentZoneName = TrackDatabaseAccessor::GetZoneName(m_lastZone);
}

Routine HudContent_CurrentZone::ShowBanner() {
    m_currentZoneAlpha = 0;
    co_await Until([this] { return !m_springPaused; });
    co_await Seconds(m_initialDelay);
    co_await FadeTo(1);
    co_await Seconds(m_displayDuration);
    co_await FadeTo(0);
}

Routine HudContent_CurrentZone::FadeTo(float alpha) {
    const float from = m_currentZoneAlpha;
    for (float time = 0; time < m_fadeDuration; time += Clock::FrameTime()) {
        m_currentZoneAlpha = Lerp(from, alpha, time / m_fadeDuration);
        co_await NextFrame();
    }
    m_currentZoneAlpha = alpha;
}

void HudContent_CurrentZone::Event_ResetGameState(AppMode) {
    StopRoutines();
    m_hudVisible = m_isBoss = m_springPaused = false;
    m_currentZoneAlpha = 0;
    m_lastZone = -1;
}

void HudContent_CurrentZone::Event_OnHudVisible(bool visible) {
    const bool appears = visible && !m_hudVisible;
    m_hudVisible = visible;
    if (appears) ShowNewZoneText();
}

void HudContent_CurrentZone::Event_OnBossBattlePhaseStart(int phase) {
    if (IsBossPhase(phase, BossPhaseType::Intro)) m_isBoss = true;
    if (IsBossPhase(phase, BossPhaseType::Finish)) m_isBoss = false;
}
