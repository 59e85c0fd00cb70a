/*
 * Runs a state machine from an asset for a list of users. OnStart acquires the asset without
 * blocking; until the machine is there, users that need initialising wait in a second list, which
 * OneTimeInitialisation works off. Updates then reach the users through Step and ForEachOf.
 */
#include "spare/core/statemachines/FiniteStateMachineBehaviour.h"
#include "core/logging/QVOutput.h"
#include "core/routines/QVCoroutine.h"

namespace Quovell {

REGISTER_TYPE(FiniteStateMachineBehaviour);

void FiniteStateMachineBehaviour::ForEachOf(Users& users, const auto& act) {
    // Callbacks may add users, which can reallocate the list, so loop by index. The count is fixed
    // at the start, so new users wait for the next pass.
    for (std::size_t i = 0, count = users.size(); i < count; ++i) {
        try {
            if (IFSMUser* user = users[i].Get()) act(*user);
        } catch (const std::exception&) {
            // An exception from one user must not keep the others from their turn.
            LogCaught(ToText());
        }
    }
    // Empty entries are erased only after the loop, because erasing earlier would shift the
    // indices.
    std::erase(users, Ref<IFSMUser>());
}

void FiniteStateMachineBehaviour::OnStart() {
    if (!m_fsmAsset) return QVOutput::LogError("You must specify a FSM asset to use. Behaviour: {}", Name());
    // Tells OnDestroy that there is an acquisition to release. Without OnStart, a release would
    // lower the count of another caller.
    m_acquired = true;
    // Don't use StartRoutine() here: the routine would stop if this object became inactive.
    QVCoroutine::Start(Acquire());
}

Routine FiniteStateMachineBehaviour::Acquire() {
    co_await m_fsmAsset->AcquireFSM();
    OneTimeInitialisation();
}

void FiniteStateMachineBehaviour::OneTimeInitialisation() {
    m_fsm = m_overrideFSMName.empty() ? m_fsmAsset->FSM() : m_fsmAsset->GetFSMByName(m_overrideFSMName);
    if (!m_fsm) return;
    ForEachOf(m_fsmUsersPendingInitialise, [this](IFSMUser& user) { m_fsm->InitialiseUser(user); });
    m_fsmUsersPendingInitialise.clear();
}

void FiniteStateMachineBehaviour::OnDestroy() {
    if (m_acquired && m_fsmAsset) m_fsmAsset->ReleaseFSM();
}

void FiniteStateMachineBehaviour::OnUpdate() {
    if (UpdatesOnType(UpdateType::Update)) Step({Clock::FrameTime(), FSMUpdateType::Update});
}

void FiniteStateMachineBehaviour::OnFixedUpdate() {
    if (UpdatesOnType(UpdateType::FixedUpdate)) Step({Clock::FixedStep(), FSMUpdateType::FixedUpdate});
}

void FiniteStateMachineBehaviour::Step(FSMUpdateContext context) {
    if (m_fsm) ForEachOf(m_fsmUsers, [&](IFSMUser& user) { m_fsm->Update(user, context); });
}

void FiniteStateMachineBehaviour::AddUser(IFSMUser& user, bool initialiseUser, bool initialiseUserIfNoActiveState) {
    m_fsmUsers.emplace_back(user);
    if (!initialiseUser && !initialiseUserIfNoActiveState) return;
    if (!m_fsm) m_fsmUsersPendingInitialise.emplace_back(user);
    else if (initialiseUser || !m_fsm->GetActiveState(user)) m_fsm->InitialiseUser(user);
}

void FiniteStateMachineBehaviour::RemoveUser(IFSMUser& user, bool clearUser) {
    // Entries are emptied, not erased, because a callback may remove a user while ForEachOf is
    // running. Emptying the pending entry also prevents a later initialisation.
    for (Users* users : {&m_fsmUsers, &m_fsmUsersPendingInitialise})
        if (const auto found = std::ranges::find(*users, &user, &Ref<IFSMUser>::Get); found != users->end())
            *found = nullptr;
    if (clearUser && m_fsm) m_fsm->ClearUser(user);
}

}
