#pragma once
#include "core/Engine.h"

namespace Quovell {

// Converts the names of state machines, states, transitions and variables to ids and back. Ids may differ from one run
// of the program to the next, so files contain names.
class FSMNameLookup {
public:
    static constexpr int DefaultId = 0; // the id of the empty name ""

    static int ConvertNameToId(std::string_view name);
    static std::string LookupNameUsingId(int id);

private:
    std::unordered_map<int, std::string> m_names;
};

// Identifies a state machine, state, transition or variable. Can be created from a name or from an id.
class FSMIdentifier {
public:
    FSMIdentifier(int id = FSMNameLookup::DefaultId) : m_id(id) {}
    FSMIdentifier(const std::convertible_to<std::string_view> auto& name)
        : m_id(FSMNameLookup::ConvertNameToId(name)) {}

    int Id() const { return m_id; }
    std::string Name() const { return FSMNameLookup::LookupNameUsingId(m_id); }

private:
    int m_id;
};

// The full name of a variable that state machines use. The variable belongs to a state or transition, to a whole state
// machine, or to all state machines.
struct FSMVarName {
    // Without `node`, the variable belongs to the whole state machine `fsm`. Without `node` and `fsm`, it belongs to
    // all state machines.
    FSMVarName(FSMIdentifier name, FSMIdentifier node = {}, FSMIdentifier fsm = {})
        : fsmId(fsm.Id()), nodeId(node.Id()), nameId(name.Id()) {}

    std::string ConvertToString() const; // such as "Door_Open_elapsedSeconds"; a missing part is written as "null"
    bool operator==(const FSMVarName&) const = default;

    int fsmId, nodeId, nameId;
};

}
