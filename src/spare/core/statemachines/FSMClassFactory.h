#pragma once
#include "spare/core/statemachines/FSMDefinition.h"
#include "spare/core/statemachines/FiniteStateMachine.h"

// Builds state machines from their definitions, and writes them back. Every failure is logged; none throws.
namespace Quovell::FSMClassFactory {

using Machines = OrderedMap<std::string, std::shared_ptr<FiniteStateMachine>>;

struct Options {
    bool reuseExistingFSMs = false; // a listed machine is taken in place of building one of its name
    bool isOverwriteOk = false;     // or is replaced; with neither, its name is an error
};

struct Built {
    // Takes the build's holders off the FSMManager. That is the caller's business, after a failed build too.
    void Release();

    Machines machines; // with those of included files, and those that have failed
    std::vector<std::string> errors;
    std::vector<int> holders;
};

// A text without includes is built within the call. Each file is read once. Without a folder it is the package's.
RoutineOf<Built> ConstructFSMs(std::string json, Options options = {}, std::string folderForIncludes = {});
RoutineOf<Built> ConstructFSMs(JSONMultipleFSMs file, Options options = {}, std::string folderForIncludes = {});
RoutineOf<Built> ConstructFSMsFromFile(std::string path, Options options = {}, std::string folder = {});

// One machine, listed with one holder; none if it fails.
std::shared_ptr<FiniteStateMachine> ConstructFSM(std::string_view json, bool isOverwriteOk = false);

JSONFiniteStateMachineClass GenerateJSONFiniteStateMachineClass(const FiniteStateMachine& fsm);
// That machine with all that it runs; without one, all that are listed.
JSONMultipleFSMs GenerateJSONMultipleFSMsClass(const FiniteStateMachine* fsm = nullptr, JSONMultipleFSMs file = {});
bool SerialiseFSMsToFile(const FiniteStateMachine& fsm, std::string_view path, bool replace = false,
                         std::string_view extension = ".json");

}
