#pragma once
#include "core/events/FastAction.h"
#include "spare/core/statemachines/FSMClassFactory.h"

namespace Quovell {

// Defines state machines by a JSON text, or by a JSON file in the content package. The machines are not built until
// AcquireFSM is called.
class FiniteStateMachineAsset : public Asset {
public:
    // Builds the asset's state machines if necessary, and waits until the build has succeeded or failed. Each caller
    // must call ReleaseFSM later.
    Routine AcquireFSM();
    void ReleaseFSM();

    // Returns null if the machines have not been built.
    std::shared_ptr<FiniteStateMachine> FSM() const { return m_fsm; }
    // Logs an error if the asset has no machine of this name.
    std::shared_ptr<FiniteStateMachine> GetFSMByName(std::string_view name) const;
    // Returns the JSON text that defines the state machines. Only for tools, because the game freezes while the file is
    // read.
    std::optional<std::string> GetJSON() const;

    FastAction<FiniteStateMachineAsset&>& OnInitialisationComplete() { return m_onInitialisationComplete; }

protected:
    void OnDestroy() override { ReleaseMachines(); }

private:
    Routine Build();
    void ProcessFSM(FSMClassFactory::Built built);
    void ReleaseMachines();

    std::string m_name; // the name of the state machine that FSM() returns
    bool m_isOverwriteOk = false, m_reuseExisting = false, m_releaseOnDestroy = true;
    // The assets that the states use. They are listed here so that they are loaded when a state looks for them by name.
    std::vector<Ref<Asset>> m_referencedAssets;
    std::string m_relativePathToJSON, m_embeddedJSON;
    // Only for graphical editors of state machines; the game ignores this path.
    std::string m_relativePathForAutoCapture;

    std::optional<FSMClassFactory::Built> m_built; // the state machines of this asset; empty until they have been built
    std::shared_ptr<FiniteStateMachine> m_fsm;
    Ref<Running> m_building;
    int m_refCount = 0;
    FastAction<FiniteStateMachineAsset&> m_onInitialisationComplete;

    DESCRIBE(FiniteStateMachineAsset, Asset, m_name, m_isOverwriteOk, m_reuseExisting, m_releaseOnDestroy,
             m_referencedAssets, m_relativePathToJSON, m_relativePathForAutoCapture, m_embeddedJSON)
};

}
