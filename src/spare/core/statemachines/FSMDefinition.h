#pragma once
#include "core/Engine.h"

// The structure of a JSON file that defines state machines. Each field has the name of its JSON key. The Metadata
// structs are only for graphical editors.
namespace Quovell::FSMClassFactory {

// The position at which a graphical editor shows a state or transition. The game ignores it.
struct NodeMetadata {
    // Returns `Guid`. If `Guid` is empty or invalid, first replaces it by a new GUID.
    const std::string& GetGuid();

    Vector2 Position{0};
    std::string Guid;
    int InDirection = 0, OutDirection = 0;
    bool Flipped = false;

    DESCRIBE(NodeMetadata, void, Position, Guid, InDirection, OutDirection, Flipped)
};

struct NodeMetadataWithRouting : NodeMetadata {
    std::vector<NodeMetadata> StateRoutingMetadata, TransitionRoutingMetadata;

    DESCRIBE(NodeMetadataWithRouting, NodeMetadata, StateRoutingMetadata, TransitionRoutingMetadata)
};

struct BackgroundMetadata : NodeMetadata {
    std::string Title;
    Vector2 Size{0};
    engine::Colour Colour;
    bool MoveOverlaidNodes = false;

    DESCRIBE(BackgroundMetadata, NodeMetadata, Title, Size, Colour, MoveOverlaidNodes)
};

struct ViewMetadata {
    Vector2 Translation{0};
    float Zoom = 1;

    DESCRIBE(ViewMetadata, void, Translation, Zoom)
};

struct JSONStateTransition {
    std::string Transition, ToState;
    std::optional<NodeMetadataWithRouting> NodeMetadata;

    DESCRIBE(JSONStateTransition, void, Transition, ToState, NodeMetadata)
};

struct JSONStateClass {
    std::string Class, Name;
    std::string CtorArgs; // arguments for the constructor of the state's class, as a JSON text
    std::vector<JSONStateTransition> StateTransitions;
    std::optional<FSMClassFactory::NodeMetadata> NodeMetadata;

    DESCRIBE(JSONStateClass, void, Class, Name, CtorArgs, StateTransitions, NodeMetadata)
};

struct JSONTransitionClass {
    std::string Class, Name, CtorArgs;
    std::optional<FSMClassFactory::NodeMetadata> NodeMetadata;

    DESCRIBE(JSONTransitionClass, void, Class, Name, CtorArgs, NodeMetadata)
};

struct JSONFiniteStateMachineClass {
    std::string Name, DefaultState;
    bool DoMultipleTransitions = false, UpdateTransientStates = false;
    std::vector<JSONTransitionClass> Transitions;
    std::vector<JSONStateClass> States;
    std::optional<FSMClassFactory::NodeMetadata> NodeMetadata;
    std::optional<FSMClassFactory::ViewMetadata> ViewMetadata;
    std::optional<std::vector<FSMClassFactory::BackgroundMetadata>> BackgroundMetadata;

    DESCRIBE(JSONFiniteStateMachineClass, void, Name, DefaultState, DoMultipleTransitions, UpdateTransientStates,
             Transitions, States, NodeMetadata, ViewMetadata, BackgroundMetadata)
};

struct JSONMultipleFSMs {
    std::vector<std::string> Includes; // JSON files to load; paths relative to the folder of the file that lists them
    std::vector<JSONFiniteStateMachineClass> FSMs;
    std::optional<FSMClassFactory::ViewMetadata> ViewMetadata;

    DESCRIBE(JSONMultipleFSMs, void, Includes, FSMs, ViewMetadata)
};

}
