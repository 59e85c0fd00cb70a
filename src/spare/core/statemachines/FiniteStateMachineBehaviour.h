#pragma once
#include "spare/core/statemachines/FSMUser.h"
#include "spare/core/statemachines/FiniteStateMachineAsset.h"

namespace Quovell {

// Steps one machine of an asset for each of its users, in the order in which they joined. Users may come and go at any
// time, also before the machine is there. An error in the step of one is logged and costs the others nothing.
class FiniteStateMachineBehaviour : public Component {
public:
    ENUMERATION(UpdateType, Update, FixedUpdate, All)

    void AddUser(IFSMUser& user, bool initialiseUser = true, bool initialiseUserIfNoActiveState = true);
    void RemoveUser(IFSMUser& user, bool clearUser = true);

    std::shared_ptr<FiniteStateMachine> FSM() const { return m_fsm; } // none until it has been built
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
    std::string m_overrideFSMName; // another machine of the asset than its own
    UpdateType m_updateType = UpdateType::Update;

    bool m_acquired = false;
    std::shared_ptr<FiniteStateMachine> m_fsm;
    Users m_fsmUsers, m_fsmUsersPendingInitialise; // who leaves becomes none, until the next walk has ended

    DESCRIBE(FiniteStateMachineBehaviour, Component, m_fsmAsset, m_overrideFSMName, m_updateType)
};

}
