#pragma once
#include "core/events/FastAction.h"
#include "spare/core/statemachines/FSMClassFactory.h"

namespace Quovell {

// A definition of state machines, as a text or as the path of a packaged file. The first holder has them built, and
// they are released when the last has gone.
class FiniteStateMachineAsset : public Asset {
public:
    // One more holder, from its start on. It ends when the build has, whoever began that and however it went.
    Routine AcquireFSM();
    void ReleaseFSM();

    // Both none without a successful build. A name that it lacks is logged.
    std::shared_ptr<FiniteStateMachine> FSM() const { return m_fsm; }
    std::shared_ptr<FiniteStateMachine> GetFSMByName(std::string_view name) const;
    std::optional<std::string> GetJSON() const; // for tools: it reads the file at once

    FastAction<FiniteStateMachineAsset&>& OnInitialisationComplete() { return m_onInitialisationComplete; }

protected:
    void OnDestroy() override { ReleaseMachines(); }

private:
    Routine Build();
    void ProcessFSM(FSMClassFactory::Built built);
    void ReleaseMachines();

    std::string m_name; // of the machine that hosts take
    bool m_isOverwriteOk = false, m_reuseExisting = false, m_releaseOnDestroy = true;
    std::vector<Ref<Asset>> m_referencedAssets; // that states name, so that they are loaded
    std::string m_relativePathToJSON, m_embeddedJSON;
    std::string m_relativePathForAutoCapture; // a graph editor's

    std::optional<FSMClassFactory::Built> m_built; // the last that succeeded
    std::shared_ptr<FiniteStateMachine> m_fsm;
    Ref<Running> m_building;
    int m_refCount = 0;
    FastAction<FiniteStateMachineAsset&> m_onInitialisationComplete;

    DESCRIBE(FiniteStateMachineAsset, Asset, m_name, m_isOverwriteOk, m_reuseExisting, m_releaseOnDestroy,
             m_referencedAssets, m_relativePathToJSON, m_relativePathForAutoCapture, m_embeddedJSON)
};

}
