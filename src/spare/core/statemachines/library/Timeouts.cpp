/*
 * Measures for each user how long a state has been active. The times are kept in the user's
 * storage and not in the transition, so users don't disturb each other. Entering sets the elapsed
 * time to 0, each update adds to it and compares it with the limit, and leaving removes the
 * variables.
 */
#include "spare/core/statemachines/library/Timeouts.h"
#include "spare/core/statemachines/FSMUser.h"

namespace Quovell {

REGISTER_FSM_CLASS(FSMTransitionTimeout);
REGISTER_FSM_CLASS(FSMTransitionTimeoutRandom);

float FSMTransitionTimeout::GetElapsedSeconds(IFSMUser& user, float adjustValue) const {
    return user.Storage().AdjustFSMValue(m_elapsed, adjustValue);
}

void FSMTransitionTimeout::SetElapsedSeconds(IFSMUser& user, float seconds) const {
    user.Storage().SetFSMValue(m_elapsed, seconds);
}

// The call both advances the time and returns it. With a limit of 1 and updates of 0.4 seconds,
// the time goes 0.4, 0.8, 1.2, and the third update fires.
bool FSMTransitionTimeout::DoUpdate(IFSMUser& user, FSMUpdateContext context) {
    return GetElapsedSeconds(user, context.deltaTime) >= m_arguments.TimeoutSeconds;
}

void FSMTransitionTimeout::DoOnLeave(IFSMUser& user, const Action*) { user.Storage().RemoveFSMValue(m_elapsed); }

float FSMTransitionTimeoutRandom::GetElapsedSeconds(IFSMUser& user, float adjustValue) const {
    return user.Storage().AdjustFSMValue(m_elapsed, adjustValue);
}

void FSMTransitionTimeoutRandom::SetElapsedSeconds(IFSMUser& user, float seconds) const {
    user.Storage().SetFSMValue(m_elapsed, seconds);
}

float FSMTransitionTimeoutRandom::GetTimeoutSeconds(IFSMUser& user) const {
    return user.Storage().GetFSMValue<float>(m_timeout);
}

void FSMTransitionTimeoutRandom::SetTimeoutSeconds(IFSMUser& user, float seconds) const {
    user.Storage().SetFSMValue(m_timeout, seconds);
}

void FSMTransitionTimeoutRandom::DoOnEnter(IFSMUser& user, const Action*) {
    // The limit is drawn here and stored, because a new draw at each update would make it jump
    // about while the time runs.
    SetTimeoutSeconds(user, Random::Range(m_arguments.MinTimeoutSeconds, m_arguments.MaxTimeoutSeconds));
    SetElapsedSeconds(user, 0);
}

bool FSMTransitionTimeoutRandom::DoUpdate(IFSMUser& user, FSMUpdateContext context) {
    const float elapsed = GetElapsedSeconds(user, context.deltaTime);
    return elapsed >= GetTimeoutSeconds(user);
}

void FSMTransitionTimeoutRandom::DoOnLeave(IFSMUser& user, const Action*) {
    user.Storage().RemoveFSMValue(m_timeout);
    user.Storage().RemoveFSMValue(m_elapsed);
}

}
