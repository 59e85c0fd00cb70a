#include "menus/missions/MissionCardInGame.h"
#include "common/localisation/StringTable.h"
#include "common/time/TimeDisplay.h"
#include "common/time/TimeValidation.h"
#include "common/ui/timing/UnscaledTimeAnimation.h"
#include "core/logging/QVOutput.h"
#include "engine/ui/Text.h"

REGISTER_TYPE(MissionCardInGame);

// Checks the slot in every frame: it may get a mission at any time, and a loaded cloud save replaces its mission.
void MissionCardInGame::OnUpdate() {
    if (!m_currentState || m_pendingState || m_animation->IsPlaying()) return;
    const bool waiting = m_currentState == State::CooldownState;
    if (waiting) UpdateTrackedMission();
    if (waiting == bool(m_mission)) SetupMissionCard();
    else if (waiting) UpdateCooldownTime();
}

void MissionCardInGame::OnDisable() { m_pendingState = m_currentState = {}; }

void MissionCardInGame::SetupMissionCard() {
    UpdateTrackedMission();
    SetPendingState(EvaluateInitialMissionState(), "Mission Intro");
}

void MissionCardInGame::UpdateTrackedMission() {
    MissionCardBase::UpdateTrackedMission();
    if (!m_mission) m_mission = Missions().GetMostRecentlyCompletedMission(m_trackedSlotIndex);
}

MissionCardInGame::State MissionCardInGame::EvaluateInitialMissionState() const {
    if (!m_mission) return State::CooldownState;
    return m_mission->IsMissionComplete() ? State::CompletedState : State::InProgressState;
}

void MissionCardInGame::SetPendingState(State state, std::string_view clip) {
    if (m_pendingState)
        return QVOutput::LogError(
            "MissionCardInGame::SetState() Attempting to change the state whilst a state change is in progress.");
    m_pendingState = state;
    m_animation->Play(clip);
}

void MissionCardInGame::UpdateDisplay() {
    UpdateContent();
    UpdateRootObjects();
}

void MissionCardInGame::UpdateContent() {
    MissionCardBase::UpdateContent();
    m_shownCooldown.reset();
    if (m_mission) m_title->SetText(m_mission->GetTitle());
    else UpdateCooldownTime();
}

void MissionCardInGame::UpdateRootObjects() {
    if (!m_pendingState)
        return QVOutput::LogError(
            "MissionCardInGame::UpdateRootObjects() Cannot update current state, pending state is null.");
    const auto setActive = [this](std::span<const Ref<Object>> objects, bool active) {
        for (const Ref<Object> object : objects) {
            if (object) object->SetActive(active);
            else
                QVOutput::LogError(
                    "MissionCardInGame::UpdateRootObjects() Unable to {1} object for state {0}, object is null.",
                    NameOf(*m_pendingState), active ? "show" : "hide");
        }
    };
    const StateRoot& root = m_stateRoots.at(int(*m_pendingState));
    setActive(root.objectsToHide, false);
    setActive(root.objectsToDisplay, true);
    m_currentState = std::exchange(m_pendingState, {});
}

void MissionCardInGame::UpdateCooldownTime() {
    const TimeSpan time = Missions().GetTimeUntilNewMission(m_trackedSlotIndex);
    const std::pair reading(int(std::ceil(time.TotalMinutes())), TimeValidation::TrustedTime());
    if (reading == m_shownCooldown) return;
    m_shownCooldown = reading;
    m_cooldownTime->SetText(GetTimeText(time));
}

std::string MissionCardInGame::GetTimeText(TimeSpan time, Strings format) {
    if (time == TimeSpan() && !TimeValidation::TrustedTime())
        return StringTable::GetString("GENERIC_TOOLTIP_NO_INTERNET_CONNECTION"_text);
    const std::string text = TimeDisplay::GetFormattedTime(TimeDisplay::DisplayType::TimeOnly, time).formattedTime;
    return format == Strings::NONE ? text : StringTable::Format(format, text);
}
