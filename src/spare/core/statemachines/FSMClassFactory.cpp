/*
 * Turns JSON definitions into registered state machines, and state machines back into JSON. The
 * entry points create a Build, which reads included files first, creates the machines of a file
 * empty, and then fills them with states, transitions and the edges between them. Errors are
 * collected and logged while the build goes on with the other machines. A Build holds the
 * references to its machines until Take() hands them over. The way back writes the short class
 * name, name and arguments of each node, which the construction can read again.
 */
#include "spare/core/statemachines/FSMClassFactory.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "engine/text/Strings.h"
#include "spare/core/files/FileUtilities.h"
#include "spare/core/json/JSONExtensions.h"
#include "spare/core/statemachines/FSMClass.h"
#include "spare/core/statemachines/FSMManager.h"

namespace Quovell::FSMClassFactory {
namespace {

// Limits how often waiting states and transitions are tried. If A names B and B names C, and the
// file lists them as A, B, C, pass 1 creates only C, pass 2 creates B and pass 3 creates A. In the
// order C, B, A, one pass is enough.
constexpr int maxPasses = 10;
constexpr const char* noName = "Failed to construct FSM as the name is null or empty.";

// Builds the state machines that a JSON file defines, and those of all files that it includes. Unless Take() is called,
// the destructor releases the state machines again.
class Build : public Tracked {
public:
    explicit Build(Options options) : m_options(options) {}
    ~Build() override { m_built.Release(); }

    Routine ReadFile(std::string folder, std::string path);
    Routine ProcessJSON(std::string json, std::string folder, std::string place);
    Routine Construct(JSONMultipleFSMs file, std::string folder);
    void ConstructOwn(std::span<const JSONFiniteStateMachineClass> records);
    // Leaves an empty Built behind, so the destructor has no holders left to release.
    Built Take() { return std::exchange(m_built, {}); }

    template <class... Values> void Report(fmt::format_string<Values...> format, Values&&... values) {
        QVOutput::LogError(m_built.errors.emplace_back(fmt::format(format, std::forward<Values>(values)...)));
    }

private:
    bool Enlist(const std::string& name);
    bool Fill(FiniteStateMachine& fsm, const JSONFiniteStateMachineClass& record);
    template <class Record> void ConstructPending(FiniteStateMachine& fsm, std::vector<Record>& pending, bool isFinal);
    // Reports why the present machine can't be built.
    template <class... Values> void Fail(fmt::format_string<Values...> format, Values&&... values) {
        m_failed = true;
        if (m_recordsDetails) return Report(format, std::forward<Values>(values)...);
        QVOutput::LogError(fmt::format(format, std::forward<Values>(values)...));
    }
    void Connect(FiniteStateMachine& fsm, const JSONStateClass& state);

