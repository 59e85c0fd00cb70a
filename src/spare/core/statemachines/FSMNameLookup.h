#pragma once
#include "core/Engine.h"

namespace Quovell {

// Turns the names of machines, states, transitions and variables into ids and back. An id holds for one run of the
// program: files carry names.
class FSMNameLookup {
public:
    static constexpr int DefaultId = 0; // of the empty name

    static int ConvertNameToId(std::string_view name);
    static std::string LookupNameUsingId(int id);

private:
    std::unordered_map<int, std::string> m_names;
};

// A name, given as a text or as its id.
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

// Names a variable of a user. One without a node belongs to the whole machine, one without either to all machines.
struct FSMVarName {
    FSMVarName(FSMIdentifier name, FSMIdentifier node = {}, FSMIdentifier fsm = {})
        : fsmId(fsm.Id()), nodeId(node.Id()), nameId(name.Id()) {}

    std::string ConvertToString() const; // "Guard_null_alarm"
    bool operator==(const FSMVarName&) const = default;

    int fsmId, nodeId, nameId;
};

}
