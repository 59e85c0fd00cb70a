#include "run/bosses/BossBattleSystem.h"
#include "common/Quitting.h"
#include "common/events/EventDispatch.h"
#include "core/logging/QVOutput.h"
#include "progress/stats/PlayerStats.h"
#include "run/score/ScoreTracker.h"
#include "run/track/generation/TrackGenerationParameters.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/templates/GameplayTemplateDatabase.h"

REGISTER_TYPE(BossBattleSystem);

namespace {

const LogCategory<BossBattleSystem> logCategory;

using Stat = PlayerStats::StatNames;
constexpr float musicFade = 0.5f;

Stat BattlesPlayed(BossBattleSystem::DifficultySetting difficulty) {
    return difficulty == BossBattleSystem::DifficultySetting::Hard ? Stat::BossBattlesHard_Total
                                                                   : Stat::BossBattlesEasy_Total;
}

}

std::string BossBattleSystem::Phase::DebugDesc() const {
    return fmt::format("Phase = {}, Distance = {}, Start = {}, Count = {}", name, trackDistance, startIndex,
                       templateCount);
}

void BossBattleSystem::Phase::StartGestures() {
    gesturesCompleted = false;
    gestureIndex = gestureSettings.empty() ? -1 : 0;
}

int BossBattleSystem::Phase::NextGesture() {
    gesturesCompleted = !Gesture(++gestureIndex);
    if (gesturesCompleted) gestureIndex = -1;
    return gestureIndex;
}

BossBattleSystem::GestureSettings* BossBattleSystem::Phase::Gesture(int index) {
    return index >= 0 && index < std::ssize(gestureSettings) ? &gestureSettings[index] : nullptr;
}

void BossBattleSystem::OnCreate() {
    s_instance = this;
    EventDispatch::RegisterInterest("OnTrackGenerationComplete", this,
                                    &BossBattleSystem::Event_OnTrackGenerationComplete,
                                    EventDispatch::Priority::Lowest);
    EventDispatch::RegisterInterest("OnSpringEnd", this, &BossBattleSystem::Event_OnSpringEnd);
    Quitting::RegisterForApplicationQuit(Bind<&BossBattleSystem::ApplicationQuit>(this));
}

void BossBattleSystem::OnStart() {
    m_currentPhase = 0;
    ParseTrackDatabase();
}

void BossBattleSystem::ParseTrackDatabase() {
    if (GameplayTemplateDatabase::IsNull()) return;
    const auto templates = GameplayTemplateDatabase::Instance()->TemplatesOf(GameplayTemplate::Group::BossBattle);
    const auto straight =
        std::ranges::find_if(templates, [](const auto& each) { return each->Name().contains("bossstraight1"); });
    if (straight == templates.end()) return;
    for (Phase& phase : m_phases) {
        phase.startIndex = int(straight - templates.begin());
        phase.templateCount = 1;
    }
}

void BossBattleSystem::CleanUp() {
    if (s_instance != *this) return;
    if (m_battleInProgress) {
        QVOutput::Breadcrumb("Boss battle has cleaned up early, either due to a run ending, app closing or run exited "
                             "through pause before the battle was finished.");
        EventDispatch::GenerateEvent("OnBossBattleEnd");
    }
    EventDispatch::UnregisterAllInterest(this);
    s_instance = nullptr;
    PlayerStats::IncreaseStat(BattlesPlayed(m_difficulty), 1);
    if (!m_battleInProgress) {
        EventDispatch::GenerateEvent("BossMusicEnd", musicFade);
        EventDispatch::GenerateEvent("GameMusicStart", musicFade);
    }
    Quitting::UnregisterForApplicationQuit(Bind<&BossBattleSystem::ApplicationQuit>(this));
}

BossBattleSystem::Phase* BossBattleSystem::GetPhase(int index) {
    if (!s_instance || index < 0 || index >= std::ssize(s_instance->m_phases)) return nullptr;
    return &s_instance->m_phases[index];
}

void BossBattleSystem::SetDifficulty() {
    const int springsUntilHard = TrackGenerator::Instance()->GenerationParams().BossBattleIncreaseDifficulty();
    const bool isHard = PlayerStats::GetStat(Stat::SpringsPassed_Run) >= springsUntilHard;
    m_difficulty = isHard ? DifficultySetting::Hard : DifficultySetting::Easy;
}

