#pragma once
#include "spare/core/statemachines/FSMDefinition.h"
#include "spare/core/statemachines/FiniteStateMachine.h"

// Builds state machines from JSON files, and writes such files. Errors are logged, not thrown.
namespace Quovell::FSMClassFactory {

using Machines = OrderedMap<std::string, std::shared_ptr<FiniteStateMachine>>;

// What to do if the FSMManager already has a state machine of the same name. By default, this is an error.
struct Options {
    bool reuseExistingFSMs = false; // use the existing state machine of the same name instead of building a new one
    bool isOverwriteOk = false;     // replace the existing state machine of the same name
};

struct Built {
    // Releases the state machines from the FSMManager. Must be called when the state machines are no longer needed,
    // even if some of them could not be built.
    void Release();

    Machines machines; // all state machines by name, even those that could only be built in part
    std::vector<std::string> errors;
    std::vector<int> holders;
};

// Builds all state machines in the JSON text and in the files that it includes. If `folderForIncludes` is empty, these
// files are in the content package.
RoutineOf<Built> ConstructFSMs(std::string json, Options options = {}, std::string folderForIncludes = {});
RoutineOf<Built> ConstructFSMs(JSONMultipleFSMs file, Options options = {}, std::string folderForIncludes = {});
RoutineOf<Built> ConstructFSMsFromFile(std::string path, Options options = {}, std::string folder = {});

// Builds one state machine and registers it in the FSMManager. Returns null if the build fails, but the state machine
// stays registered.
std::shared_ptr<FiniteStateMachine> ConstructFSM(std::string_view json, bool isOverwriteOk = false);

JSONFiniteStateMachineClass GenerateJSONFiniteStateMachineClass(const FiniteStateMachine& fsm);
// Returns the definitions of `fsm` and of all state machines that it runs. If `fsm` is null, returns the definitions of
// all state machines in the FSMManager.
JSONMultipleFSMs GenerateJSONMultipleFSMsClass(const FiniteStateMachine* fsm = nullptr, JSONMultipleFSMs file = {});
bool SerialiseFSMsToFile(const FiniteStateMachine& fsm, std::string_view path, bool replace = false,
                         std::string_view extension = ".json");

}
