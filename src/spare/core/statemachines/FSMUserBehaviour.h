#pragma once
#include "spare/core/statemachines/FSMUser.h"
#include "spare/core/statemachines/FiniteStateMachineBehaviour.h"

namespace Quovell {

// Runs a state machine while this component is enabled. Several components can share a state machine: each component
// has its own active state.
class FSMUserBehaviour : public Component {
public:
    Ref<IFSMUser> User() const { return m_user; }

protected:
    void OnCreate() override { m_user = AcquireUserInstance(); }
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override { ReleaseUserInstance(); }

    virtual IFSMUser& AcquireUserInstance() { return m_ownUser.emplace(); }
    virtual void ReleaseUserInstance() { m_user->DestroyUser(); }

private:
    Ref<FiniteStateMachineBehaviour> m_finiteStateMachine;
    bool m_initialiseUserOnEnable = true, m_initialiseUserOnEnableIfNoActiveState = true, m_clearUserOnDisable = true;

    std::optional<FSMUser> m_ownUser;
    Ref<IFSMUser> m_user;

    DESCRIBE(FSMUserBehaviour, Component, m_finiteStateMachine, m_initialiseUserOnEnable,
             m_initialiseUserOnEnableIfNoActiveState, m_clearUserOnDisable)
};

// Runs a state machine whose states can use this component's scene object, for example to move it.
class FSMUserBehaviourObject : public FSMUserBehaviour, public IFSMUser {
public:
    FSMStorage& Storage() override { return m_storage; }

protected:
    IFSMUser& AcquireUserInstance() override { return *this; }

private:
    FSMStorage m_storage;

    DESCRIBE(FSMUserBehaviourObject, FSMUserBehaviour)
};

}
