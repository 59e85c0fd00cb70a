#pragma once
#include "spare/core/statemachines/FSMUser.h"
#include "spare/core/statemachines/FiniteStateMachineAsset.h"

namespace Quovell {

// Updates a state machine for all objects that it controls. Objects can be added and removed at any time, even before
// the state machine has been built.
class FiniteStateMachineBehaviour : public Component {
public:
    ENUMERATION(UpdateType, Update, FixedUpdate, All)

    void AddUser(IFSMUser& user, bool initialiseUser = true, bool initialiseUserIfNoActiveState = true);
    void RemoveUser(IFSMUser& user, bool clearUser = true);

    std::shared_ptr<FiniteStateMachine> FSM() const { return m_fsm; } // null until the machine has been built
    bool UpdatesOnType(UpdateType type) const { return m_updateType == type || m_updateType == UpdateType::All; }

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnFixedUpdate() override;
    void OnDestroy() override;

private:
    using Users = std::vector<Ref<IFSMUser>>;

    Routine Acquire();
    void OneTimeInitialisation();
    void Step(FSMUpdateContext context);
    void ForEachOf(Users& users, const auto& act);

    Ref<FiniteStateMachineAsset> m_fsmAsset;
    // The name of the state machine to use; if empty, uses the default state machine of the asset.
    std::string m_overrideFSMName;
    UpdateType m_updateType = UpdateType::Update;

    bool m_acquired = false;
    std::shared_ptr<FiniteStateMachine> m_fsm;
    Users m_fsmUsers, m_fsmUsersPendingInitialise; // a removed user becomes null, and is erased by the next ForEachOf

    DESCRIBE(FiniteStateMachineBehaviour, Component, m_fsmAsset, m_overrideFSMName, m_updateType)
};

}