    const Options m_options;
    Built m_built;
    // The files in the present chain of includes, not all files read so far.
    std::set<std::string> m_openFiles;
    bool m_failed = false; // true after an error in the state machine that is being built
    // If true, the caller also gets the reasons that Fail() logs.
    bool m_recordsDetails = false;
};

Routine Build::ReadFile(std::string folder, std::string path) {
    if (folder.empty()) folder = Folders::Package();
    const std::string place = FileUtilities::SanitiseUnixPath(Paths::Join(folder, path));
    if (!m_openFiles.insert(place).second) co_return; // the file includes itself
    const JSONExtensions::File file = co_await JSONExtensions::ImportJsonFile(path, folder);
    if (file.text.empty()) Report("Failed to read FSM JSON file or file is empty: '{}'.", file.path);
    else co_await ProcessJSON(file.text, std::string(Paths::Folder(file.path)), file.path + ": ");
    // Only files that are still open block an include, so two files may both include a third one,
    // which is then read twice. If A includes B and B includes A, the second attempt at A is
    // skipped.
    m_openFiles.erase(place);
}

Routine Build::ProcessJSON(std::string json, std::string folder, std::string place) {
    Result<JSONMultipleFSMs> file = JSONRecord::Read<JSONMultipleFSMs>(json);
    if (file) co_await Construct(std::move(*file), folder);
    else Report("{}{}", place, file.error());
}

Routine Build::Construct(JSONMultipleFSMs file, std::string folder) {
    // Included files are processed first, so that the states and transitions of this file can
    // refer to machines defined there.
    for (const std::string& path : file.Includes) co_await ReadFile(folder, path);
    ConstructOwn(file.FSMs);
}

// First creates all machines without states, then fills them. So the machines can refer to each other in any order.
void Build::ConstructOwn(std::span<const JSONFiniteStateMachineClass> records) {
    // Holds only the machines that still need filling. The pointers refer into `records`, which
    // must stay unchanged until the second loop ends.
    std::vector<const JSONFiniteStateMachineClass*> empty;
    for (const JSONFiniteStateMachineClass& record : records)
        if (Enlist(record.Name)) empty.push_back(&record);
    for (const JSONFiniteStateMachineClass* record : empty)
        if (!Fill(*m_built.machines.at(record->Name), *record))
            Report("Failed to construct FSM '{}' from JSON. Check that sub FSM, states, and transitions are "
                   "constructed and named correctly.",
                   record->Name);
}

// Creates an empty state machine and returns true. Returns false after an error, or if an existing state machine of the
// same name is reused.
bool Build::Enlist(const std::string& name) {
    const auto reused = m_options.reuseExistingFSMs ? FSMManager::GetManager().TryAcquireFSM(name) : nullptr;
    try {
        const auto fsm = reused ? reused : FiniteStateMachine::Create(name, m_options.isOverwriteOk);
        // Needs one entry for each reference taken. If a file defines the same name twice and
        // reuse is on, the second definition is ignored, but the id is listed twice and Release()
        // gives back both references.
        m_built.holders.push_back(fsm->FSMId());
        m_built.machines[name] = fsm;
        return !reused;
    } catch (const std::exception& error) {
        Report("{}", error.what());
        return false;
    }
}

bool Build::Fill(FiniteStateMachine& fsm, const JSONFiniteStateMachineClass& record) {
    m_recordsDetails = !m_built.errors.empty();
    m_failed = false;
    if (record.Name.empty()) return Fail(noName), false;
    fsm.doMultipleTransitions = record.DoMultipleTransitions;
    fsm.updateTransientStates = record.UpdateTransientStates;

    // Works on copies, because ConstructPending() empties its list, while Connect() still needs
    // the states of `record` afterwards.
    std::vector states = record.States;
    std::vector transitions = record.Transitions;
    // A state can wait for a transition and the other way round, so both lists take part in each
    // pass. Only the last pass reports what still waits. Once both lists are empty, the remaining
    // passes do nothing.
    for (int pass = 1; pass <= maxPasses && !m_failed; ++pass) {
        ConstructPending(fsm, states, pass == maxPasses);
        ConstructPending(fsm, transitions, pass == maxPasses);
    }
    if (m_failed) return false;

    if (!record.DefaultState.empty()) {
        fsm.defaultState = fsm.FindState(record.DefaultState);
        if (!fsm.defaultState) return Fail("Failed to find default state '{}'.", record.DefaultState), false;
    }
    for (const JSONStateClass& state : record.States) Connect(fsm, state);
    return !m_failed;
}

// Constructs all states or transitions that can be constructed now. Those that wait for others stay in `pending`.
template <class Record>
void Build::ConstructPending(FiniteStateMachine& fsm, std::vector<Record>& pending, bool isFinal) {
    constexpr bool isState = std::is_same_v<Record, JSONStateClass>;
    constexpr std::string_view kind = isState ? "state" : "transition";
    const FSMClass::Registry& classes = isState ? FSMClass::States() : FSMClass::Transitions();
    // Empties `pending` before the loop, so that records that must wait can be added to it without
    // changing the list being iterated.
    for (Record& record : std::exchange(pending, {})) {
        try {
            const auto found = classes.find(record.Class);
            // The exception is caught below, so an unknown class is reported at once and not tried
            // in later passes. The same happens with invalid arguments.
            if (found == classes.end())
                throw std::invalid_argument(fmt::format("Failed to construct {} with class name '{}' as no class with "
                                                        "that name is registered in the class-factory",
                                                        kind, record.Class));
            if (found->second->constructInstance(fsm, record.Name, record.CtorArgs)) continue;
            if (!isFinal) pending.push_back(std::move(record));
            else
                Fail("Failed to create {} '{} - {}'. Check dependencies are setup correctly.", kind, record.Class,
                     record.Name);
        } catch (const std::exception& error) {
            Fail("Exception when creating {} '{} - {}'. '{}'.", kind, record.Class, record.Name, error.what());
        }
    }
}

void Build::Connect(FiniteStateMachine& fsm, const JSONStateClass& state) {
    const auto missing = [&](std::string_view kind, const std::string& name) {
        Fail("Failed to find {} '{}' when creating state transitions for state '{}'.", kind, name, state.Name);
    };
    for (const JSONStateTransition& edge : state.StateTransitions) {
        FSMState* const target = fsm.FindState(edge.ToState);
        FSMTransition* const transition = fsm.FindTransition(edge.Transition);
        if (!target) missing("state", edge.ToState);
        if (!transition) missing("transition", edge.Transition);
        // Both pointers are valid here, because missing() sets m_failed. After one failure no more
        // edges are added to this machine, but the loop goes on to report the other missing names.
        if (!m_failed) fsm.FindState(state.Name)->AddTransition(*transition, *target);
    }
}

// Returns the reason for a failure and leaves the logging to the caller. The extension check is
// case-sensitive: `a.JSON` fails for `.json`.
Result<> WriteFile(const FiniteStateMachine& fsm, std::string_view path, bool replace, std::string_view extension) {
    if (IsBlank(path)) return Failure("path is empty or whitespace");
    if (!path.ends_with(extension)) return Failure(fmt::format("file extension is not '{}'", extension));
    if (!replace && Files::Exists(path)) return Failure(fmt::format("file exists at {}", path));
    return Files::Write(path, JSONRecord::Write(GenerateJSONMultipleFSMsClass(&fsm), JSONRecord::Layout::Sparse));
}

}

void Built::Release() {
    if (holders.empty()) return;
    if (const Ref<FSMManager> manager = ProcessManager::GetSystemSafe<FSMManager>()) manager->ReleaseFSMs(holders);
    // Without this, a second call would subtract the same references again. `machines` keeps its
    // pointers, so the objects outlive their removal from the manager.
    holders.clear();
}

// Takes its arguments by value, because a coroutine can outlive the caller's variables while it
// waits for files.
RoutineOf<Built> ConstructFSMs(std::string json, Options options, std::string folderForIncludes) {
    Build build(options);
    co_await build.ProcessJSON(std::move(json), folderForIncludes, "");
    co_return build.Take();
}

RoutineOf<Built> ConstructFSMs(JSONMultipleFSMs file, Options options, std::string folderForIncludes) {
    Build build(options);
    co_await build.Construct(std::move(file), folderForIncludes);
    co_return build.Take();
}

RoutineOf<Built> ConstructFSMsFromFile(std::string path, Options options, std::string folder) {
    Build build(options);
    co_await build.ReadFile(folder, path);
    co_return build.Take();
}

std::shared_ptr<FiniteStateMachine> ConstructFSM(std::string_view json, bool isOverwriteOk) {
    Build build({.isOverwriteOk = isOverwriteOk});
    const auto record = JSONRecord::Read<JSONFiniteStateMachineClass>(json);
    if (!record) build.Report("{}", record.error());
    else if (record->Name.empty()) build.Report(noName);
    else build.ConstructOwn({&*record, 1});

    // Taking the result keeps the machine registered, since Built has no destructor that releases
    // it. Without errors, `record` is sure to hold a value in the next line.
    const Built built = build.Take();
    return built.errors.empty() ? built.machines.at(record->Name) : nullptr;
}

JSONFiniteStateMachineClass GenerateJSONFiniteStateMachineClass(const FiniteStateMachine& fsm) {
    // The values must follow the order of the first four fields of the struct. The metadata for
    // editors stays unset.
    JSONFiniteStateMachineClass record{fsm.Name(), fsm.defaultState ? fsm.defaultState->Name() : "",
                                       fsm.doMultipleTransitions, fsm.updateTransientStates};
    // Fills Class, Name and CtorArgs, which come first in both record types. The typeid of the
    // reference gives the actual class of the node, whose short name is the key by which
    // ConstructPending() finds it.
    const auto describe = [](auto& records, const FSMNode& node) {
        records.push_back({FSMClass::ShortName(typeid(node)), node.Name(), node.SerialiseRuntimeToJSON()});
    };
    for (const auto& [id, transition] : fsm.Transitions()) describe(record.Transitions, *transition);
    for (const auto& [id, state] : fsm.States()) {
        describe(record.States, *state);
        for (const FSMStateTransition& edge : state->GetStateTransitions())
            record.States.back().StateTransitions.push_back({edge.transition->Name(), edge.toState->Name()});
    }
    return record;
}

JSONMultipleFSMs GenerateJSONMultipleFSMsClass(const FiniteStateMachine* fsm, JSONMultipleFSMs file) {
    std::vector<const FiniteStateMachine*> machines;
    if (fsm) machines = fsm->AllReached();
    else
        for (const auto& [id, listed] : FSMManager::GetManager().FSMs()) machines.push_back(listed.fsm.get());
    // Replaces only the machines; the includes and view metadata in `file` are kept.
    file.FSMs.clear();
    for (const FiniteStateMachine* machine : machines)
        file.FSMs.push_back(GenerateJSONFiniteStateMachineClass(*machine));
    return file;
}

bool SerialiseFSMsToFile(const FiniteStateMachine& fsm, std::string_view path, bool replace,
                         std::string_view extension) {
    const Result<> written = WriteFile(fsm, path, replace, extension);
    if (!written) QVOutput::LogError("Unable to serialise FSM, {}", written.error());
    return written.has_value();
}

}
