#pragma once
#include "core/Engine.h"

// What a state or transition may tell a graph editor about itself and its arguments. The game reads none of it.
namespace Quovell {

// Of a class.
struct FiniteStateMachineJsonCtorArgsAttribute {};
struct GraphAutoNodeIgnoreAttribute {};
struct GraphNodeColourAttribute {
    Colour colour;
};
struct GraphNodeMenuFormatAttribute {
    std::string_view format = "Core/{0}";
};
struct GraphNodeDefaultNameAttribute {
    std::string_view defaultName;
};
struct GraphTooltipAttribute { // of a field too
    std::string_view tooltip;
};

// Of a field: how it is laid out.
struct GraphAttributeBase {};
struct GraphDisplayNameAttribute {
    std::string_view displayName;
};
struct GraphHorizontalBreakAttribute : GraphAttributeBase {
    bool afterProperty = true;
};
struct GraphSpaceAttribute : GraphAttributeBase {
    float height = 1;
    bool afterProperty = false;
};
struct GraphShowIfAttribute : GraphAttributeBase {
    std::string_view propertyToCheck;
};
struct GraphShowIfEqualAttribute : GraphShowIfAttribute {
    Value visibleValue;
};

// What it may hold.
struct GraphDefaultAttribute : GraphAttributeBase {};
struct GraphEnumPopupAttribute : GraphAttributeBase {
    const Enumeration* enumType = nullptr;
};
struct GraphSliderAttribute : GraphAttributeBase {
    float minimum = 0, maximum = 0;
};
struct GraphMinAttribute : GraphAttributeBase {
    float minimum = 0;
};
struct GraphMaxAttribute : GraphAttributeBase {
    float maximum = 0;
};

// What it names: a machine, a state or transition of the machine in another field, a node, an asset or a scene.
struct FiniteStateMachineOpenAttribute : GraphAttributeBase {};
struct FiniteStateMachinePopupAttribute : GraphAttributeBase {
    std::string_view manualEntryFieldName = "ManualEntry";
};
struct FiniteStateMachineChildPopupAttribute : GraphAttributeBase {
    std::string_view fieldName;
    bool addDefaultEntry = false;
};
struct FiniteStateMachineChildStatePopupAttribute : FiniteStateMachineChildPopupAttribute {};
struct FiniteStateMachineChildTransitionPopupAttribute : FiniteStateMachineChildPopupAttribute {};
struct GraphNodeFocusAttribute : GraphAttributeBase {
    std::string_view targetNodeType;
    bool includeChildren = false;
};
struct GraphNodePopupAttribute : GraphNodeFocusAttribute {
    bool includeInvisible = false;
};
struct GraphVessaObjectAttribute : GraphAttributeBase {
    const Type* vessaObjectType = nullptr;
};
struct GraphVessaObjectPopupAttribute : GraphVessaObjectAttribute {
    bool includeChildren = true;
};
struct GraphVessaSceneAttribute : GraphAttributeBase {};

}