bool BossBattleSystem::IsPhaseValidForType(int index, Phase::Types type, DifficultySetting difficulty) const {
    const Phase& phase = m_phases.at(index);
    return phase.enabled && phase.type == type && phase.difficulty == difficulty;
}

int BossBattleSystem::GetNumPhasesOfType(Phase::Types type, DifficultySetting difficulty) const {
    int count = 0;
    for (int index = 0; index < std::ssize(m_phases); ++index) count += IsPhaseValidForType(index, type, difficulty);
    return count;
}

int BossBattleSystem::GetNextPhaseIndex(int index) const {
    const int count = int(m_phases.size());
    if (index >= count) return count;
    int next = index + 1;
    if (index >= 0 && m_phases[index].HasVariants())
        while (next < count && m_phases[next].type == m_phases[index].type) ++next;
    while (next < count && !m_phases[next].enabled) ++next;
    return next < count && m_phases[next].HasVariants() ? ChooseVariant(next) : next;
}

// Returns the index of the phase variant for this battle. Battles of the same difficulty use the variants in turn.
// `first` is the index of the first variant.
int BossBattleSystem::ChooseVariant(int first) const {
    const Phase::Types type = m_phases[first].type;
    const int variants = GetNumPhasesOfType(type, m_difficulty);
    if (variants == 0) return first;
    int toSkip = PlayerStats::GetStat(BattlesPlayed(m_difficulty)) % variants;
    for (int index = first; index < std::ssize(m_phases); ++index)
        if (IsPhaseValidForType(index, type, m_difficulty) && toSkip-- == 0) return index;
    return first;
}

int BossBattleSystem::BaseScore() const { return m_defaultBossScore * ScoreTracker::CurrentMultiplier(); }

void BossBattleSystem::Event_OnTrackGenerationComplete() {
    if (m_battleInProgress || !IsEnabled()) return;
    m_clock = {};
    m_currentPhase = 0;
    EventDispatch::GenerateEvent("OnBossBattleStart");
    QVOutput::Breadcrumb("Boss Battle Started");
    m_battleInProgress = true;
    EventDispatch::GenerateEvent("OnBossBattlePhaseStart", 0);
}

void BossBattleSystem::UpdateSystem(float trackPosition) {
    if (!m_clock.canUpdate || !CurrentPhase()) return;
    if (!m_clock.startTrackDistance) m_clock.startTrackDistance = trackPosition;
    else if (CurrentPhase()->HasTrack()) CountDistance(trackPosition - *m_clock.startTrackDistance);
    else if (!CanAttackBoss()) CountTime(Clock::FrameTime());
}

void BossBattleSystem::CountDistance(float total) {
    m_clock.phaseTrackDistance += total - m_clock.totalTrackDistance;
    m_clock.totalTrackDistance = total;
    while (const Phase* phase = CurrentPhase()) {
        if (!phase->HasTrack() || m_clock.phaseTrackDistance < phase->trackDistance) return;
        m_clock.phaseTrackDistance -= phase->trackDistance;
        NextPhase();
    }
}

void BossBattleSystem::CountTime(float seconds) {
    m_clock.phaseTime += seconds;
    m_clock.totalTime += seconds;
    while (const Phase* phase = CurrentPhase()) {
        if (m_clock.phaseTime < phase->duration) return;
        m_clock.phaseTime -= phase->duration;
        NextPhase();
    }
}

bool BossBattleSystem::NextPhase() {
    EventDispatch::GenerateEvent("OnBossBattlePhaseEnd", int(m_currentPhase));
    m_currentPhase = GetNextPhaseIndex(m_currentPhase);
    if (m_currentPhase == std::ssize(m_phases)) {
        Deactivate();
        return false;
    }
    m_phases[m_currentPhase].Start();
    ConditionalLog("Phase {}", int(m_currentPhase));
    EventDispatch::GenerateEvent("OnBossBattlePhaseStart", int(m_currentPhase));
    return true;
}

void BossBattleSystem::Deactivate() {
    m_battleInProgress = false;
    m_currentPhase = -1;
    EventDispatch::GenerateEvent("OnBossBattleEnd");
    QVOutput::Breadcrumb("Completed Boss Battle");
}

void BossBattleSystem::RecordEncounter() {
    PlayerStats::IncreaseStat(Stat::BossBattles_Total, 1);
    PlayerStats::IncreaseStat(Stat::BossBattles_Run, 1);
}
