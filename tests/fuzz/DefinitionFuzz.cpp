/*
 * Feeds input to the readers of state machines, key-value text and string tables. Machines are
 * also run and written back, to reach faults that parsing alone doesn't show.
 */
#include "core/json/JSONRecord.h"
#include "fuzz/Fuzz.h"
#include "spare/core/statemachines/FSMClassFactory.h"
#include "spare/core/statemachines/FSMManager.h"
#include "spare/core/statemachines/FSMUser.h"
#include "spare/core/text/KeyValueParser.h"
#include "spare/core/text/LocalisationStrings.h"

using namespace Quovell;

FUZZ_TARGET(state_machines) {
    Result<FSMClassFactory::JSONMultipleFSMs> file = JSONRecord::Read<FSMClassFactory::JSONMultipleFSMs>(input);
    if (!file) return;
    // Without includes, the machines depend on the input alone.
    file->Includes.clear();
    const Tracked host;
    FSMClassFactory::Built built = StartForResult(host, FSMClassFactory::ConstructFSMs(*file)).Result().value();
    for (const auto& [name, fsm] : built.machines) {
        FSMUser user;
        try {
            fsm->InitialiseUser(user);
            // Four steps of 0.5 let a machine go through several transitions.
            for (int step = 0; step < 4; ++step) fsm->Update(user, {0.5f});
            fsm->ClearUser(user);
            // Exceptions are allowed: for example, the input may describe a variable with two types.
        } catch (const std::exception&) {
        }
        (void)FSMClassFactory::GenerateJSONMultipleFSMsClass(fsm.get());
    }
    built.Release();
    // Released machines must leave the manager, or they would still be there for the next input.
    Require(FSMManager::GetManager().FSMs().empty());
}

FUZZ_TARGET(key_values) {
    for (const auto& [key, value] : KeyValueParser().Parse(input)) Require(!key.contains('=') && !key.contains('\n'));
}

FUZZ_TARGET(strings_xml) {
    Localisation::Strings strings;
    const bool loaded = strings.LoadXMLStringsFile(input, "en", Localisation::Strings::Type::Primary);
    // Loading and listing entries must agree on which files are valid.
    Require(loaded == Localisation::Strings::GetStringEntries(input, "en").has_value());
    (void)strings.GetString(input);
}
